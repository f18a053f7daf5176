/*
 * Drives the overlays as a person would, by role, text and the system's back, mostly inside an
 * `OverlayHost`. Sheets get their state from an opener, while `showAlert` is called from outside
 * any component and has to find the mounted host by itself. Closing takes time, so the tests wait
 * for a text to go and include hidden elements, since an overlay on its way out could be hidden
 * but still there.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { useState } from 'react'
import { DeviceEventEmitter, Keyboard } from 'react-native'
import { setToken } from '#/core/api/token'
import { Input } from '#/core/inputs/Input'
import { Button } from '#/core/ui/Button'
import { Text } from '#/core/ui/text'
import { showAlert } from './alert'
import { BottomSheet } from './BottomSheet'
import { ConfirmModal } from './ConfirmModal'
import { OverlayHost } from './Overlay'
import { PickerList } from './PickerList'
import { Shade } from './Shade'

/**
 * Emits the event that React Native's `BackHandler` listens for on Android.
 */
const back = () => act(async () => DeviceEventEmitter.emit('hardwareBackPress'))
/**
 * Finds only what is not hidden from screen readers and throws unless exactly one button matches,
 * so each press also checks that the button is in front and there once.
 */
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }))
const coins = ['BTC', 'ETH', 'SOL'].map((value) => ({ value, label: value }))

/**
 * Holds all the state above the sheet, and opens a second overlay from within the first. The
 * amount is shown as text too, so that a test can see the sheet's content follow its opener.
 */
function Order() {
  const [open, setOpen] = useState(false)
  const [choosing, setChoosing] = useState(false)
  const [amount, setAmount] = useState('')
  const [coin, setCoin] = useState('BTC')
  return (
    <>
      <Button title="Buy" onPress={() => setOpen(true)} />
      <BottomSheet visible={open} onClose={() => setOpen(false)} title="Review">
        <Input placeholder="Amount" keyboardType="decimal-pad" value={amount} onChangeText={setAmount} />
        <Text>
          {amount} {coin}
        </Text>
        <Button title="Other coin" onPress={() => setChoosing(true)} />
        <PickerList
          visible={choosing}
          onClose={() => setChoosing(false)}
          title="Coin"
          options={coins}
          onSelect={setCoin}
        />
      </BottomSheet>
    </>
  )
}

test('a sheet follows its opener, hides what lies behind, and back closes the topmost first', async () => {
  await render(
    <OverlayHost>
      <Order />
    </OverlayHost>,
  )
  await press('Buy')
  // The button is still rendered behind the sheet. It can't be found because it is hidden there.
  expect(screen.queryByRole('button', { name: 'Buy' })).toBeNull()
  await fireEvent.changeText(screen.getByPlaceholderText('Amount'), '0')
  // An unfinished number has to come through as typed: turned into a number and back, "0." would
  // lose its point.
  await fireEvent.changeText(screen.getByPlaceholderText('Amount'), '0.')
  expect(screen.getByText('0. BTC')).toBeOnTheScreen()

  await press('Other coin')
  // Only SOL contains "so", which takes ETH off the list.
  await fireEvent.changeText(screen.getByPlaceholderText('Search'), 'so')
  expect(screen.queryByText('ETH')).toBeNull()
  // Closes the picker alone; the sheet below comes back with its amount.
  await back()
  expect(screen.getByText('0. BTC')).toBeOnTheScreen()
  await press('Other coin')
  // ETH is there again, so the search from before did not outlive the closing.
  await fireEvent.press(screen.getByRole('radio', { name: 'ETH' }))
  expect(await screen.findByText('0. ETH')).toBeOnTheScreen()

  await back()
  await waitFor(() => expect(screen.queryByText('Review', { includeHiddenElements: true })).toBeNull())
  expect(screen.getByRole('button', { name: 'Buy' })).toBeOnTheScreen()
})

test('a tap beside a sheet closes it, but first puts away the keyboard', async () => {
  const close = jest.fn()
  await render(<Shade onPress={close} />)
  // Only the first tap is told that the keyboard is open, so the second one may close.
  const isTyping = jest.spyOn(Keyboard, 'isVisible').mockReturnValueOnce(true)
  await fireEvent.press(screen.root!)
  expect(close).not.toHaveBeenCalled()
  await fireEvent.press(screen.root!)
  expect(close).toHaveBeenCalledTimes(1)
  isTyping.mockRestore()
})

