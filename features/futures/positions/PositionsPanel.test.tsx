/*
 * Runs the whole panel against a simulated exchange that `exchange.tell` can make fail, stall or
 * lose an answer. Most tests call `openPanel` first, press their way through a sheet, and then
 * check the screen, the requests sent or the exchange's own books. Faults are set just before the
 * press they should hit, because an earlier request to the same path could use them up. Held
 * answers stay back until `let-go`.
 */
import { act, screen, waitFor, within } from '@testing-library/react-native'
import { queryClient } from '#/core/api/queryClient'
import { exchange, fill, findToast, openScreen, press, sentTo } from '#/core/testing/openScreen'
import { PositionsPanel } from './PositionsPanel'

/** Two isolated positions beside the demo account's own long on BTC: ETH short, and seven contracts of BTCUSD. */
async function openPanel() {
  const token = String(exchange.tell('sign-in'))
  // Direction 0 is long and 1 is short. The contract's id is looked up by symbol, so the tests
  // don't depend on the numbering.
  const open = (contract: string, currency: string, direction: string, volume: string) => {
    const id = exchange.futures.contracts.find(({ symbol }) => symbol === contract)!.id
    const fields = { contractCoinId: `${id}`, currency_name: currency, direction, volume }
    return exchange.http.inject({
      method: 'POST',
      url: '/tx/futures-order/open',
      headers: {
        authorization: token,
        'x-app-key': 'test',
        'x-app-version': '1',
        'x-order-source': 'mobile',
        'content-type': 'application/x-www-form-urlencoded',
      },
      payload: new URLSearchParams({
        ...fields,
        type: '0',
        leverage: '10',
        marginMode: 'isolated',
      }).toString(),
    })
  }
  await open('ETH/USDT', 'ETH', '1', '0.4')
  await open('BTCUSD', 'BTC', '0', '7')
  // The panel opens only after both orders are in, so its first read already has them.
  await openScreen(<PositionsPanel />)
  await screen.findByText('Positions (3)')
}

// The long holds 0.25 BTC. Of the 0.1 asked for, only 0.05 gets filled, which leaves the 0.2 that
// the sheet must then show.
test('a closing that the exchange fills only in part leaves its sheet open for the rest', async () => {
  await openPanel()
  await press('Close BTC/USDT')
  // Zero is no valid size, so this press must end in the message and not in a question.
  await fill('Close amount', '0')
  await press('Close Position BTC/USDT')
  await screen.findByText('Enter a valid amount')
  await press('OK')

  exchange.tell('futures-fills-fail')
  await fill('Close amount', '0.1')
  await press('Close Position BTC/USDT')
  await screen.findByText('Close Long 0.1 BTC/USDT at market price?')
  await press('Close')
  await screen.findByText(/^Only part of this position was closed/)
  await press('OK')
  await screen.findByText('0.2 BTC')

  // These two presses find their buttons only if the sheet is still open.
  await press('100%')
  await press('Close Position BTC/USDT')
})

// The 220 copies share every field but the id, so they swell the order list without adding a
// position of their own: the count still starts at 3.
test('isolated positions behind hundreds of cross orders can be closed', async () => {
  const { tickets } = exchange.futures
  tickets.push(...Array.from({ length: 220 }, (_, index) => ({ ...tickets[0]!, id: 90_000 + index })))
  await openPanel()
  await press('Close ETH/USDT')
  await press('Close Position ETH/USDT')
  await press('Close')
  await screen.findByText('Positions (2)')
})

