/*
 * Tests how forms and their fields behave around a press: what gets sent, what is ignored while
 * sending, and what a screen reader finds. `form` draws fixed values and records in shared mocks
 * what its controls report, while `Order` keeps real state, so that typed values have to travel
 * through a render before `send` gets them. `atOnce` puts several events before one render, which
 * is how the tests imitate a busy phone.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { Big } from 'big.js'
import { Activity, Fragment, useState, type ReactNode } from 'react'
import { AttachButton } from '#/core/files/AttachButton'
import { DialogCard } from '#/core/overlays/DialogCard'
import { OverlayHost } from '#/core/overlays/Overlay'
import { Text } from '#/core/ui/text'
import { AmountField } from './AmountField'
import { Chip } from './Chip'
import { Chips } from './Chips'
import { TextField } from './fields'
import { Form } from './Form'
import { PercentSlider } from './PercentSlider'
import { QuantityStepper } from './QuantityStepper'
import { Segmented } from './Segmented'
import { Selector } from './Selector'
import { Stepper } from './Stepper'
import { SwapButton } from './SwapButton'
import { Switch } from './Switch'
import { Agreement } from './TickBox'

/**
 * Shared by the controls of `form`, so its number of calls shows whether one of them has reacted.
 */
const change = jest.fn()
const send = jest.fn()
const leave = jest.fn()
/**
 * The first name is the chosen one, so a test that wants a change presses another, such as "ETH"
 * or "Sell".
 */
const choice = (...names: string[]) => ({
  options: names.map((name) => ({ value: name, label: name })),
  value: names[0]!,
  onChange: change,
})
/**
 * The values stay as they are, since `change` is only a mock. From one render to the next only
 * `busy` differs.
 */
const form = (busy: boolean) => (
  <Form of={{ busy, problem: 'Too short' }} button="Save" onSubmit={send} onCancel={leave}>
    <TextField label="Name" value="" onChangeText={change} />
    <Chip label="Read" onPress={change} />
    <Chips {...choice('BTC', 'ETH')} />
    <Segmented {...choice('Buy', 'Sell')} />
    <Selector name="Country" onPress={change}>
      <Text>Chile</Text>
    </Selector>
    <Agreement text="I agree" agreed={false} onChange={change} />
    <AttachButton title="Picture" onPress={change} />
  </Form>
)
/**
 * Looks for an accessible name first, then for visible text. Hidden elements count as absent
 * unless asked for, so one helper can show both that a closed field is out of reach and what
 * happens when it is pressed all the same.
 */
const find = (name: string, includeHiddenElements = false) =>
  screen.queryByLabelText(name, { includeHiddenElements }) ??
  screen.queryByText(name, { includeHiddenElements })

beforeEach(() => jest.clearAllMocks())

test.each(['Read', 'ETH', 'Sell', 'Country', 'I agree', 'Picture'])(
  'nobody can change "%s" while it is being sent',
  async (name) => {
    const view = await render(form(false))
    await fireEvent.press(find(name)!)
    expect(change).toHaveBeenCalledTimes(1)

    await view.rerender(form(true))
    // Neither a screen reader nor a finger reaches a closed field.
    expect(find(name)).toBeNull()
    // Pressed although hidden: the field itself must stay silent. The count is still 1 from the
    // press before the form was busy.
    await fireEvent.press(find(name, true)!)
    expect(change).toHaveBeenCalledTimes(1)
  },
)

test('a field in use takes no more letters', async () => {
  const view = await render(form(false))
  await fireEvent.changeText(find('Name')!, 'A')
  await view.rerender(form(true))
  await fireEvent.changeText(find('Name', true)!, 'AB')
  // Only the "A" from before the busy render has arrived, and "AB" was dropped.
  expect(change.mock.calls).toEqual([['A']])
})

/**
 * The same form inside a dialog, so that the tests below run both with and without one.
 */
const Sheet = (props: { children: ReactNode }) => (
  <DialogCard visible title="Order" onClose={leave} {...props} />
)

