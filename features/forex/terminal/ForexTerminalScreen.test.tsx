/*
 * Drives the whole terminal screen against a simulated exchange, mostly to prove when an order is
 * sent and when it must not be. Tests open the screen at an address, press and fill what a user
 * would, and then look at the requests the exchange received. Faults told to the exchange make
 * answers fail, get lost or wait until they are let go. A fault has to be set before the press
 * whose request it should meet.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'
import { View } from 'react-native'
import { redirectSystemPath } from '#/core/shell/incomingLinks'
import { exchange, fill, findToast, openScreen, press, sentTo } from '#/core/testing/openScreen'
import { ForexTerminalScreen } from './ForexTerminalScreen'

/**
 * Reads the requests afresh at each call, so a test can compare the number before and after a
 * step.
 */
const orders = () => sentTo('/uc/forex/order/market')
const openTerminal = (at = '/forex') =>
  openScreen({ 'forex/index': ForexTerminalScreen, other: View }, { at })

test('once an order without an answer is found listed, the next one asks first, and is placed', async () => {
  await openTerminal()
  await press(/^Select Lot Size/)
  await press('0.02')
  await press('Done')
  exchange.tell('fault', { path: '/uc/forex/order/market', lose: 'answer' })
  // With the positions unreadable as well, the screen cannot find out whether the order went
  // through, which leaves it in doubt.
  exchange.tell('fault', { path: '/uc/forex/positions', status: 503, times: 100 })
  await press(/^BUY \d/)
  await findToast('This may have gone through: check your records')
  exchange.faults.clear()
  // Waits until the first order is seen in the list. The second press below must still ask, even
  // though the doubt could now be settled.
  await screen.findByText(/^0\.02L @/)
  await press(/^BUY \d/)
  await screen.findByText(/^This may have gone through/)
  // Still one: the question comes before anything is sent.
  expect(orders()).toHaveLength(1)
  await press('Continue')
  await findToast(/^BUY 0\.02 Lot GOLD placed/)
  expect(orders()).toHaveLength(2)
})

test('after a link has opened the terminal, even one that ends in #, an order needs a question', async () => {
  // The address passes through the app's own link handling first, so the screen opens with what a
  // real link would give it. A null result becomes undefined, which lets the default address
  // apply.
  const address = await redirectSystemPath({ path: '/forex?symbol=eurusd#', initial: false })
  await openTerminal(address ?? undefined)
  await press(/^SELL 1\.\d/)
  await screen.findByText('SELL EURUSD')
  expect(orders()).toHaveLength(0)
  await press('Confirm')
  await findToast(/EURUSD placed/)
})

// Touches start at 40. Moving to 65 is a swipe, and it stays one when the finger returns to 46.
// Moving only to 46 is still a tap, so the BUY case proves that the button does work.
test('a swipe back that begins on a trade button trades nothing', async () => {
  await openTerminal()
  for (const [name, ...path] of [
    [/^SELL \d/, 65],
    [/^SELL \d/, 65, 46],
    [/^BUY \d/, 46],
  ] as const) {
    const button = await screen.findByRole('button', { name, disabled: false })
    await fireEvent(button, 'touchStart', { nativeEvent: { pageX: 40 } })
    for (const pageX of path) await fireEvent(button, 'touchMove', { nativeEvent: { pageX } })
    // The press is fired in all three cases, so the screen itself has to drop the two that follow
    // a swipe.
    await fireEvent.press(button, { nativeEvent: { pageX: path.at(-1) } })
  }
  await waitFor(() => expect(orders().map(({ side }) => side)).toEqual(['BUY']))
})

test('the toast for an order that is placed below another screen names it once', async () => {
  await openTerminal()
  await press(/^Select Lot Size/)
  await press('0.02')
  await press('Done')
  exchange.tell('fault', { path: '/uc/forex/order/market', held: true })
  await press(/^BUY \d/)
  // The order must have reached the exchange before the other screen opens; otherwise the test
  // would not cover an answer that arrives while the terminal lies below.
  await waitFor(() => expect(orders()).toHaveLength(1))
  await act(() => router.push('/other' as never))
  exchange.tell('let-go')
  await findToast(/^BUY 0\.02 Lot GOLD placed/)
})

