/*
 * Fills the demo account with a margin history: two waiting orders with their funds locked, two
 * finished orders, a repaid loan and a liquidated one. Small helpers append each record to the
 * engine's arrays with defaults, and the callers add what differs. The balances are set before the
 * orders, because the waiting orders lock USDT in those accounts. Times are counted in hours back
 * from the exchange's clock.
 */
import Big from 'big.js'
import type { Person } from '../../people.ts'
import type { Prices } from '../../prices.ts'
import { marginPair } from './marginAccounts.ts'
import type { MarginEngine, MarginOrder } from './marginEngine.ts'

const HOUR = 3_600_000
const zero = new Big(0)

/** What the demo account's margin trading has left from before the exchange was opened. */
export function rememberMargin(exchange: {
  margin: MarginEngine
  demo: Person
  prices: Prices
  now(): number
}): void {
  const { margin, demo, prices } = exchange
  const ago = (hours: number) => exchange.now() - hours * HOUR
  margin.activated.add(demo)
  const cross = margin.accountOf(demo)
  const isolated = margin.accountOf(demo, marginPair('ETHUSDT'))
  // A part of the margin wallet is isolated for one pair.
  margin.holding(isolated, 'USDT').free = new Big(300)
  // The entry price lies 3% below the current price, so a price of 100,000 gives 97,000.
  margin.holding(cross, 'BTC').entry = new Big(prices.of('BTC')).times(0.97).round(2)

  const order = (hours: number, fields: Partial<MarginOrder>) => {
    // Ids follow the array's length, so they stay distinct only while nothing is removed from it.
    const id = 61_001 + margin.orders.length
    const one: MarginOrder = {
      ...{ id, account: cross, pair: marginPair('BTCUSDT'), side: 'buy', type: 'limit', leverage: 1 },
      ...{ amount: new Big('0.002'), filled: zero, frozen: zero, status: 'open', at: ago(hours) },
      price: new Big(Math.round(prices.of('BTC') * 0.95)),
      autoBorrow: false,
      autoRepay: false,
      ...fields,
    }
    margin.orders.push(one)
    return one
  }
  // The explicit undefined overrides the default limit price, since the given fields are spread
  // last.
  order(71, { side: 'sell', type: 'market', price: undefined, status: 'cancelled' })
  order(50, { status: 'filled', filled: new Big('0.002') })
  const waiting = [
    order(2, { group: 17 }),
    order(1, {
      account: isolated,
      pair: marginPair('ETHUSDT'),
      price: new Big(Math.round(prices.of('ETH') * 0.94)),
      amount: new Big('0.05'),
      leverage: 3,
    }),
  ]
  for (const one of waiting) {
    // Both orders are buys, so they lock the quote coin: 0.05 ETH at a price of 2,000 freezes 100
    // USDT.
    one.frozen = one.amount.times(one.price!)
    margin.lock(one.account, 'USDT', one.frozen)
  }

  const past = (coin: string, amount: string, hours: number, status: 'repaid' | 'liquidated') => {
    const id = 41_001 + margin.loans.length
    const [borrowed, interest] = [new Big(amount), new Big(amount).times(0.0002)]
    const loan = {
      id,
      account: cross,
      coin,
      borrowed,
      principal: zero,
      interest: zero,
      status,
      at: ago(hours),
    }
    // A past loan ends 20 hours after it began. The repayment at 100 hours ago and the liquidation
    // at 380 must match the loans begun 120 and 400 hours ago.
    margin.loans.push({ ...loan, endedAt: ago(hours - 20), chargedUntil: exchange.now() })
    return { loan: margin.loans.at(-1)!, principal: borrowed, interest }
  }
  const repaid = past('USDT', '250', 120, 'repaid')
  margin.repayments.push({ ...repaid, full: true, at: ago(100) })
  const { loan, principal } = past('ETH', '0.2', 400, 'liquidated')
  margin.liquidations.push({
    id: 71_001,
    account: cross,
    partial: true,
    sold: { coin: 'USDT', amount: principal.times(prices.of('ETH')).round(2) },
    repaid: { coin: loan.coin, amount: principal },
    fee: new Big('3.12'),
    badDebt: zero,
    ratios: [1.0912, 1.6204],
    at: ago(380),
  })
}
