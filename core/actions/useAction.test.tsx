/*
 * Drives `useAction` through small rendered components and checks what is sent, when the button
 * opens again and where an outcome is told: in the form, as a toast or nowhere. The test buttons'
 * `send` parks its promise in `answers`, so a test counts requests by the length of that list and
 * decides itself when and how one ends. Time runs on two separate clocks: `tick` moves the fake
 * timers, while `press` moves `clock`, which `performance.now` reads. Token, toast store and query
 * client are shared by the tests, so `beforeEach` sets the first two anew before anything is
 * rendered.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native'
import { Activity, useState, type PropsWithChildren } from 'react'
import { AppState, Pressable, TextInput } from 'react-native'
import { ApiError } from '#/core/api/client'
import { queryClient } from '#/core/api/queryClient'
import { setToken } from '#/core/api/token'
import { ScreenInFront } from '#/core/overlays/Overlay'
import { secureStore } from '#/core/platform/secureStore'
import { Behind } from '#/core/ui/Behind'
import { Text } from '#/core/ui/text'
import { useToast } from '#/core/ui/toast'
import type { Action } from './actionOptions'
import { noteTold } from './nextStart'
import { useAction } from './useAction'

/**
 * In the order of sending: `answers[1]` settles the second request, however many forms were
 * mounted meanwhile.
 */
let answers: { resolve: (answer: string) => void; reject: (failure: unknown) => void }[] = []
const refresh = jest.fn()
const done = jest.fn()
const moveOn = jest.fn()

type PayProps = { about: string } & Pick<Action<number, string>, 'successAfterRefresh' | 'busyUntilRead'>

function Pay({ about, successAfterRefresh = false, busyUntilRead = false }: PayProps) {
  const [amount, setAmount] = useState('5')
  const pay = useAction({
    name: 'pay',
    about,
    typed: [amount],
    send: (_amount: number) =>
      new Promise<string>((resolve, reject) => void answers.push({ resolve, reject })),
    refresh,
    successAfterRefresh,
    busyUntilRead,
    failureText: 'Payment failed',
    // Becomes part of the key that tells operations apart, so "Pay 5 USDT" and "Pay 7 USDT" are
    // different payments, and a lost answer to one raises no question about the other.
    title: (amount) => `Pay ${amount} ${about}`,
    successText: (answer) => answer,
    onSuccess: done,
    // An empty amount sends the next press to `refuse` instead of `run`. Tests that pay again
    // after a success therefore type a sum first.
    clearForm: () => setAmount(''),
    moveOn,
  })
  return (
    <Behind covered={false}>
      <TextInput aria-label="Amount" value={amount} onChangeText={setAmount} />
      <Pressable
        role="button"
        disabled={pay.busy}
        onPress={() => {
          // Comes before `run` or `refuse`, so that an old outcome doesn't stand beside the new
          // press. The hook ignores it for a second tap, which is why "Paid" can survive this
          // line.
          pay.clear()
          if (amount) pay.run(Number(amount))
          else pay.refuse('Enter an amount')
        }}
      >
        <Text>Pay</Text>
      </Pressable>
      <Text>{pay.problem || pay.success || 'nothing yet'}</Text>
    </Behind>
  )
}
const page = (about: string) => (
  <QueryClientProvider client={queryClient}>
    <Pay about={about} />
  </QueryClientProvider>
)
/**
 * Goes on from test to test and isn't reset; only the distances between presses matter.
 */
let clock = 0
const touchHistory = { numberActiveTouches: 0 }
/** Taps so long after the last outcome was drawn. A slow finger is lifted some time `later`. */
const press = async (after = 1000, later = 0) => {
  await tick(50)
  const button = screen.getByRole('button')
  const timestamp = (clock += after)
  touchHistory.numberActiveTouches = 1
  await fireEvent(button, 'startShouldSetResponderCapture', { nativeEvent: { timestamp }, touchHistory })
  await tick(later)
  clock += later
  // The finger has to be up before the press is fired: a touch still counted as active stands for
  // a hand resting on the screen while a keyboard is used.
  touchHistory.numberActiveTouches = 0
  await fireEvent.press(button)
  clock -= later
}
const type = (amount: string) => fireEvent.changeText(screen.getByLabelText('Amount'), amount)
/**
 * Wrapped in `act`, and async, so promises that settle and the renders they cause are done before
 * the test goes on. It leaves `clock` alone.
 */