test('a late second tap on what led to the order buttons presses none of them', async () => {
  await openTerminal()
  // The cover is found as a hidden sibling of the SELL button, since it has no text or role to
  // search for.
  const isCovered = () =>
    screen
      .getByRole('button', { name: /^SELL/ })
      .parent?.children.some((part) => typeof part === 'object' && part.props['aria-hidden'] === true)
  // Moves the fake clock in steps of 50 ms until the cover is gone, so the result is a multiple of
  // 50. The expected 550 is eleven steps. Date.now follows the same fake clock.
  const restsFor = async () => {
    const start = Date.now()
    while (isCovered()) await act(() => jest.advanceTimersByTimeAsync(50))
    return Date.now() - start
  }
  await press(/^Select Lot Size/)
  // Comes before "Done" so that the timer started by that press belongs to the fake clock. Opening
  // the sheet still runs in real time.
  jest.useFakeTimers()
  await press('Done')
  expect(await restsFor()).toBe(550)
  await press(/^Trade/, 'tab')
  await press('Chart', 'tab')
  expect(await restsFor()).toBe(550)
})

test('a stop that is no price goes nowhere', async () => {
  await openTerminal('/forex?symbol=eurusd')
  await press('+ Set SL / TP')
  // Two decimal points make this no number, though it is built from characters that a price may
  // contain.
  await fill('Stop Loss Price', '1.0.8')
  await press(/^SELL 1\.\d/)
  await findToast('Enter a valid amount')
  expect(orders()).toHaveLength(0)
})

// Each round changes one level and saves. In the second round the stop loss is already 0.9 and
// stays untouched, so the request must carry the take profit alone.
test('a level that nobody has changed is not sent: it may have been moved meanwhile', async () => {
  await openTerminal('/forex?tab=trade')
  for (const [level, price] of [
    ['Stop Loss', '0.9'],
    ['Take Profit', '1.9'],
  ] as const) {
    await press(/^SL\/TP.*EURUSD/)
    await fill(level, price)
    await press('Save')
    // Waits for the first save to finish before the sheet is opened again.
    await findToast('Position SL/TP updated')
  }
  const changes = exchange.requests.filter(({ url }) => url.startsWith('/uc/forex/position/modify/'))
  expect(changes.map(({ body }) => body)).toEqual(['sl=0.9', 'tp=1.9'])
})

test.each([
  ['Transferring...', '+ Transfer', 'USDT Amount', '10', 'Confirm Transfer'],
  ['Updating...', /^SL\/TP.*EURUSD/, 'Stop Loss', '0.9', 'Save'],
  ['Placing...', 'Create Pending Order', /^BUY LIMIT Price/, '2000', 'Place BUY LIMIT'],
])('while a sheet sends, its button says %s and takes no press', async (says, opener, field, text, send) => {
  await openTerminal('/forex?tab=trade')
  await press(opener)
  await fill(field, text)
  // The held methods cover both ways in which the sheets send. Reads are left alone, so the screen
  // behind the sheet goes on loading normally.
  for (const method of ['POST', 'PUT']) exchange.tell('fault', { path: '/uc/forex/', method, held: true })
  await press(send)
  await screen.findByText(says)
  expect(screen.getByRole('button', { name: says })).toBeDisabled()
  exchange.tell('let-go')
  await waitFor(() => expect(screen.queryByText(says)).toBeNull())
})

test('an account that cannot be read is unknown, and never empty', async () => {
  // Both are made to fail because the figures and the list come from different queries.
  for (const path of ['/uc/forex/account', '/uc/forex/positions'])
    exchange.tell('fault', { path, code: 500, message: 'Busy' })
  await openTerminal('/forex?tab=trade')
  expect(await screen.findByText('Could not load. Please try again.')).toBeOnTheScreen()
  // Asks for at least five unknown figures, so a single dash elsewhere on the screen could not
  // satisfy it.
  expect(screen.getAllByText('--').length).toBeGreaterThan(4)
  expect(screen.queryByText('No open positions')).toBeNull()
  await press('Retry')
  await waitFor(() => expect(screen.getAllByText('Positions (2)').length).toBeGreaterThan(0))
  // Now the list has been read once, so a failed refresh is reported in a toast.
  exchange.tell('fault', { path: '/uc/forex/positions', code: 500, message: 'Busy' })
  await press('Refresh')
  await findToast('Could not load. Please try again.')
})
