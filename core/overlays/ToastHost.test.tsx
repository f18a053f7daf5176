/*
 * Runs the notice slot on fake time and checks when notices give way, fade and go. The steps are
 * set around ToastHost's times: 1500 ms until another notice may take over, 2600 ms on show, then
 * a 200 ms fade. Changing those constants means working out the steps again.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { notifyError, notifySuccess, tapFeedback, useToast } from '#/core/ui/toast'
import { ToastHost } from './ToastHost'

beforeEach(() => jest.useFakeTimers())
const pass = (ms: number) => act(async () => jest.advanceTimersByTime(ms))
const tell = (message: string) => act(async () => notifySuccess(message))

test('one notice at a time, the newest for its full time', async () => {
  await render(<ToastHost />)
  await act(async () => tapFeedback())
  expect(screen.queryByRole('alert')).toBeNull()

  await tell('First')
  await pass(2000)
  await act(async () => notifyError('Second'))
  expect(screen.queryByText('First')).toBeNull()
  // Second is now 2500 ms old, just short of its 2600. Had it inherited First's time, it would
  // have begun to fade after 600.
  await pass(2500)
  expect(screen.getByText('Second')).toBeOnTheScreen()
  await pass(1000)
  expect(useToast.getState().current).toBeUndefined()
  expect(screen.queryByRole('alert')).toBeNull()
})

test('two outcomes in the same second are both read; the same words come once', async () => {
  await render(<ToastHost />)
  await tell('Transferred')
  await pass(300)
  await act(async () => notifyError('Order refused'))
  await act(async () => notifyError('Order refused'))
  expect(screen.getByText('Transferred')).toBeOnTheScreen()
  await pass(1300)
  expect(screen.getByText('Order refused')).toBeOnTheScreen()
  // The same words again would take the place of the first ones now, and stay for as long.
  await pass(1500)
  await pass(1000)
  expect(screen.getByText('Order refused')).toBeOnTheScreen()
  // Ends at 4500 ms. The second notice took over by 1600, so its time and fade are over by 4400.
  await pass(400)
  expect(screen.queryByRole('alert')).toBeNull()
})

test('a notice that comes while the last one fades still gets its full time', async () => {
  await render(<ToastHost />)
  await tell('Old')
  // One millisecond past the 2600, so the fade has begun but is not done.
  await pass(2601)
  await tell('New')
  await pass(2500)
  expect(screen.getByText('New')).toBeOnTheScreen()
})

test('a tap sends it away', async () => {
  await render(<ToastHost />)
  await tell('Saved')
  await fireEvent.press(screen.getByText('Saved'))
  // Enough for the 160 ms fade after a tap, far too short for the notice to end by itself.
  await pass(200)
  expect(screen.queryByText('Saved')).toBeNull()
})