test('a confirmation stays while its action runs', async () => {
  const close = jest.fn()
  const confirm = jest.fn()
  const dialog = (loading: boolean) => (
    <OverlayHost>
      <ConfirmModal
        visible
        loading={loading}
        onClose={close}
        onConfirm={confirm}
        title="Close all?"
        message="Now."
      />
    </OverlayHost>
  )
  // With `loading` set, neither back nor either button may reach a callback.
  await render(dialog(true))
  await back()
  await press('Confirm')
  await press('Cancel')
  expect([close.mock.calls, confirm.mock.calls]).toEqual([[], []])

  // Same dialog with only `loading` changed: now the button confirms once and back closes once.
  await screen.rerender(dialog(false))
  await press('Confirm')
  await back()
  expect([close.mock.calls.length, confirm.mock.calls.length]).toEqual([1, 1])
  // `onClose` was called, yet `visible` is still true: the dialog waits for its opener.
  expect(screen.getByText('Close all?')).toBeOnTheScreen()
})

// The totals differ so that the test can tell which question was answered. The second takes the
// place of the first: there is a single "Yes" to press, it buys for $650.20, and no older question
// turns up after it.
test('a question that is asked twice by a double tap is answered once', async () => {
  const buy = jest.fn()
  const ask = (total: string) =>
    showAlert('Buy?', total, [
      { text: 'No', style: 'cancel' },
      { text: 'Yes', onPress: () => buy(total) },
    ])
  await render(<OverlayHost />)
  await act(() => ask('$650.10'))
  await act(() => ask('$650.20'))
  await press('Yes')
  await waitFor(() => expect(screen.queryByText('Buy?', { includeHiddenElements: true })).toBeNull())
  expect(buy.mock.calls).toEqual([['$650.20']])
})

test('back closes a message that also leads on, and leads nowhere', async () => {
  const open = jest.fn()
  await render(<OverlayHost />)
  // Neither button has the style `cancel`, so back has no button to stand for and must not fall
  // back on "View".
  await act(() => showAlert('Loan created', undefined, [{ text: 'OK' }, { text: 'View', onPress: open }]))
  await back()
  await waitFor(() => expect(screen.queryByText('Loan created', { includeHiddenElements: true })).toBeNull())
  expect(open).not.toHaveBeenCalled()
})

// Android opens a new window after a change of letter size, for example.
test.each([
  ['before the old one goes', true],
  ['once the old one has gone', false],
])('a new window comes %s: questions open, close, and end with the session', async (_when, soon) => {
  // Each window has a host within a host, and a question must still appear only once, or `press`
  // would find two buttons.
  const drawWindow = () =>
    render(
      <OverlayHost>
        <OverlayHost />
      </OverlayHost>,
    )
  const old = await drawWindow()
  // Of this line and the one after the next draw just one runs. Together they let the old window
  // go either before the new one is drawn or after it.
  if (!soon) await old.unmount()
  await drawWindow()
  if (soon) await old.unmount()

  // Asked twice below, as a host has to take a further question after the first has closed.
  const ask = () =>
    act(() => showAlert('Sell 20 USDT?', undefined, [{ text: 'No', style: 'cancel' }, { text: 'Yes' }]))
  const question = () => screen.queryByText('Sell 20 USDT?', { includeHiddenElements: true })
  await ask()
  await press('No')
  await waitFor(() => expect(question()).toBeNull())
  await ask()
  expect(question()).toBeOnTheScreen()
  // Removing the token ends the session. There is no waiting here: the question has to be gone at
  // once.
  await act(() => setToken(null))
  expect(question()).toBeNull()
})

test('a question that opens in place of another takes no second tap either', async () => {
  jest.useFakeTimers()
  // Opens the second question from the button of the first, while that one is just being answered.
  const again = () => showAlert('Once more?', undefined, [{ text: 'No', style: 'cancel' }, { text: 'Yes' }])
  // Looks for two neighbouring props in the tree written out as text, so it depends on their order
  // as well as their values.
  const isResting = () => JSON.stringify(screen.toJSON()).includes('"aria-hidden":true,"collapsable":false')
  // Moves the fake clock within `act`, so that timers and the renders they cause are done before
  // the next check.
  const tick = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds))
  await render(<OverlayHost />)
  await act(() =>
    showAlert('Repay?', undefined, [
      { text: 'No', style: 'cancel' },
      { text: 'Confirm', onPress: again },
    ]),
  )
  await tick(1000)
  expect(isResting()).toBe(false)
  await press('Confirm')
  // Half a second after the tap the new question is already shown but still resting. Another 400
  // milliseconds on, 900 after the tap, the rest has to be over.
  await tick(500)
  expect([screen.getByText('Once more?') !== undefined, isResting()]).toEqual([true, true])
  await press('No')
  await tick(400)
  expect(isResting()).toBe(false)
})
