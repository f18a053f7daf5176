/*
 * Lists dual investment products, takes subscriptions and shows people their own. Strikes are
 * worked out once, from the prices at start-up, and the subscription windows count from that same
 * moment. A subscription passes its checks, freezes the amount in the spot wallet and gets a
 * ledger entry; only then do the product's `sold` and the list of subscriptions change.
 */
import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { freeze, writeDown, type Person } from '../../people.ts'
import { utcTime } from '../../times.ts'

const [MINUTE, HOUR, DAY] = [60_000, 3_600_000, 86_400_000]

interface Product {
  id: number
  coin: string
  /**
   * Decides which coin is paid in: the product's own when true, USDT when false. `min`, `cap` and
   * `sold` are in that coin.
   */
  sellsHigh: boolean
  /** Above or below today's price: 0.05 is 5 %. */
  distance: number
  /**
   * A fraction for a whole year: 0.186 is 18.6 %.
   */
  apy: number
  days: number
  min: string
  cap: number
  sold: number
  /**
   * Any value here closes the product to subscriptions; without one it is listed as `ACTIVE` and
   * its window decides.
   */
  status?: string
  /** Milliseconds from the exchange's opening. */
  opensAfter?: number
  closesAfter?: number
}

const offered: Product[] = [
  {
    id: 31,
    coin: 'BTC',
    sellsHigh: true,
    distance: 0.05,
    apy: 0.186,
    days: 7,
    min: '0.001',
    cap: 40,
    sold: 21.4,
  },
  {
    id: 32,
    coin: 'BTC',
    sellsHigh: false,
    distance: -0.04,
    apy: 0.224,
    days: 7,
    min: '100',
    cap: 2e6,
    sold: 1.31e6,
  },
  {
    id: 33,
    coin: 'BTC',
    sellsHigh: false,
    distance: -0.02,
    apy: 0.412,
    days: 3,
    min: '50',
    cap: 5e5,
    sold: 1.2e5,
    opensAfter: 40_000,
  },
  {
    id: 34,
    coin: 'ETH',
    sellsHigh: true,
    distance: 0.06,
    apy: 0.257,
    days: 14,
    min: '0.05',
    cap: 900,
    sold: 112,
  },
  {
    id: 35,
    coin: 'ETH',
    sellsHigh: false,
    distance: -0.05,
    apy: 0.298,
    days: 14,
    min: '100',
    cap: 1e6,
    sold: 1e6,
  },
  {
    id: 36,
    coin: 'SOL',
    sellsHigh: true,
    distance: 0.03,
    apy: 1.08,
    days: 1,
    min: '1',
    cap: 8000,
    sold: 450,
    closesAfter: 25 * MINUTE,
  },
  {
    id: 37,
    coin: 'BNB',
    sellsHigh: true,
    distance: 0.1,
    apy: 0.092,
    days: 30,
    min: '0.1',
    cap: 3000,
    sold: 0,
    status: 'pending',
    opensAfter: 2 * DAY,
    closesAfter: 5 * DAY,
  },
  {
    id: 30,
    coin: 'BTC',
    sellsHigh: true,
    distance: 0.02,
    apy: 0.31,
    days: 7,
    min: '0.001',
    cap: 10,
    sold: 10,
    status: 'SETTLED',
    opensAfter: -12 * DAY,
    closesAfter: -9 * DAY,
  },
]

interface Subscription {
  id: number
  person: Person
  product: Product
  amount: Big
  reqId: string
  status: string
  payout?: { coin: string; amount: string }
}