const tick = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds))

beforeEach(() => {
  jest.useFakeTimers()
  // The test's name serves as its token, which gives it a session unlike that of the test before.
  // `useAction` compares the token at the press with the one at the answer.
  setToken(expect.getState().currentTestName)
  jest.spyOn(performance, 'now').mockImplementation(() => clock)
  answers = []
  refresh.mockReset()
  done.mockReset()
  moveOn.mockReset()
  useToast.setState(useToast.getInitialState())
})
afterEach(() => {
  setToken(null)
})

test('sends once, and after a lost answer stays closed until the lists were read again', async () => {
  let readAgain = () => {}
  // The executor runs at once, so `readAgain` is the real resolver from here on. Later refreshes
  // get this same promise, and once it is resolved they no longer hold anything up.
  refresh.mockReturnValue(new Promise<void>((resolve) => (readAgain = resolve)))
  await render(page('USDT'))
  await press()
  await press()
  expect(answers).toHaveLength(1)

  // Code -1 stands for a lost answer in these tests, and 500 for a refusal by the server.
  await act(async () => answers[0]!.reject(new ApiError('Request timeout', -1)))
  expect(screen.getByText(/^Request timeout\. This may have gone through\./)).toBeTruthy()
  await press()
  // Longer than the 1000 ms for which the button stays closed after a warning. What still holds it
  // shut is the unfinished refresh alone.
  await tick(1100)
  await type('7')
  await press()
  expect(answers).toHaveLength(1)
  readAgain()
  await tick(0)
  // The sum is now 7, which is another operation than the unconfirmed 5, so it is sent without a
  // question.
  await press()
  expect(answers).toHaveLength(2)
  await act(async () => answers[1]!.resolve('Paid'))
  await tick(0)
})

test('what the next press counts on is waited for as long as a request may take', async () => {
  // This promise never settles, so only the time limit passed to `ifReadable` can open the button
  // again.
  await render(
    <QueryClientProvider client={queryClient}>
      <Pay about="USDT" busyUntilRead={() => new Promise(() => {})} />
    </QueryClientProvider>,
  )
  await press()
  await act(async () => answers[0]!.resolve('Paid'))
  expect(screen.getByText('Paid')).toBeTruthy()
  await type('7')
  // With the 50 ms inside `press`, the first try comes 14,050 ms after the answer and is still
  // refused; the second, at 15,100 ms, goes through.
  await tick(14_000)
  await press()
  expect(answers).toHaveLength(1)
  await tick(1000)
  await press()
  expect(answers).toHaveLength(2)
})

test('a second tap sends nothing and finds nothing wrong, also a while after the answer', async () => {
  await render(page('USDT'))
  await press()
  await act(async () => answers[0]!.resolve('Paid'))
  // The success has emptied the form, so this tap would be told "Enter an amount". At 900 ms it
  // passes for an echo of the first and "Paid" stays; 300 ms more, at 1200, and it counts as a
  // press of its own.
  await press(900)
  expect(answers).toHaveLength(1)
  expect(screen.getByText('Paid')).toBeTruthy()
  await press(300)
  expect(screen.getByText('Enter an amount')).toBeTruthy()
})

