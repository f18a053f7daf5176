/*
 * Plays through the order list and the chart against a simulated exchange. Each test places orders
 * there directly, opens the section, and then makes the exchange delay, refuse or lose an answer
 * to see what the user is told. Reloads are forced by invalidating the query, so no test has to
 * wait for the regular refetch.
 */
import { act, fireEvent, screen } from '@testing-library/react-native'
import Big from 'big.js'
import * as webViews from 'react-native-webview'
import { queryClient } from '#/core/api/queryClient'
import { exchange, findToast, openScreen, takeTime } from '#/core/testing/openScreen'
import { allAnswered } from '#/exchange/testing'
import { PairChart } from './PairChart'
import { SpotOrdersSection } from './SpotOrdersSection'

/**
 * The cast reaches a list that the library's own types do not have: the scripts that were run
 * inside the web view, oldest first.
 */
const { ranInside } = webViews as unknown as { ranInside: string[] }
/** What the chart was last told to draw. */
const linesDrawn = () => ranInside.findLast((script) => script.startsWith('window["__setLines"]'))

const placeOrder = (pair = 'BTC/USDT') =>
  exchange.spot.place({
    person: exchange.demo,
    pair,
    side: 'buy',
    type: 'limit',
    timeInForce: 'GTC',
    amount: new Big('0.05'),
    price: new Big(pair === 'BTC/USDT' ? 50_000 : 500),
  })
const show = () => openScreen(<SpotOrdersSection symbol="BTC/USDT" />)
/**
 * Works for a single BTC/USDT row: `findByText` fails on several matches, and the question is
 * expected to name that order's price.
 */
async function cancel() {
  await fireEvent.press(await screen.findByText('Cancel'))
  await screen.findByText('Cancel this Buy order at 50,000.00?')
  await takeTime()
  await fireEvent.press(screen.getByRole('button', { name: 'Cancel order' }))
}

test('an open order stands in the list and on the chart until it is cancelled', async () => {
  placeOrder()
  const page = (pair: string) => (
    <>
      <PairChart symbol={pair} />
      <SpotOrdersSection symbol="BTC/USDT" />
    </>
  )
  const { show: turn } = await openScreen(page('BTC/USDT'))
  await screen.findByText('50,000.00')
  const chart = await screen.findByLabelText('BTC/USDT price chart')
  // The chart's page reports that it is ready, and the lines are looked for after that.
  await fireEvent(chart, 'message', { nativeEvent: { data: 'ready' } })
  // The pattern also fixes the order of the keys: price, left badge, right badge.
  expect(linesDrawn()).toMatch(/"price":50000.*"leftBadge":"BUY".*"rightBadge":"0.05"/)
  // The BTC order is still open, but must not be drawn on another pair's chart.
  await turn(page('ETH/USDT'))
  expect(linesDrawn()).toContain('([])')
  await turn(page('BTC/USDT'))

  // The exchange accepts the cancel but carries it out later, so the row stays and says so until
  // the tick.
  exchange.tell('spot-cancel-later')
  await cancel()
  await findToast('Cancel requested')
  expect(await screen.findByText('Cancelling...')).toBeTruthy()
  exchange.tick()
  await act(() => queryClient.invalidateQueries({ queryKey: ['spot', 'open-orders'] }))
  await screen.findByText('No open orders')
  expect(linesDrawn()).toContain('([])')

  // Money that an order of another pair holds is not gone.
  placeOrder('ETH/USDT')
  await act(() => queryClient.invalidateQueries({ queryKey: ['spot', 'open-orders'] }))
  await screen.findByText('View all orders →')
  expect(screen.getByText('No open orders')).toBeTruthy()
  // By now this pair may have orders, too.
  await allAnswered()
  // The loaded data holds just an ETH order, so this pair has no rows to keep. A failed reload
  // must then offer a retry.
  exchange.tell('fault', { path: '/tx/spot/open-orders', code: 500, message: 'Busy' })
  await act(() => queryClient.invalidateQueries({ queryKey: ['spot', 'open-orders'] }))
  await screen.findByText('Retry')
  expect(screen.queryByText('No open orders')).toBeNull()
})

test('a refused cancel says why, and one without an answer that it may be done', async () => {
  placeOrder()
  await show()
  exchange.tell('fault', { path: '/tx/spot/cancel', code: 500, message: 'Try later' })
  await cancel()
  await findToast('Try later')

  // This time the cancel is carried out and its answer is lost: the row disappears, yet the toast
  // can't promise success.
  exchange.tell('fault', { path: '/tx/spot/cancel', lose: 'answer' })
  await cancel()
  await screen.findByText('No open orders')
  await findToast(/may have gone through/)
})

test('a list that cannot be loaded is not an empty one', async () => {
  placeOrder()
  exchange.tell('fault', { path: '/tx/spot/open-orders', code: 500, message: 'Busy' })
  await show()
  await screen.findByText('Could not load. Please try again.')
  await fireEvent.press(screen.getByText('Retry'))
  await screen.findByText('50,000.00')
  // Rows that are there stay when a later load is refused.
  exchange.tell('fault', { path: '/tx/spot/open-orders', code: 500, message: 'Busy' })
  await act(() => queryClient.invalidateQueries({ queryKey: ['spot', 'open-orders'] }))
  expect(screen.getByText('50,000.00')).toBeTruthy()

  // This test cancels nothing, so the row comes from the history that the exchange starts with.
  await fireEvent.press(screen.getByText('History'))
  await screen.findByText('Partially Filled & Cancelled')
})
