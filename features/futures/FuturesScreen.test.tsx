/*
 * Runs the futures screen against a simulated exchange and checks both what the user sees and
 * which orders were sent. A test typically opens the tab, tells the exchange how to behave on a
 * path (fail, lose its answer or hold it back), presses through the form and then looks at the
 * screen. Answers held back stay out until 'let-go', which opens a gap for doing things while a
 * request is under way.
 */
import { act, screen, waitFor } from '@testing-library/react-native'
import Big from 'big.js'
import { queryClient } from '#/core/api/queryClient'
import { exchange, fill, findToast, openScreen, press, pressHastily, sentTo } from '#/core/testing/openScreen'
import { latestMark } from '#/market-data/futures/useFuturesStream'
import { changeDraft, choosePair } from './form/draft'
import { positionsQuery } from './futuresQueries'
import { FuturesScreen } from './FuturesScreen'

jest.mock('#/core/platform/viewPicture', () => ({ pictureOf: async () => 'file:///card.png' }))
/**
 * Jest lifts the mock below above this line and lets its factory name outside variables only if
 * they begin with `mock`. The arrow around the call puts off reading it until something is shared,
 * when it has its value.
 */
const mockShare = jest.fn()
jest.mock('expo-sharing', () => ({ isAvailableAsync: async () => true, shareAsync: () => mockShare() }))

/**
 * Closing orders go to the same path, marked `reduceOnly`, so they are counted here too.
 */
const orders = () => sentTo('/tx/futures-order/open')
const openTab = async (at = '/futures') => {
  await openScreen({ futures: FuturesScreen }, { at })
  await screen.findByText(/^Max Long$/)
  // The highest leverage appears once the contracts have been read.
  await screen.findByText(at === '/futures' ? '125X' : '100X')
}

// Has to stay first in this file: the app's price socket stays connected to the first test's exchange.
test('all the money there is opens one position, also when the answer is lost and the price moves on', async () => {
  // The exchange begins with a position of its own, which would spoil the count of one ticket
  // below.
  exchange.tell('futures-clear')
  await openTab()
  await press('100%')
  exchange.tell('fault', { path: '/tx/futures-order/open', lose: 'answer' })
  // The wallet fails as well, so the screen can't learn from a smaller balance that the money has
  // been spent.
  exchange.tell('fault', { path: '/tx/futures/wallet/usdt', code: 500, times: 100 })
  await press('Open Long')
  await screen.findByText(/This may have gone through/)
  expect(exchange.futures.tickets).toHaveLength(1)
  const before = latestMark('BTC/USDT')
  exchange.tell('move-price', { coin: 'BTC', percent: 1 })
  // Each try makes the exchange tick again. From a mark of 60,000 the bar is 60,300, while the
  // full move of 1 percent leads to 60,600, so the mark needn't match the price exactly.
  await waitFor(() => {
    exchange.tick()
    expect(latestMark('BTC/USDT')).toBeGreaterThan(before * 1.005)
    expect(screen.getByRole('button', { name: 'Open Long' })).toBeEnabled()
  })
  // The second press has to bring up a question: the count of sent orders stays at one.
  await press('Open Long')
  await screen.findByText('Continue')
  expect(orders()).toHaveLength(1)
})

test('an order answered late leaves the next pair alone, and says which one it was', async () => {
  await openTab()
  await fill('Amount', '0.01')
  exchange.tell('fault', { path: '/tx/futures-order/open', held: true })
  await press('Open Long')
  // Pressed again while the first answer is held back; the single order counted at the end shows
  // that this sent nothing.
  await pressHastily('Open Long')
  // The pair changes before the answer arrives. The late success must neither empty the 0.5 typed
  // for ETH nor be reported under that pair, so the toast has to name BTC.
  await act(() => choosePair('ETH/USDT'))
  await fill('Amount', '0.5')
  exchange.tell('let-go')
  await findToast('Long 0.01 BTC: Position opened')
  expect(screen.getByLabelText('Amount')).toHaveProp('value', '0.5')
  expect(orders()).toHaveLength(1)
})

test('a stop that is typed while its order is sent stays, as the position has none', async () => {
  await openTab()
  await fill('Amount', '0.01')
  await press('TP/SL', 'checkbox')
  await fill('Take Profit', '90000')
  exchange.tell('fault', { path: '/tx/futures-order/open', held: true })
  await press('Open Long')
  // Typed after the order has left without it. Success empties the fields that were sent, amount
  // and take profit, and must leave this one.
  await fill('Stop Loss', '50000')
  exchange.tell('let-go')
  await waitFor(() => expect(screen.getByLabelText('Amount')).toHaveProp('value', ''))
  expect(screen.getByLabelText('Take Profit')).toHaveProp('value', '')
  expect(screen.getByLabelText('Stop Loss')).toHaveProp('value', '50000')
})

test('an order whose answer is lost stays in the form, and is not sent again', async () => {
  await openTab('/futures?coinM=1')
  // A space inside the number makes it invalid: it must not be read as 30 or as 3, so nothing is
  // sent.
  await fill('Contracts', '3 0')
  await press('Open Short')
  expect(orders()).toEqual([])
  await fill('Contracts', '30')
  exchange.tell('fault', { path: '/tx/futures-order/open', lose: 'answer' })
  await press('Open Short')
  await screen.findByText(/This may have gone through/)
  expect(screen.getByLabelText('Contracts')).toHaveProp('value', '30')
  expect(orders()).toMatchObject([{ volume: '30' }])
})