test('one-tap orders follow one another as soon as the last outcome could be seen', async () => {
  // A plain variable, not state: `onPress` reads it at the press, so the order can change without
  // a render.
  let sum = 1
  function Buy() {
    const send = () => new Promise<string>((resolve, reject) => void answers.push({ resolve, reject }))
    const buy = useAction({
      name: 'buy',
      title: () => 'Buy',
      send,
      failureText: 'Failed',
      pressedInSeries: true,
    })
    // Not disabled while busy, so it is `run` itself that has to drop the extra taps.
    return <Pressable role="button" onPress={() => buy.run(sum)} />
  }
  await render(
    <QueryClientProvider client={queryClient}>
      <Behind covered={false}>
        <Buy />
      </Behind>
    </QueryClientProvider>,
  )
  await press()
  await press(600)
  await act(async () => answers[0]!.resolve('Bought'))
  // The answer came at the time of the 600 ms tap. This touch is 400 ms after it, and the next has
  // the same touch time but is lifted 5000 ms later: both are too early, since the touch counts
  // and not the lift. The press at 600 ms is sent.
  await press(400)
  await press(0, 5000)
  expect(answers).toHaveLength(1)
  await press(200)
  expect(answers).toHaveLength(2)
  // Nor does a second tap send anything that was made before a refusal could be seen.
  clock += 400
  await act(async () => answers[1]!.reject(new ApiError('Too much', 500)))
  // Touched 1 ms before the refusal and lifted long after it, so it is ignored. The following
  // press is touched at the very time of the refusal and is sent.
  await press(-1, 5000)
  expect(answers).toHaveLength(2)
  await press(1)
  expect(answers).toHaveLength(3)
  await act(async () => answers[2]!.resolve('Bought'))
  // Another order has not to wait, however slow the finger is.
  sum = 2
  // The same 400 ms were too short above. The input is part of what is compared, and 2 is not the
  // sum just bought.
  await press(400, 1000)
  expect(answers).toHaveLength(4)
  await act(async () => answers[3]!.resolve('Bought'))
  // While a hand rests on the screen, each press of a keyboard counts.
  const button = screen.getByRole('button')
  // The touch keeps this timestamp while the clock runs on. If the presses below were dated by it,
  // they would fall within the wait after the last success and send nothing.
  const resting = { nativeEvent: { timestamp: clock }, touchHistory: { numberActiveTouches: 1 } }
  await fireEvent(button, 'startShouldSetResponderCapture', resting)
  for (const count of [5, 6]) {
    await tick(50)
    clock += 10_000
    await tick(1000)
    await fireEvent.press(button)
    expect(answers).toHaveLength(count)
    await act(async () => answers[count - 1]!.resolve('Bought'))
  }
})

test('a success goes when the user types on, and the next payment has not to wait', async () => {
  // A success without `successAfterRefresh` or `busyUntilRefreshed` doesn't wait for the lists, so
  // a refresh that never ends must not keep the button closed.
  refresh.mockReturnValue(new Promise(() => {}))
  await render(page('USDT'))
  await press()
  await act(async () => answers[0]!.resolve('Paid'))
  expect(screen.getByText('Paid')).toBeTruthy()
  await type('7')
  expect(screen.getByText('nothing yet')).toBeTruthy()
  await press(350)
  expect(answers).toHaveLength(2)
  await act(async () => answers[1]!.resolve('Paid'))
})

test('an outcome for something else, or for a screen that was left, comes as a toast that names it', async () => {
  const view = await render(page('USDT'))
  await press()
  // The same component stays mounted with its amount of 5; only `about` changes, and that alone
  // makes the form another one for the outcome.
  await view.rerender(page('BTC'))
  await act(async () => answers[0]!.reject(new ApiError('Too much', 500)))
  expect(screen.getByText('nothing yet')).toBeTruthy()
  expect(useToast.getState().current?.message).toBe('Pay 5 USDT: Too much')

  await view.rerender(page('USDT'))
  await press()
  await type('700')
  await act(async () => answers[1]!.reject(new ApiError('Too little', 500)))
  expect(screen.getByText('nothing yet')).toBeTruthy()
  useToast.setState(useToast.getInitialState())

  await press()
  await view.unmount()
  await render(page('BTC'))
  // The first payment is still on its way under the same action name, so even a newly mounted form
  // for another coin sends nothing.
  await press()
  expect(answers).toHaveLength(3)
  await act(async () => answers[2]!.resolve('Paid 700'))
  expect(useToast.getState().current?.message).toBe('Pay 700 USDT: Paid 700')
  // `onSuccess` follows from the payment and runs although its form is gone. `moveOn` would lead
  // the user away from where they are now, so it needs the form that was pressed.
  expect(done).toHaveBeenCalledTimes(1)
  expect(moveOn).not.toHaveBeenCalled()
})