/**
 * All controls but the first write to the same `amount`, so what is sent shows which one was used
 * last. `submit` holds the values of the render it was made in: run too early, it would send old
 * ones. Typing "ETHW" makes the form busy without a real action.
 */
function Order({ frame: Frame }: { frame: typeof Sheet | typeof Fragment }) {
  const [coin, setCoin] = useState('')
  const [amount, setAmount] = useState('')
  const submit = () => send(coin, amount)
  return (
    <Frame>
      <Form of={{ busy: coin === 'ETHW' }} button="Buy" onSubmit={submit}>
        <TextField label="Coin" value={coin} onChangeText={setCoin} onSubmitEditing={submit} />
        <Stepper label="Amount" value={amount} onChangeText={setAmount} step={1} />
        <AmountField label="Sum" value={amount} onChangeText={setAmount} max={new Big(9)} />
        <Chip label="Half" onPress={() => setAmount('4.5')} />
        <SwapButton name="Turn" onPress={() => setAmount('-4.5')} />
        <PercentSlider value={0} onChange={(percent) => setAmount(`${percent}`)} />
        <Segmented {...choice('5', '6')} value={amount} onChange={setAmount} />
        <Chips {...choice('7', '8')} value={amount} onChange={setAmount} />
      </Form>
    </Frame>
  )
}

/** Does several things before the next render. */
const atOnce = (hands: () => Promise<void>) => act(hands)

test.each([Fragment, Sheet])('what a busy phone hands over with the press is sent, too', async (frame) => {
  await render(<Order frame={frame} />, { wrapper: OverlayHost })
  const coin = screen.getByLabelText('Coin')
  // Sent from the keyboard, while the amount is still empty: this gives the first expected call.
  await atOnce(async () => {
    await fireEvent.changeText(coin, 'ETH')
    await fireEvent(coin, 'submitEditing')
  })
  // 20 and two steps of 1 make "22". Each step has to build on the one before, though nothing was
  // rendered in between.
  await atOnce(async () => {
    await fireEvent.changeText(screen.getByLabelText('Amount'), '20')
    await fireEvent.press(screen.getByLabelText('Increase: Amount'))
    await fireEvent.press(screen.getByLabelText('Increase: Amount'))
    // A double tap buys once.
    await fireEvent.press(screen.getByText('Buy'))
    await fireEvent.press(screen.getByText('Buy'))
  })
  // Slider, segments, chips, maximum and two plain buttons, each pressed right before "Buy". The
  // order matches the expected calls: "MAX", for instance, gives the 9 that is passed as `max`.
  for (const choose of ['50%', '6', '8', 'MAX', 'Half', 'Turn'])
    await atOnce(async () => {
      await fireEvent.press(find(choose)!)
      await fireEvent.press(screen.getByText('Buy'))
    })
  await atOnce(async () => {
    await fireEvent.changeText(coin, 'ETHW')
    // With "ETHW" rendered, the button is closed.
    await fireEvent.press(screen.getByText('Buy'))
  })
  expect(send.mock.calls).toEqual([
    ['ETH', ''],
    ['ETH', '22'],
    ['ETH', '50'],
    ['ETH', '6'],
    ['ETH', '8'],
    ['ETH', '9'],
    ['ETH', '4.5'],
    ['ETH', '-4.5'],
  ])
})

test.each([Fragment, Sheet])('nothing that follows the press changes what it sends', async (frame) => {
  await render(<Order frame={frame} />, { wrapper: OverlayHost })
  // Asks the view and then its parents, one after the other, whether they would capture a touch
  // before it gets to the view. Past the topmost parent it ends with false.
  const isRefused = (view: typeof screen.root): boolean =>
    view !== null &&
    (view.props.onStartShouldSetResponderCapture?.({ nativeEvent: {}, touchHistory: {} }) ||
      isRefused(view.parent))
  // Sets the amount that the press below has to send.
  await fireEvent.press(screen.getByText('6'))
  expect(isRefused(screen.getByText('8'))).toBe(false)
  await atOnce(async () => {
    // Not `fireEvent`, which lets time pass.
    screen.getByRole('button', { name: 'Buy' }).props.onClick()
    // Comes after the press but before the render: the order must still go out with "6", not "65".
    screen.getByLabelText('Amount').props.onChangeText('65')
    expect(isRefused(screen.getByText('8'))).toBe(true)
  })
  expect(send.mock.calls).toEqual([['', '6']])
  // The block lasts only until the press has been dealt with, and then the chips take touches
  // again.
  expect(isRefused(screen.getByText('8'))).toBe(false)
})