/** Dual investment: an amount that comes back in one of two coins. It stays frozen in the spot wallet until then. */
export default function dual(exchange: Exchange): void {
  const { prices, demo } = exchange
  const openedAt = exchange.now()
  // Copies, because subscribing raises `sold`: the shared `offered` must stay as it is for another
  // exchange in the same process.
  const products = offered.map((product) => ({ ...product }))
  // Strikes keep three significant digits: a price of 61,234 with a distance of 0.05 gives
  // 64,295.7, so 64,300. `Number` undoes the exponent form that `toPrecision` uses for large
  // values.
  const strikes = new Map(
    products.map(({ id, coin, distance }) => [id, Number((prices.of(coin) * (1 + distance)).toPrecision(3))]),
  )
  const subscriptions: Subscription[] = [
    {
      id: 9001,
      person: demo,
      product: products.find(({ id }) => id === 30)!,
      amount: new Big('0.02'),
      reqId: 'dual-before',
      status: 'SETTLED',
      payout: { coin: 'USDT', amount: (strikes.get(30)! * 0.02).toFixed(2) },
    },
  ]

  // The coin that is paid in comes first, the other possible payout coin second.
  const coinsOf = ({ coin, sellsHigh }: Product) => (sellsHigh ? [coin, 'USDT'] : ['USDT', coin])
  // A product that names no times opened an hour before the exchange and closes two days and five
  // hours after it.
  const windowOf = ({ opensAfter = -HOUR, closesAfter = 2 * DAY + 5 * HOUR }: Product) => ({
    start: openedAt + opensAfter,
    end: openedAt + closesAfter,
  })

  exchange.post('/uc/dual/list', { session: 'needed' }, () =>
    products.map((product) => {
      const { id, coin, sellsHigh, apy, days, min, cap, sold, status = 'ACTIVE' } = product
      const [investCoin, altCoin] = coinsOf(product)
      const { start, end } = windowOf(product)
      // The form of several fields hangs on the id. Product 31 is odd: `apy` is text, the window
      // is in milliseconds and `settleTime` is text; product 32 has each the other way round.
      return {
        id,
        name: `${coin} ${sellsHigh ? 'Sell High' : 'Buy Low'} ${days}D`,
        investCoin,
        altCoin,
        direction: sellsHigh ? 'SELL_HIGH' : 'buy_low',
        status,
        strike: String(strikes.get(id)),
        apy: id % 2 ? String(apy) : apy,
        tenorDays: String(days),
        soldCap: cap,
        soldCurrent: String(sold),
        minAmount: min,
        maxAmountPerUser: id % 3 ? null : sellsHigh ? '25' : '100000',
        subscribeStart: id % 2 ? start : utcTime(start),
        subscribeEnd: id % 2 ? end : utcTime(end),
        settleTime: id % 2 ? utcTime(end + days * DAY) : end + days * DAY,
        currentPrice: String(prices.of(coin)),
      }
    }),
  )

  // Cuts off the newest entries before reversing them, so the latest comes first. The yield is
  // simple interest: 0.02 at 0.31 for 7 days is 0.00011890.
  exchange.post('/uc/dual/my-orders', { session: 'needed', form: ['pageSize'] }, ({ person, form }) =>
    subscriptions
      .filter((one) => one.person === person)
      .slice(-Number(form.pageSize))
      .reverse()
      .map(({ id, product, amount, status, payout }) => ({
        id,
        productId: product.id,
        investCoin: coinsOf(product)[0],
        amount: amount.toFixed(8),
        yieldAmount: amount.times(product.apy).times(product.days).div(365).toFixed(8),
        status,
        payoutCoin: payout?.coin ?? '',
        payoutAmount: payout?.amount ?? null,
      })),
  )

  exchange.post(
    '/uc/dual/subscribe',
    { session: 'needed', form: ['productId', 'amount', 'reqId'] },
    ({ person, form: { productId, amount: text = '', reqId = '' } }) => {
      // A repeated request id is answered with success, and nothing else happens.
      if (subscriptions.some((one) => one.person === person && one.reqId === reqId)) return
      // Stands after the check for repeats, as do the window and quota checks: a retry of an
      // accepted request still succeeds when the product has closed or sold out since.
      if (!/^dual-.{10,}/.test(reqId)) throw refuse(400, `reqId "${reqId}" is too short to be unique`)
      const product = products.find(({ id }) => String(id) === productId)
      if (!product) throw refuse(404, 'This product is no longer offered')
      // The pattern has to come first, since `new Big` throws on text that is no number. It also
      // turns down signs and exponents such as `1e3`.
      if (!/^\d+(\.\d+)?$/.test(text) || new Big(text).lt(product.min))
        throw refuse(400, `amount "${text}" is not accepted`)
      const { start, end } = windowOf(product)
      // The start belongs to the window, the end does not.
      if (product.status || exchange.now() < start || exchange.now() >= end)
        throw refuse(500, 'Subscriptions are closed')
      const amount = new Big(text)
      // Product 31 has 21.4 of 40 sold: 18.6 more is accepted, 18.7 is not.
      if (amount.plus(product.sold).gt(product.cap)) throw refuse(500, 'Not enough quota is left')

      const [coin = ''] = coinsOf(product)
      // The last check, and the first step that changes anything: a refusal up to here leaves
      // wallet, ledger and quota untouched.
      if (!freeze(person, 'spot', coin, amount)) throw refuse(500, 'Insufficient balance')
      // The list begins with 9001 and only grows, so its length gives the next free number: 9002
      // for the first new subscription.
      const id = 9001 + subscriptions.length
      writeDown(person, 'spot', coin, amount.times(-1), { kind: 'DUAL_SUBSCRIBE', number: `D${id}` })
      product.sold += amount.toNumber()
      subscriptions.push({ id, person, product, amount, reqId, status: 'SUBSCRIBED' })
    },
  )
}