test('a refusal goes when its tab or its subject is left; a lost answer is warned of, also if it came meanwhile', async () => {
  const tab = (inFront: boolean, about = 'USDT') => (
    <ScreenInFront value={inFront}>
      <Activity mode={inFront ? 'visible' : 'hidden'}>{page(about)}</Activity>
    </ScreenInFront>
  )
  const [here, hidden, aboutBtc] = [tab(true), tab(false), tab(true, 'BTC')]
  const view = await render(here)
  for (const left of [hidden, aboutBtc]) {
    await press()
    await act(async () => answers.at(-1)!.reject(new ApiError('Insufficient balance', 500)))
    expect(screen.getByText('Insufficient balance')).toBeTruthy()
    await view.rerender(left)
    await view.rerender(here)
    expect(screen.getByText('nothing yet')).toBeTruthy()
  }

  await press()
  await view.rerender(hidden)
  await act(async () => answers.at(-1)!.reject(new ApiError('Request timeout', -1)))
  await tick(1100)
  // Ends on the form that was pressed. The warning arrived while it was hidden and has to outlast
  // several changes of tab and subject, unlike the refusals above.
  for (const shown of [here, hidden, here, aboutBtc, here]) await view.rerender(shown)
  // Not anchored at the start, as a warning that came meanwhile is shown with the payment's title
  // before it.
  expect(screen.getByText(/This may have gone through/)).toBeTruthy()
})

test('a success empties only the form that sent it', async () => {
  const amount = () => screen.getByLabelText('Amount').props.value
  const view = await render(page('USDT'))
  await press()
  await act(async () => answers[0]!.resolve('Paid'))
  expect(amount()).toBe('')

  // The same sum, typed once more or for another coin, is the next payment.
  await type('5')
  await press()
  await type('')
  // The text equals what was sent, but it was typed anew. Comparing texts alone would empty a form
  // that already holds the next payment.
  await type('5')
  await act(async () => answers[1]!.resolve('Paid'))
  expect(amount()).toBe('5')
  await press()
  await view.rerender(page('BTC'))
  await act(async () => answers[2]!.resolve('Paid'))
  expect(amount()).toBe('5')
})

test('the answer to another session changes nothing', async () => {
  setToken('mine')
  await render(page('USDT'))
  await press()
  setToken('another')
  // Somebody is signed in, but not who pressed: `succeed` returns before `onSuccess`, the refresh
  // and any toast. Below, `fail` does the same for the opposite change of token.
  await act(async () => answers[0]!.resolve('Paid'))
  expect(done).not.toHaveBeenCalled()
  await type('7')
  await press()
  setToken('mine')
  await act(async () => answers[1]!.reject(new ApiError('Too much', 500)))
  expect(screen.getByText('nothing yet')).toBeTruthy()
  expect(refresh).not.toHaveBeenCalled()
  expect(useToast.getState().current).toBeUndefined()
  setToken(null)
})

test('what has itself begun another session, as the switch to a sub-account does, is done again without a question', async () => {
  // The token changes in the middle of `finish`. The operation was struck from the unconfirmed
  // ones before that, so the same payment afterwards raises no question.
  done.mockImplementationOnce(() => setToken('theirs'))
  await render(page('USDT'))
  await press()
  await act(async () => answers[0]!.resolve('Paid'))
  await type('5')
  await press()
  expect(answers).toHaveLength(2)
})