// A hidden `Activity` keeps its state but has its effects taken down, and they run again on
// return. A press that still waits for a render must not be made up for at that moment.
test('what was pressed just before its tab was left is not sent on return', async () => {
  const tab = (mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <Order frame={Fragment} />
    </Activity>
  )
  const view = await render(tab('visible'))
  await atOnce(async () => {
    await fireEvent.changeText(screen.getByLabelText('Coin'), 'ETH')
    await fireEvent.press(screen.getByText('Buy'))
    await view.rerender(tab('hidden'))
  })
  // A busy phone hands over some touches only after the tab was left.
  await fireEvent.press(screen.getByText('Buy', { includeHiddenElements: true }))
  await view.rerender(tab('visible'))
  expect(send).not.toHaveBeenCalled()
})

// Both taps come before a render, so the second must count from 2, not from the 1 on display: 1 +
// 2 = 3. Two more would make 5, but `most` stops them at 4.
test('two quick taps add two, and never more than there may be', async () => {
  function Cards() {
    const [quantity, setQuantity] = useState(1)
    return <QuantityStepper value={quantity} onChange={setQuantity} least={1} most={4} />
  }
  await render(<Cards />)
  const add = (times: number) =>
    atOnce(async () => {
      for (let tap = 0; tap < times; tap++) await fireEvent.press(screen.getByLabelText('Increase'))
    })
  await add(2)
  expect(screen.getByText('3')).toBeOnTheScreen()
  await add(2)
  expect(screen.getByText('4')).toBeOnTheScreen()
})

test.each([TextField, AmountField, Stepper])('a full field still says its name', async (Field) => {
  await render(<Field label="Sum" value="5" onChangeText={change} />)
  // Android ignores the `aria-label` of a field that holds something.
  const { id } = screen.getByText('Sum').props
  // Without this, two missing ids would be equal and the next check would pass.
  expect(id).toBeTruthy()
  expect(screen.getByLabelText('Sum').props['aria-labelledby']).toBe(id)
})

test('the outcome is announced, and no button is open while the form is being sent', async () => {
  const view = await render(form(false))
  // Android drops views that only arrange others, and nobody would hear the outcome.
  expect(screen.getByText('Too short').parent?.props).toMatchObject({
    'aria-live': 'polite',
    collapsable: false,
  })
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }))
  // The press before this render is the one that counts. The one after it must add nothing.
  await view.rerender(form(true))
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }))
  expect(send).toHaveBeenCalledTimes(1)
  // Leaving now would look as if nothing had been sent.
  await fireEvent.press(screen.getByRole('button', { name: 'Cancel' }))
  expect(leave).not.toHaveBeenCalled()
})

// `on` stays false throughout, as if the server had not answered yet. Choosing true only sets
// `saving`, so what the switch shows meanwhile is its own memory of the choice, which it has to
// drop once `saving` ends with `on` unchanged.
test('a switch stays as chosen while that is being saved, and goes back when it could not be', async () => {
  function Setting() {
    const [saving, setSaving] = useState(false)
    return (
      <>
        <Switch label="News" on={false} disabled={saving} onChange={setSaving} />
        <Text onPress={() => setSaving(false)}>Refuse</Text>
      </>
    )
  }
  await render(<Setting />)
  await fireEvent(screen.getByLabelText('News'), 'valueChange', true)
  expect(screen.getByLabelText('News')).toHaveProp('on', true)
  await fireEvent.press(screen.getByText('Refuse'))
  expect(screen.getByLabelText('News')).toHaveProp('on', false)
})