// Half of 0.25 is 0.125, and closing it leaves 0.125, which the reopened sheet offers as the
// whole. The position then grows while the question is open. The count can fall to 2 only if the
// request closes everything held at that moment and not the 0.125 shown.
test('half of a position is half of what is left, and all of it is all there is by then', async () => {
  await openPanel()
  await press('Close BTC/USDT')
  await press('50%')
  await press('Close Position BTC/USDT')
  // With the positions held back, the closing stays busy through `busyUntilRead`. Otherwise the
  // next share would be worked out from the old 0.25.
  exchange.tell('fault', { path: '/tx/futures-close/positions-netted', held: true, times: 9 })
  await press('Close')
  await waitFor(() => expect(screen.getByRole('button', { name: 'Close BTC/USDT' })).toBeBusy())
  exchange.tell('let-go')
  await waitFor(() => expect(screen.getByRole('button', { name: 'Close BTC/USDT' })).toBeEnabled())

  await press('Close BTC/USDT')
  expect(screen.getByLabelText('Close amount').props.value).toBe('0.125')
  await press('Close Position BTC/USDT')
  const { tickets } = exchange.futures
  tickets.push({ ...tickets[0]!, id: 90_000 })
  await act(() => queryClient.refetchQueries())
  await press('Close')
  await screen.findByText('Positions (2)')
})

// The second save must carry the stop loss of the first one along with the new take profit, so the
// sheet has to wait for the fresh levels.
test('levels that were just saved are changed again only once they have been read', async () => {
  await openPanel()
  await press('TP/SL BTC/USDT')
  await fill('Stop Loss', '61000')
  exchange.tell('fault', { path: '/tx/futures-close/positions-netted', held: true, times: 9 })
  await press('Save')
  await press('TP/SL BTC/USDT')
  expect(await screen.findByRole('button', { name: 'Save' })).toBeBusy()
  exchange.tell('let-go')
  await waitFor(() => expect(screen.getByRole('button', { name: 'Save' })).toBeEnabled())
  await fill('Take Profit', '70000')
  await press('Save')
  // Each of the two saves sends two requests, which makes four. The last two must hold both
  // levels, 70000 and 61000.
  await waitFor(() => expect(sentTo('/tx/futures/reset-tpsl')).toHaveLength(4))
  expect(sentTo('/tx/futures/reset-tpsl').slice(2)).toMatchObject(Array(2).fill({ tp: '70000', sl: '61000' }))
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Save' })).toBeNull())
})

// The exchange adds the first 100 although its answer never arrives. Pressing again with the same
// amount must ask first, and only `Continue` brings the total to 200.
test('margin whose answer was lost moves once more only when the user says so', async () => {
  await openPanel()
  await press('Add ETH/USDT')
  await fill('Amount', '100')
  exchange.tell('fault', { path: '/tx/futures/add-margin', lose: 'answer' })
  await press('Add')
  await screen.findByText(/This may have gone through/)
  await press('OK')
  await screen.findByText('Added margin')
  await waitFor(() => expect(screen.getByRole('button', { name: 'Add' })).toBeEnabled())
  // This reads the exchange's books and not the screen, so it shows what was really carried out.
  const added = () => exchange.futures.tickets.find(({ isolated }) => isolated)?.added.toFixed()
  await press('Add')
  await screen.findByText('Adjust Margin ETH +100 USDT')
  await screen.findByText(/This may have gone through/)
  // Still 100: the first request was carried out, and the second press has sent nothing yet.
  expect(added()).toBe('100')
  await press('Continue')
  await screen.findByText('Margin added successfully')
  expect(added()).toBe('200')
})

// With the box ticked, the two BTC positions remain. One closing is refused and the other goes
// through, so the question counts down from 2 to 1.
test('closing all while one refuses says so, and closes the others', async () => {
  await openPanel()
  await press('Hide other pairs', 'checkbox')
  exchange.tell('fault', { path: '/tx/futures-close/close-position', code: 500, message: 'BTC is halted.' })
  await press('Close all')
  await screen.findByText('Market close all 2 open position(s)?')
  await press('Close All')
  await findToast('BTC is halted.')
  await screen.findByText('Market close all 1 open position(s)?')
  await press('Close All')
  // The toast doesn't speak of all positions here, because one is left outside the filter.
  await findToast('Closed')
  // The hidden position on ETH is still open.
  await screen.findByText('No matching records')
  // The pattern fixes only the end of the name, so text in front of the label does no harm.
  await press(/Hide other pairs$/, 'checkbox')
  await press('Close all')
  await press('Close All')
  await findToast('All positions closed')
})

