/*
 * Holds a few margin orders of the demo account in memory and lets it cancel the open ones.
 * Cancelling moves an order from open to past, and the two list routes show the change on their
 * next call. Everybody else sees empty lists and has nothing to cancel.
 */
import { refuse, type Exchange } from '../../exchange.ts'

const HOUR = 3_600_000

/** A few margin orders of the demo account, until margin trading places real ones. */
export default function marginOrders(exchange: Exchange): void {
  const { demo, prices } = exchange
  // The given fields come last and so replace the defaults. Prices and times are fixed when the
  // order is made: with BTC at 60,000 the default limit is '58200', and it doesn't follow the
  // market later.
  const order = (id: number, hoursAgo: number, fields: object) => ({
    id,
    pairSymbol: 'BTCUSDT',
    side: 'buy',
    orderType: 'limit',
    price: String(Math.round(prices.of('BTC') * 0.97)),
    amount: '0.02',
    filledAmount: 0,
    walletType: 'CROSS',
    createdAt: new Date(exchange.now() - hoursAgo * HOUR).toISOString(),
    ...fields,
  })
  // Cancelling puts a new array in this variable, so routes must read it on each request and not
  // keep a copy.
  let open = [
    order(61_004, 2, { status: 'new', ocoGroupId: 17 }),
    order(61_005, 1, {
      pairSymbol: 'ETH-USDT',
      side: 'SELL',
      price: prices.of('ETH') * 1.05,
      amount: 0.5,
      filledAmount: '0.2',
      status: 'partially_filled',
      walletType: 'isolated',
    }),
  ]
  const past = [
    order(61_002, 50, { status: 'FILLED', filledAmount: '0.02' }),
    order(61_001, 71, { side: 'sell', orderType: 'market', price: null, status: 'rejected' }),
  ]

  exchange.get('/uc/margin/trade/open-orders', { session: 'needed' }, ({ person }) =>
    person === demo ? open : [],
  )
  exchange.get(
    '/uc/margin/trade/orders',
    { session: 'needed', query: ['pageNo', 'pageSize'] },
    ({ person, query }) => ({ records: person === demo && query.pageNo === '1' ? past : [] }),
  )
  exchange.post('/uc/margin/trade/cancel', { session: 'needed', form: ['orderId'] }, ({ person, form }) => {
    // The check of the person is part of the search, so others get the same refusal as for an
    // unknown id. So does a second cancel of the same order.
    const found = open.find(({ id }) => person === demo && String(id) === form.orderId)
    if (!found) throw refuse(500, 'This order is no longer open')
    open = open.filter((one) => one !== found)
    // The order object itself moves over with its new status, to the front of past, ahead of older
    // entries.
    past.unshift(Object.assign(found, { status: 'canceled' }))
  })
}
