import Big from 'big.js'
import { freeze, move, type Person } from '../../people.ts'
import type { Market, Prices } from '../../prices.ts'
import { refuse } from '../../refusal.ts'
import { bookOf, sweep, type Book, type Level } from '../markets/book.ts'

export const MAKER_RATE = 0.0008
export const TAKER_RATE = 0.001

export interface NewOrder {
  person: Person
  pair: string
  side: 'buy' | 'sell'
  type: 'market' | 'limit' | 'stop' | 'trailing'
  timeInForce: string
  /** In the base coin; a purchase at market price names the money to spend instead. */
  amount: Big
  /** The coins that such a purchase was meant for. */
  wanted?: Big
  price?: Big
  stopPrice?: Big
  /** In per cent. */
  callbackRate?: Big
}
export interface SpotOrder extends NewOrder {
  id: number
  status: 'open' | 'filled' | 'cancelled' | 'expired'
  filled: Big
  cost: Big
  fee: Big
  frozen: Big
  createdAt: number
  cancelRequestedAt?: number
  /** Where the price stood when the order came, or its best since, for a trailing stop. */
  reference: number
}

export type SpotEngine = ReturnType<typeof openSpotEngine>

/** Spot orders against the book of everybody else. Money is put aside when an order comes, and what is left returns. */
export function openSpotEngine(exchange: { prices: Prices; now(): number }) {
  const orders: SpotOrder[] = []

  const marketOf = (pair: string): Market => {
    const market = exchange.prices.market(pair)
    if (!market) throw refuse(500, `${pair} is not traded`)
    return market
  }
  const coinsOf = ({ pair, side }: NewOrder) => {
    const [base = '', quote = ''] = pair.split('/')
    return side === 'buy' ? { paid: quote, got: base } : { paid: base, got: quote }
  }
  const spendsMoney = ({ side, type }: NewOrder) => side === 'buy' && type !== 'limit'

  function place(wish: NewOrder): SpotOrder {
    const market = marketOf(wish.pair)
    const inPaidCoin =
      wish.side === 'buy' && wish.type === 'limit' ? wish.amount.times(wish.price!) : wish.amount
    const frozen = inPaidCoin.times(1 + TAKER_RATE).round(8, Big.roundUp)
    if (
      wish.timeInForce === 'POST_ONLY' &&
      match(wish, wish.amount, bookOf(market, exchange.now())).filled.gt(0)
    )
      throw refuse(500, 'A post-only order may not trade at once')
    if (!freeze(wish.person, 'spot', coinsOf(wish).paid, frozen)) throw refuse(500, 'Insufficient balance')
    const zero = new Big(0)
    const order: SpotOrder = {
      ...wish,
      id: 880_001 + orders.length,
      status: 'open',
      filled: zero,
      cost: zero,
      fee: zero,
      frozen,
      createdAt: exchange.now(),
      reference: market.price,
    }
    orders.push(order)
    if (order.type === 'market' || order.type === 'limit') trade(order, market, TAKER_RATE)
    return order
  }

  function match(order: NewOrder, rest: Big, book: Book) {
    const levels = order.side === 'buy' ? book.asks : book.bids
    return spendsMoney(order) ? spend(levels, rest) : sweep(levels, rest, order.price)
  }

  function trade(order: SpotOrder, market: Market, feeRate: number): void {
    const rest = order.amount.minus(spendsMoney(order) ? order.cost : order.filled)
    const { filled, cost } = match(order, rest, bookOf(market, exchange.now()))
    if (order.timeInForce === 'FOK' && filled.lt(rest)) return end(order, 'cancelled')
    settle(order, filled, cost, feeRate)
    const isDone = spendsMoney(order) || order.filled.gte(order.amount)
    if (isDone) end(order, 'filled')
    else if (order.timeInForce === 'IOC' || order.type !== 'limit') end(order, 'cancelled')
  }

  /** The fee comes on top, in the coin that is paid. */
  function settle(order: SpotOrder, filled: Big, cost: Big, feeRate: number): void {
    if (filled.lte(0)) return
    const { paid, got } = coinsOf(order)
    const [given, taken] = order.side === 'buy' ? [cost, filled] : [filled, cost]
    const fee = given.times(feeRate).round(8, Big.roundDown)
    const gone = given.plus(fee)
    freeze(order.person, 'spot', paid, gone.times(-1))
    const trade = { kind: order.side === 'buy' ? 'SPOT_BUY' : 'SPOT_SELL', number: order.id }
    move(order.person, 'spot', paid, given.times(-1), trade)
    move(order.person, 'spot', paid, fee.times(-1), { kind: 'SPOT_FEE', number: order.id })
    move(order.person, 'spot', got, taken, trade)
    order.frozen = order.frozen.minus(gone)
    order.filled = order.filled.plus(filled)
    order.cost = order.cost.plus(cost)
    order.fee = order.fee.plus(fee)
  }

  function end(order: SpotOrder, status: SpotOrder['status']): void {
    freeze(order.person, 'spot', coinsOf(order).paid, order.frozen.times(-1))
    order.frozen = new Big(0)
    order.status = status
  }

  /** A stop waits for its price, a trailing stop for the price to turn by its rate. */
  function isTriggered(order: SpotOrder, price: number): boolean {
    if (order.type === 'stop') {
      const stop = order.stopPrice!.toNumber()
      return stop >= order.reference ? price >= stop : price <= stop
    }
    const turn = order.callbackRate!.toNumber() / 100
    const isBuy = order.side === 'buy'
    order.reference = isBuy ? Math.min(order.reference, price) : Math.max(order.reference, price)
    return isBuy ? price >= order.reference * (1 + turn) : price <= order.reference * (1 - turn)
  }

  const open = () => orders.filter(({ status }) => status === 'open')

  return {
    orders,
    place,
    end,
    /** One step of the market for every open order. */
    step() {
      for (const order of open()) {
        const market = marketOf(order.pair)
        if (order.cancelRequestedAt) end(order, 'cancelled')
        else if (order.type === 'limit') trade(order, market, MAKER_RATE)
        else if (isTriggered(order, market.price)) trade(order, market, TAKER_RATE)
      }
    },
    /** Fills this share of what is left of every open limit order, at its own price. */
    fill(share: number) {
      for (const order of open().filter(({ type }) => type === 'limit')) {
        const part = order.amount.minus(order.filled).times(share).round(8, Big.roundDown)
        settle(order, part, part.times(order.price!), MAKER_RATE)
        if (order.filled.gte(order.amount)) end(order, 'filled')
      }
    },
  }
}

/** What a sum of money buys. */
function spend(levels: Level[], money: Big): { filled: Big; cost: Big } {
  let filled = new Big(0)
  let cost = new Big(0)
  for (const [price, size] of levels) {
    const affordable = money.minus(cost).div(price).round(6, Big.roundDown)
    const part = affordable.lt(size) ? affordable : new Big(size)
    if (part.lte(0)) break
    filled = filled.plus(part)
    cost = cost.plus(part.times(price))
  }
  return { filled, cost }
}