// In both cases nobody knows whether the position was reversed. The second body has no numeric
// `code`, by which `useReversePosition` tells a gateway's answer from the exchange's.
test.each([
  ['whose answer is lost', {}],
  ['that only a gateway answers', { status: 504, body: '{"status":504,"error":"Gateway Timeout"}' }],
])('a reversal %s closes its question, so that no second press undoes it', async (_how, fault) => {
  await openPanel()
  exchange.tell('fault', { path: '/tx/futures/reverse', lose: 'answer', ...fault })
  await press('Reverse BTC/USDT')
  await press('Confirm Reverse')
  await findToast(/This may have gone through/)
  await waitFor(() => expect(screen.queryByText(/^Market close current Long/)).toBeNull())
  // One request in all: neither the client nor the dialog may send the reversal again.
  expect(sentTo('/tx/futures/reverse')).toHaveLength(1)
})

// The code reports success while `opened` is false, so the outcome has to be read from the data
// and not from the code alone.
test('a reversal that only closes the position says so, and why', async () => {
  await openPanel()
  const data = { opened: false, reason: 'Insufficient margin balance' }
  exchange.tell('fault', { path: '/tx/futures/reverse', code: 200, message: 'success', data })
  await press('Reverse BTC/USDT')
  // The message has a blank line before the title. Text queries collapse white space, so a single
  // space matches it.
  await screen.findByText(/0\.25 at market price\? BTC\/USDT$/)
  await press('Confirm Reverse')
  await screen.findByText(/^Your position was closed, .* Insufficient margin balance$/)
})

// Each tab has its own text for an empty list, and the choice of family appears only where there
// are rows to choose from.
test('an empty list offers no choice between USDT-M and Coin-M', async () => {
  exchange.tell('futures-clear')
  await openScreen(<PositionsPanel />)
  await screen.findByText('No open positions')
  expect(screen.queryByRole('radio')).toBeNull()
  await press('History', 'tab')
  await screen.findByText('No order history yet')
})

test('a list that was empty is not shown as empty once it cannot be read any more', async () => {
  exchange.tell('futures-clear')
  await openScreen(<PositionsPanel />)
  await screen.findByText('No open positions')
  // So many failures outlast any retries of the read, which then has to end in an error.
  exchange.tell('fault', { path: '/tx/futures', code: 500, message: 'Busy', times: 100 })
  await act(() => queryClient.refetchQueries())
  await screen.findByText('Failed to load positions')
  expect(within(screen.root!).queryByText('Close all')).toBeNull()
})

// The same position is called BTC until the contracts arrive and BTCUSD afterwards. The action's
// title uses `symbol`, which stays BTC, so closing 3 of the 7 contracts a second time is
// recognised as a repeat.
test('positions show before the contracts are read, and a closing whose answer was lost is recognised afterwards', async () => {
  exchange.tell('fault', { path: '/tx/coin/symbol-thumb-v2', held: true })
  await openPanel()
  await press('Close BTC')
  await fill('Close amount', '3')
  exchange.tell('fault', { path: '/tx/futures-close/partial', lose: 'answer' })
  await press('Close Position BTC')
  await press('Close')
  await screen.findByText(/This may have gone through/)
  await press('OK')
  exchange.tell('let-go')
  // Reading is repeated until the contracts are in and the button has taken its new name.
  await waitFor(async () => {
    await act(() => queryClient.refetchQueries())
    expect(screen.getByRole('button', { name: 'Close Position BTCUSD' })).toBeEnabled()
  })
  await press('Close')
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Close Position BTCUSD' })).toBeNull())
  await press('Close BTCUSD')
  await fill('Close amount', '3')
  await press('Close Position BTCUSD')
  await press('Close')
  await screen.findByText('Close Position 3 Cont BTC')
  await screen.findByText(/This may have gone through/)
  // Still one request: the second attempt is waiting for the user's answer.
  expect(sentTo('/tx/futures-close/partial')).toHaveLength(1)
})

test('guests are invited to log in', async () => {
  await openScreen(<PositionsPanel />, { signedIn: false })
  await screen.findByText('Log in to open positions, manage orders and track your PnL.')
})