test('once the amount is corrected, the reason of the refusal no longer covers its figures', async () => {
  await openTab()
  await press('Open Long')
  await screen.findByText('Enter a valid amount')
  await fill('Amount', '0.01')
  expect(screen.queryByText('Enter a valid amount')).toBeNull()
})

test('a stop for all the money opens its position when the trigger comes', async () => {
  exchange.tell('futures-clear')
  await openTab()
  await act(() => changeDraft({ orderType: 'stop-market', trigger: '70000' }))
  await press('100%')
  await press('Open Long')
  await press('Open Orders (1)', 'tab')
  // The card says how the order will fill, and the question which one it is.
  await screen.findByText('Market')
  await press('Cancel BTC/USDT')
  await screen.findByText(/Price: 70,000\.00/)
  await press('Keep')
  // The price lands on the trigger itself, so reaching it is enough, and the ticket appears
  // without another press in the app.
  exchange.tell('move-price', { coin: 'BTC', price: 70_000 })
  exchange.futures.step()
  expect(exchange.futures.tickets).toHaveLength(1)
})

test('in close mode the slider counts in what is open on the side that is closed, and never in money', async () => {
  const { tickets } = exchange.futures
  // The copy has an id of its own and 1 BTC on the short side, against the long of 0.25, so the
  // larger side and the one being closed give different figures for the same share.
  tickets.push({ ...tickets[0]!, id: 90_000, direction: 1, volume: new Big(1) })
  await openTab()
  await screen.findByText('Positions (2)')
  // Set while opening, where the slider counts in money; switching to close mode has to drop it,
  // which the empty amount shows.
  await press('100%')
  await press('Close', 'tab')
  expect(screen.getByLabelText('Amount')).toHaveProp('value', '')
  await press('25%')
  // Of the larger side, until a button is pressed.
  expect(screen.getByLabelText('Amount')).toHaveProp('value', '0.25')
  // Holds back the positions read after the close, so that what is left stays unknown and the
  // button busy until 'let-go'.
  exchange.tell('fault', { path: '/tx/futures-close/positions-netted', held: true, times: 9 })
  await press('Close Long')
  await screen.findByText('Reduced 1 position(s)')
  // 25% of the long 0.25 BTC.
  expect(orders()).toMatchObject([{ direction: '1', volume: '0.0625', reduceOnly: 'true' }])
  // The next share has to be one of what is left.
  expect(screen.getByRole('button', { name: 'Close Long' })).toBeBusy()
  exchange.tell('let-go')
  await waitFor(() => expect(screen.getByRole('button', { name: 'Close Long' })).toBeEnabled())
})

test('a past that fifty newer orders of other pairs hide is not told as none', async () => {
  // All fifty are of another pair, so hiding other pairs empties the list although older orders of
  // this pair may exist. With code 0 and data, the 'fault' is a successful answer with contents
  // chosen here.
  const data = Array.from({ length: 50 }, (_, id) => ({ id, symbol: 'ETH' }))
  exchange.tell('fault', { path: '/tx/futures/history', code: 0, data })
  await openTab()
  await press('History', 'tab')
  await press('Hide other pairs', 'checkbox')
  await screen.findByText('View all orders →')
  expect(screen.queryByText('No matching records')).toBeNull()
})

test('a failed list of positions is not an empty one, and what was read once stays', async () => {
  // Each path fails just once, so the press on 'Retry' gets a proper answer.
  for (const path of ['/tx/futures-close/positions-netted', '/tx/futures/position-list'])
    exchange.tell('fault', { path, code: 500, message: 'Busy' })
  await openTab()
  await screen.findByText('Failed to load positions')
  expect(screen.queryByText('No open positions')).toBeNull()
  await press('Retry')
  await screen.findByText('Positions (1)')
  exchange.tell('fault', { path: '/tx/futures-close/positions-netted', code: 500, times: 100 })
  // `refetchQueries` resolves even if the fetch fails, so the check below runs after the failure
  // and finds the earlier list still shown.
  await act(() => queryClient.refetchQueries(positionsQuery))
  expect(screen.getByText('Positions (1)')).toBeOnTheScreen()
})

test('a picture that cannot be saved says why, if the phone does', async () => {
  await openTab()
  await press('Share PnL')
  const reason = 'Another share request is being processed now.'
  const rejection = `Call to function 'ExpoSharing.shareAsync' has been rejected.\n→ Caused by: ${reason}`
  // Each key is the error's message and each value what the user should read: of the wrapped
  // message only the part after 'Caused by:', and for an empty one the general text.
  for (const [message, told] of Object.entries({ [rejection]: reason, '': 'Failed to save' })) {
    mockShare.mockRejectedValueOnce(new Error(message))
    await press('Download')
    await screen.findByText(told)
    // Dismisses the message, so that the next round starts from the share view again.
    await press('OK')
  }
})
