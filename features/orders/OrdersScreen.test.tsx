/*
 * Opens the orders screen against a test exchange and checks what a user would read there. An
 * answer set with `exchange.tell` serves one request to its path; later requests get the next one
 * told, or the exchange's usual answer.
 */
import { screen, waitFor } from '@testing-library/react-native'
import { exchange, openScreen, press } from '#/core/testing/openScreen'
import { OrdersScreen } from './OrdersScreen'

const open = (query = '') => openScreen({ orders: OrdersScreen }, { at: `/orders${query}` })

test('what was liquidated is found, however far down it stands', async () => {
  const order = (id: number, isLiquidated = 0) => ({
    id,
    symbol: 'BTC',
    status: 4,
    originalVolume: id,
    isLiquidated,
  })
  // Three full pages of 20, with ids from 100 to 159. The first liquidated order replaces id 147,
  // as the 48th of the list, and the second stands alone on a fourth page. The first two pages
  // show nothing under the filter, so the list has to read on by itself.
  const pages = [0, 1, 2].map((page) => Array.from({ length: 20 }, (_, at) => order(100 + page * 20 + at)))
  pages[2]![7] = order(7, 1)
  pages.push([order(8, 1)])
  pages.forEach((data) => exchange.tell('fault', { path: '/tx/futures/history', code: 0, data }))
  await open('?tab=futures&scope=history&liquidated=1')
  await waitFor(() => expect(screen.getAllByText('Liquidated')).toHaveLength(2))
  expect(screen.getAllByText('View close history ▾')).toHaveLength(2)
})

test('a list that cannot be loaded is not an empty one', async () => {
  exchange.tell('fault', { path: '/uc/margin/trade/open-orders', code: 500, message: 'Busy' })
  await open('?tab=margin')
  await screen.findByText('Could not load. Please try again.')
  expect(screen.queryByText('No open margin orders')).toBeNull()
  // The failure is used up by now, so this request brings the orders.
  await press('Retry')
  await screen.findByText('OCO #17')
})

test('a refused cancellation says why, and the order can be cancelled again', async () => {
  await open('?tab=margin')
  exchange.tell('fault', { path: '/uc/margin/trade/cancel', code: 500, message: 'Try later' })
  const cancel = async () => {
    await press('Cancel ETH/USDT')
    await screen.findByText(/^Cancel this ETH\/USDT BUY order\? Price: 2,933.00 Amount: 0.05$/)
    await press('Cancel order')
  }
  // The first round meets the refusal, the second goes through.
  await cancel()
  await screen.findByText('Try later')
  await press('OK')
  await cancel()
  await waitFor(() => expect(screen.queryByText('ETH/USDT')).toBeNull())
  // Only the cancelled order has left the list.
  expect(screen.getByText('BTC/USDT')).toBeTruthy()
  await press('History', 'tab')
  await screen.findByText('ETH/USDT')
})

test('the history of options reads on past pages that hold only stocks', async () => {
  await open('?tab=options&scope=history')
  await screen.findAllByText('BTC')
  expect(screen.queryByText('AAPL')).toBeNull()
  // Three requests show that the list went on asking, although stocks are dropped from what it
  // shows.
  expect(exchange.requests.filter(({ url }) => url.startsWith('/tx/v2/options'))).toHaveLength(3)
})
