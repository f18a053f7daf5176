/*
 * Puts four P2P orders of the demo account into the exchange's shared records and lists anybody's
 * own orders from there. Since the route reads the shared list on each request, orders added to it
 * elsewhere appear too. Each answer is filtered by person, sorted with the newest first, cut to a
 * page and shaped by row.
 */
import type { Exchange } from '../../exchange.ts'
import { recordsOf, type P2pOrder } from '../../records.ts'

const HOUR = 3_600_000

/** The list of one's P2P orders, with a few of the demo account until there is a market to place more. */
export default function p2pOrders(exchange: Exchange): void {
  const { p2p } = recordsOf(exchange)
  // Adds an order to the shared list; the given fields come last and replace the defaults, such as
  // status 8.
  const order = (id: number, hoursAgo: number, fields: Partial<P2pOrder>) =>
    p2p.push({
      person: exchange.demo,
      id,
      number: `P2P-${20_000 + id}`,
      isBuyer: true,
      coin: 'USDT',
      fiat: 'EUR',
      amount: '250',
      price: '0.92',
      merchant: 'Harbour Desk',
      status: 8,
      at: exchange.now() - hoursAgo * HOUR,
      ...fields,
    })
  order(304, 1, { amount: '120.5', status: 0 })
  order(303, 27, { status: 7, merchant: 'Kite & Sons' })
  order(302, 44, { isBuyer: false, amount: '80' })
  order(301, 130, { coin: 'BTC', amount: '0.004', price: '59120' })

  exchange.post(
    '/uc/p2p/order-list',
    { session: 'needed', form: ['pageNo', 'pageSize', 'orderStatus?'] },
    ({ person, form }) => {
      // filter makes a new array, so the sort leaves the shared list in its own order. With
      // 'running' a status below 2 is needed, and of the four orders above just 304 has one.
      const mine = p2p
        .filter((one) => one.person === person)
        .filter(({ status }) => form.orderStatus !== 'running' || status < 2)
        .sort((one, other) => other.at - one.at)
      const size = Number(form.pageSize)
      // The first page starts at 0. The total counts the rows left after filtering, not those on
      // the page.
      const start = (Number(form.pageNo) - 1) * size
      return { records: mine.slice(start, start + size).map(row), total: mine.length }
    },
  )
}

/**
 * cny is the value in the order's own fiat, whatever that is: 120.5 at 0.92 gives '110.86' for an
 * order in EUR.
 */
const row = ({ id, number, isBuyer, coin, fiat, amount, price, merchant, status, at }: P2pOrder) => ({
  id,
  orderNo: number,
  isBuyer,
  currencyName: coin,
  legalCurrency: fiat,
  amount,
  price,
  cny: (Number(amount) * Number(price)).toFixed(2),
  merchantName: merchant,
  status,
  createDate: new Date(at).toISOString(),
})
