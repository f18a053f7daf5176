import { fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { AppState, DeviceEventEmitter, Pressable, TextInput } from 'react-native'
import { DialogCard } from '#/core/overlays/DialogCard'
import { OverlayHost } from '#/core/overlays/Overlay'
import { Stepper } from './Stepper'

/**
 * Android's own field: its text, what is selected there, and how many keys it has seen. It refuses what the app has
 * decided before it knew of the last key. What the app asks for arrives with the next frame.
 */
const mockPhone = { text: '', from: 0, to: 0, keys: 0, asked: [] as (() => void)[], left: jest.fn() }
type Command = [field: object, keysKnown: number, text: string | null, from: number, to: number]
jest.unmock('react-native/Libraries/Components/TextInput/TextInput')
jest.mock('react-native/Libraries/Components/TextInput/AndroidTextInputNativeComponent', () => ({
  ...jest.requireActual<object>(
    'react-native/Libraries/Components/TextInput/AndroidTextInputNativeComponent',
  ),
  Commands: {
    blur: () => mockPhone.left(),
    setTextAndSelection: (...[, keysKnown, text, from, to]: Command) =>
      mockPhone.asked.push(() => {
        if (keysKnown < mockPhone.keys) return
        if (text !== null) {
          // A caret keeps its share of the text.
          const place = (at: number) => Math.floor((at * text.length) / (mockPhone.text.length || 1))
          Object.assign(mockPhone, { text, from: place(mockPhone.from), to: place(mockPhone.to) })
        }
        if (from >= 0) Object.assign(mockPhone, { from, to })
      }),
  },
}))

const field = () => screen.getByLabelText('Amount')
const tellSelection = () =>
  fireEvent(field(), 'selectionChange', {
    nativeEvent: { selection: { start: mockPhone.from, end: mockPhone.to } },
  })
async function drawFrame() {
  for (const run of mockPhone.asked.splice(0)) {
    const { from, to } = mockPhone
    run()
    if (from !== mockPhone.from || to !== mockPhone.to) await tellSelection()
  }
}
async function tapField() {
  const selects = !TextInput.State.currentlyFocusedInput() && field().props.selectTextOnFocus
  await fireEvent(field(), 'focus', { nativeEvent: {} })
  mockPhone.to = mockPhone.text.length
  mockPhone.from = selects ? 0 : mockPhone.to
  await tellSelection()
}
/** Keys go where the caret stands, and take the place of what is selected. */
async function press(keys: string) {
  for (const key of keys) {
    const { text, from, to } = mockPhone
    const start = key === '⌫' && from === to ? from - 1 : from
    const added = key === '⌫' ? '' : key
    const caret = start + added.length
    if (from !== to && added) {
      // The caret first goes behind what is selected.
      mockPhone.from = to
      await tellSelection()
    }
    Object.assign(mockPhone, { text: text.slice(0, start) + added + text.slice(to), from: caret, to: caret })
    // A digit typed over itself changes nothing, and isn't told.
    if (mockPhone.text !== text) {
      mockPhone.keys += 2
      await fireEvent(field(), 'change', {
        nativeEvent: { text: mockPhone.text, eventCount: mockPhone.keys },
      })
    }
    await tellSelection()
  }
}

const sent = jest.fn()
/** Its order is under way until "Answer" is pressed, as on a slow line. */
function Order() {
  const [amount, setAmount] = useState('')
  const [isSent, setIsSent] = useState(false)
  return (
    <>
      <Stepper label="Amount" value={amount} onChangeText={setAmount} step={1} isSent={isSent} />
      <Pressable aria-label="MAX" onPress={() => setAmount('1250')} />
      <Pressable
        aria-label="Buy"
        onPress={() => {
          sent(amount)
          setIsSent(true)
        }}
      />
      <Pressable aria-label="Answer" onPress={() => setIsSent(false)} />
    </>
  )
}
const tap = (name: string) => fireEvent.press(screen.getByLabelText(name))

beforeEach(() => {
  jest.clearAllMocks()
  Object.assign(mockPhone, { text: '', from: 0, to: 0, keys: 0, asked: [] })
})

/** "|" lets a frame pass, ">" taps behind the last digit, "<" leaves the field, words in braces are buttons. */
test.each([
  ['1{Buy}|2{Buy}', ['1', '2']],
  ['1{Buy}|25|{Answer}|0{Buy}', ['1', '250']],
  ['1{Buy}|1|6{Buy}', ['1', '16']],
  ['1{Buy}|1|{Answer}|{Buy}|7{Buy}', ['1', '1', '7']],
  // The key came before the phone had selected anything.
  ['1{Buy}25|7{Buy}', ['1', '257']],
  ['1{Buy}1|1{Buy}', ['1', '11']],
  ['15{Buy}|⌫3{Buy}', ['15', '3']],
  ['1{Buy}|12⌫⌫1⌫16{Buy}', ['1', '16']],
  ['{MAX}|5{Buy}', ['5']],
  ['{MAX}|>5{Buy}', ['12505']],
  ['{MAX}|>{Buy}|5{Buy}', ['1250', '5']],
  ['3{MAX}5|0{Buy}', ['50']],
  ['5{MAX}|{Buy}|57{Buy}', ['1250', '57']],
  ['7{MAX}|{Increase: Amount}|8{Buy}', ['8']],
  ['4{Increase: Amount}|{Buy}|6{Buy}', ['5', '6']],
  ['12|3{Buy}', ['123']],
  // What was refused is there to be corrected, unless the app has written it.
  ['12{Buy}|{Answer}|3{Buy}|{Answer}|4{Buy}', ['12', '123', '1234']],
  ['12{Buy}{Answer}|⌫3{Buy}', ['12', '13']],
  ['12<{Buy}|>|{Answer}|3{Buy}', ['12', '123']],
  ['{MAX}|{Buy}|{Answer}|5{Buy}', ['1250', '5']],
  ['12{Buy}|{MAX}|{Answer}|5{Buy}', ['12', '5']],
  // A caret that was set while the order was on its way stays there.
  ['{MAX}|{Buy}|>{Answer}|5{Buy}', ['1250', '12505']],
])('"%s" orders %j', async (deeds, orders) => {
  await render(<Order />)
  await tapField()
  for (const [deed, button] of deeds.matchAll(/\{(.+?)\}|[^{]/gu)) {
    if (button) await tap(button)
    else if (deed === '|') await drawFrame()
    else if (deed === '>') await tapField()
    else if (deed === '<') await fireEvent(field(), 'blur', { nativeEvent: {} })
    else await press(deed)
  }
  expect(sent.mock.calls.flat()).toEqual(orders)
})

function Sheet() {
  const [sum, setSum] = useState('12500')
  return (
    <DialogCard visible title="Pay" onClose={jest.fn()}>
      <Stepper label="Amount" value={sum} onChangeText={setSum} />
    </DialogCard>
  )
}

test('what is typed in a sheet is not written anew, or the caret would lose its place', async () => {
  await render(<Sheet />, { wrapper: OverlayHost })
  await fireEvent(field(), 'change', { nativeEvent: { text: '1500', eventCount: 2 } })
  expect(field()).toHaveProp('value', '1500')
  expect(mockPhone.asked).toHaveLength(0)
})

test('a field is left once its keyboard was closed, but not by another app or for the next field', async () => {
  jest.useFakeTimers()
  await render(<Order />)
  await fireEvent(field(), 'focus', { nativeEvent: {} })
  const keyboard = (event: 'keyboardDidShow' | 'keyboardDidHide') => DeviceEventEmitter.emit(event, {})
  const isLeft = () => {
    jest.runAllTimers()
    return mockPhone.left.mock.calls.length > 0
  }
  AppState.currentState = 'background'
  keyboard('keyboardDidShow')
  keyboard('keyboardDidHide')
  AppState.currentState = 'active'
  expect(isLeft()).toBe(false)
  keyboard('keyboardDidShow')
  keyboard('keyboardDidHide')
  keyboard('keyboardDidShow')
  expect(isLeft()).toBe(false)
  keyboard('keyboardDidHide')
  expect(isLeft()).toBe(true)
})