const unknown = 'This may have gone through: check your records'
// After signing out, even a request that was done is told only as possibly done, with the advice
// first and the title after it. A refusal is certain, so its own reason is given after the title.
test.each<[outcome: string, end: (answer: (typeof answers)[0]) => void, told: string]>([
  ['done', (answer) => answer.resolve('Paid'), `${unknown} · Pay 5 USDT`],
  ['lost', (answer) => answer.reject(new ApiError('Request timeout', -1)), `${unknown} · Pay 5 USDT`],
  ['refused', (answer) => answer.reject(new ApiError('Too much', 500)), 'Pay 5 USDT: Too much'],
  [
    'refused by the end of the session',
    (answer) => answer.reject(new ApiError('Session expired. Please log in again.', 4000)),
    'Pay 5 USDT: Session expired. Please log in again.',
  ],
])('who is signed out while a payment is on its way hears of it: %s', async (_outcome, end, told) => {
  await render(page('USDT'))
  await press()
  // Before the answer, so that the press belongs to a session that has ended and nobody else is
  // signed in. Only then is the outcome told as a toast.
  setToken(null)
  await act(async () => end(answers[0]!))
  expect(useToast.getState().current?.message).toBe(told)
  expect(done).not.toHaveBeenCalled()
  expect(refresh).not.toHaveBeenCalled()
})

test('so does who learns only from the lists that the session is over', async () => {
  refresh.mockImplementation(async () => setToken(null))
  await render(page('USDT'))
  await press()
  await act(async () => answers[0]!.resolve('Paid'))
  // The form had already said "Paid" when the refresh ended the session, so the success is told
  // once more where it can still be seen.
  expect(useToast.getState().current?.message).toBe('Pay 5 USDT: Paid')

  setToken('again')
  await type('5')
  await press()
  await act(async () => answers[1]!.reject(new ApiError('Request timeout', -1)))
  // After a lost answer the hook looks at the session again only when both the refresh and the
  // 1000 ms wait are over.
  await tick(1100)
  const { current, waiting } = useToast.getState()
  // Toasts queue up, so the newest is the last of the waiting ones, or the current one if none
  // waits.
  expect([current, ...waiting].at(-1)?.message).toBe(`${unknown} · Pay 5 USDT`)
})

test('with `successAfterRefresh`, a success waits for the lists, also when its row is gone by then', async () => {
  let readAgain = () => {}
  refresh.mockReturnValue(new Promise<void>((resolve) => (readAgain = resolve)))
  const view = await render(
    <QueryClientProvider client={queryClient}>
      <Pay about="row" successAfterRefresh />
    </QueryClientProvider>,
  )
  await press()
  await act(async () => answers[0]!.resolve('Paid'))
  expect(done).not.toHaveBeenCalled()
  // Whether the form was there is noted when the answer comes, before the refresh. A screen that
  // goes away during it doesn't cost the user `onSuccess` or `moveOn`.
  await view.unmount()
  await act(async () => readAgain())
  expect(done).toHaveBeenCalledTimes(1)
  expect(moveOn).toHaveBeenCalledTimes(1)
})

test('the next start learns of a payment on its way, and not of a request for a code', async () => {
  const wrapper = ({ children }: PropsWithChildren) => (
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  )
  // Neither request ever ends, so both are still on their way when the stored entry is read.
  const send = () => new Promise<never>(() => undefined)
  const options = { send, failureText: 'Failed' }
  // Safe to repeat and without `refresh`: such an action is harmless, and `run` doesn't note it as
  // open. The payment below lacks `safeToRepeat` and is noted.
  const code = await renderHook(() => useAction({ name: 'code', safeToRepeat: true, ...options }), {
    wrapper,
  })
  await act(async () => code.result.current.run(undefined))
  const pay = await renderHook(() => useAction({ name: 'pay', title: () => 'Pay 5', ...options }), {
    wrapper,
  })
  await act(async () => pay.result.current.run(undefined))
  setToken('mine')
  AppState.currentState = 'background'
  // Names neither of the two operations, so the payment remains open.
  noteTold('another')
  await secureStore.remove('written after the entry before it')
  // The lookahead rejects an entry with "code" anywhere in its line; the rest demands the
  // payment's title.
  expect(secureStore.readNow('norvanta.unconfirmed')).toMatch(/^(?!.*code).*Pay 5/)
})
