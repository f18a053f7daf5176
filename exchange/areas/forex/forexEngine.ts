/*
 * Keeps leveraged dollar positions in memory and decides when they open and close. A wish becomes
 * a position at once or waits as a pending order; the repeated step fills orders, applies levels
 * and closes positions of accounts short of margin. Wallet money moves only on closing: margin is
 * a sum over the lists of positions and orders, so dropping an entry releases it. People are
 * compared by object identity.
 */
import Big from 'big.js'
import type { Exchange } from '../../exchange.ts'
import { balanceOf, move, type Person } from '../../people.ts'
import { refuse } from '../../refusal.ts'
import { openForexMarket } from './forexMarket.ts'

type Side = 'BUY' | 'SELL'
export interface Wish {
  person: Person
  symbol: string
  side: Side
  /** In lots. */
  volume: Big
  leverage: number
  stopLoss?: number | undefined
  takeProfit?: number | undefined
}
export interface ForexPosition extends Wish {
  id: number
  openPrice: number
  /** In dollars, put aside while the position is open. */
  margin: Big
  openedAt: number
}
export interface PendingOrder extends Wish {
  id: number
  type: 'LIMIT' | 'STOP'
  target: number
  /**
   * Worked out at the target price and handed on unchanged to the position when the order fills.
   */
  margin: Big
  at: number
}
export interface ClosedPosition extends ForexPosition {
  closePrice: number
  profit: Big
  commission: Big
  closedAt: number
  reason: 'CLOSED' | 'TAKE_PROFIT' | 'STOP_LOSS' | 'LIQUIDATION'
}

/**
 * The choices for an account's setting. An order is held only to the range from 1 to its
 * instrument's maxLeverage, so 30 can pass there.
 */
export const LEVERAGES = [1, 5, 10, 25, 50, 100, 200, 500]
/** Dollars for a lot, taken when a position closes. */
const COMMISSION = 3
/** Below this margin level, in percent, the largest loss is closed by force. */
const STOP_OUT = 50

const zero = new Big(0)
const sum = (amounts: Big[]) => amounts.reduce((all, one) => all.plus(one), zero)

/** Dollar accounts that hold positions on margin, at prices that no order moves. */
function openForexEngine(exchange: Exchange) {
  const market = openForexMarket(() => exchange.now())
  const leverages = new Map<Person, number>()
  // Closing replaces this list with a filtered copy and never cuts it in place, so step can close
  // positions while running through it. The pending list works the same way.
  let positions: ForexPosition[] = []
  let pending: PendingOrder[] = []
  const closed: ClosedPosition[] = []
  let lastId = 500
  const nextId = () => ++lastId

  const of = <One extends { person: Person }>(all: One[], person: Person) =>
    all.filter((one) => one.person === person)

  // Buyers enter at the ask and leave at the bid, sellers the reverse. A new position therefore
  // starts with the spread as its loss: 0.80 dollars for 0.1 lots of EURUSD at 0.8 pips.
  const priceNow = ({ symbol, side }: Pick<Wish, 'symbol' | 'side'>, opens: boolean): number => {
    const quote = market.quote(symbol)
    if (!quote) throw refuse(500, `${symbol} is not traded`)
    return (side === 'BUY') === opens ? quote.ask : quote.bid
  }
  // 0.1 lots of EURUSD at 1.0862 and 100x: 10,000 units are worth 10,862 dollars and need 108.62.
  // Fractions of a cent round up. The symbol has to be a known one.
  const marginOf = ({ symbol, volume, leverage }: Wish, price: number) =>
    volume
      .times(market.find(symbol)!.contractSize)
      .times(price * market.dollarsPerUnit(symbol))
      .div(leverage)
      .round(2, Big.roundUp)

  // Without a price, the position is valued at what closing it now would bring, before commission.
  // 0.2 lots of GOLD bought at 2340 gain 0.2 x 100 x 5 = 100 dollars at 2345.
  function profitOf(position: ForexPosition, price = priceNow(position, false)): Big {
    const { symbol, side, volume, openPrice } = position
    const gain = side === 'BUY' ? price - openPrice : openPrice - price
    return volume
      .times(market.find(symbol)!.contractSize)
      .times(gain * market.dollarsPerUnit(symbol))
      .round(2)
  }

  function accountOf(person: Person) {
    const { available, frozen } = balanceOf(person, 'forex', 'USDT')
    const used = sum(of(positions, person).map(({ margin }) => margin))
    const reserved = sum(of(pending, person).map(({ margin }) => margin))
    const profit = sum(of(positions, person).map((position) => profitOf(position)))
    const balance = available.plus(frozen)
    const equity = balance.plus(profit)
    // Orders lower the free margin but not the level. A balance of 1000 with 200 used and a loss
    // of 850 has an equity of 150, a level of 75 percent and, floored at zero, nothing free. With
    // no margin in use the level is undefined, as Big throws on division by zero.
    const free = equity.minus(used).minus(reserved).minus(frozen)
    return {
      ...{ balance, equity, used, reserved, profit, frozen },
      free: free.lt(0) ? zero : free,
      level: used.gt(0) ? equity.div(used).times(100) : undefined,
      leverage: leverages.get(person) ?? 100,
      closed: of(closed, person),
    }
  }

  /** Levels that would be passed the moment they are set are a mistake. */
  function checkLevels({ side, stopLoss, takeProfit }: Omit<Wish, 'person'>, price: number): void {
    // The sign lets one comparison serve both sides. For a purchase at 100 a stop of 99 passes and
    // 100 itself is refused; for a sale the stop has to lie above.
    const direction = side === 'BUY' ? 1 : -1
    if (stopLoss !== undefined && (stopLoss - price) * direction >= 0) throw refuse(500, 'Invalid stop loss')
    if (takeProfit !== undefined && (takeProfit - price) * direction <= 0)
      throw refuse(500, 'Invalid take profit')
  }

  function check(wish: Wish, price: number): Big {
    const instrument = market.find(wish.symbol)
    if (!instrument) throw refuse(500, `${wish.symbol} is not traded`)
    // The volume must also be in whole hundredths: 0.015 x 100 leaves 0.5 over and is refused.
    if (wish.volume.lt(0.01) || wish.volume.gt(100) || !wish.volume.times(100).mod(1).eq(0))
      throw refuse(500, 'Volume must be between 0.01 and 100 lots')
    // Written as a negated range so that NaN is refused as well.
    if (!(wish.leverage >= 1 && wish.leverage <= instrument.maxLeverage))
      throw refuse(500, `The highest leverage for ${wish.symbol} is ${instrument.maxLeverage}x`)
    checkLevels(wish, price)
    const margin = marginOf(wish, price)
    if (accountOf(wish.person).free.lt(margin)) throw refuse(500, 'Insufficient free margin')
    return margin
  }

  // Checks nothing itself. The id comes after the spread, so a position made from a pending order
  // gets a new id instead of the order's.
  function open(wish: Wish, price: number, margin: Big, openedAt = exchange.now()): ForexPosition {
    const position = { ...wish, id: nextId(), openPrice: price, margin, openedAt }
    positions.push(position)
    return position
  }

  function close(position: ForexPosition, reason: ClosedPosition['reason'] = 'CLOSED', price?: number): void {
    const closePrice = price ?? priceNow(position, false)
    const { person, id, volume } = position
    const profit = profitOf(position, closePrice)
    const commission = volume.times(COMMISSION).round(2)
    positions = positions.filter((one) => one !== position)
    closed.unshift({ ...position, closePrice, profit, commission, closedAt: exchange.now(), reason })
    // Profit goes first, so that the fee can come out of it, and the balance is read again for
    // each. With 50 available, a loss of 80 takes 50 and the fee then takes nothing, while the
    // closed trade still records the full loss.
    for (const [kind, amount] of [
      ['FOREX_CLOSE', profit],
      ['FOREX_FEE', commission.times(-1)],
    ] as const) {
      const held = balanceOf(person, 'forex', 'USDT').available
      // Nobody owes more than they had.
      move(person, 'forex', 'USDT', amount.plus(held).lt(0) ? held.times(-1) : amount, { kind, number: id })
    }
  }

  // Ids are compared as text, the way they arrive in the path. Somebody else's id is refused just
  // like one that doesn't exist.
  const mine = <One extends { person: Person; id: number }>(all: One[], person: Person, id: string): One => {
    const found = all.find((one) => one.person === person && String(one.id) === id)
    if (!found) throw refuse(500, 'Not found, or closed already')
    return found
  }

  function reach(order: PendingOrder): void {
    const price = priceNow(order, true)
    // A limit waits for a better price, a stop for a worse one.
    const isBelow = (order.side === 'BUY') === (order.type === 'LIMIT')
    // A BUY LIMIT at 1.08 keeps waiting while the ask is 1.0862. Once reached, it opens at the
    // current price and not at the target, and free margin isn't tested again because the order
    // has reserved its share.
    if (isBelow ? price > order.target : price < order.target) return
    pending = pending.filter((one) => one !== order)
    open(order, price, order.margin)
  }

  function watch(position: ForexPosition): void {
    const price = priceNow(position, false)
    const { side, stopLoss, takeProfit } = position
    const direction = side === 'BUY' ? 1 : -1
    // A level only triggers the closing; the price is that of this step, which may have gone past
    // the level.
    if (stopLoss !== undefined && (price - stopLoss) * direction <= 0) close(position, 'STOP_LOSS')
    else if (takeProfit !== undefined && (price - takeProfit) * direction >= 0) close(position, 'TAKE_PROFIT')
  }

  return {
    market,
    accountOf,
    profitOf,
    priceNow,
    positionsOf: (person: Person) => of(positions, person),
    pendingOf: (person: Person) => of(pending, person),
    /** Adds a position from before the exchange was opened. */
    remember: (wish: Wish, price: number, hoursAgo: number) =>
      open(wish, price, marginOf(wish, price), exchange.now() - hoursAgo * 3_600_000),
    rememberClosed: (past: ClosedPosition) => closed.push(past),
    nextId,
    buyOrSell(wish: Wish): ForexPosition {
      if (!market.isOpen()) throw refuse(500, 'Market is closed')
      const price = priceNow(wish, true)
      // The check is evaluated before open is called, so a refused wish leaves nothing behind.
      return open(wish, price, check(wish, price))
    },
    wait(wish: Wish, type: PendingOrder['type'], target: number): PendingOrder {
      // There is no test for opening hours: an order placed on the weekend waits until step works
      // again. Its levels and margin are judged at the target, not at the current price.
      const order = { ...wish, type, target, margin: check(wish, target), id: nextId(), at: exchange.now() }
      pending.push(order)
      return order
    },
    cancel(person: Person, id: string) {
      const order = mine(pending, person, id)
      pending = pending.filter((one) => one !== order)
    },
    close(person: Person, id: string) {
      if (!market.isOpen()) throw refuse(500, 'Market is closed')
      close(mine(positions, person, id))
    },
    modify(person: Person, id: string, levels: Pick<Wish, 'stopLoss' | 'takeProfit'>) {
      const position = mine(positions, person, id)
      // The present levels are blanked out first, so only those being changed are compared with
      // the price.
      checkLevels(
        { ...position, stopLoss: undefined, takeProfit: undefined, ...levels },
        priceNow(position, false),
      )
      Object.assign(position, levels)
    },
    setLeverage(person: Person, leverage: number) {
      if (!LEVERAGES.includes(leverage)) throw refuse(500, `No leverage of ${leverage}`)
      leverages.set(person, leverage)
    },
    step() {
      if (!market.isOpen()) return
      // Orders go first, so a position filled now is already watched in the same step. Forced
      // closing comes last and judges what is left.
      pending.forEach(reach)
      positions.forEach(watch)
      for (const person of new Set(positions.map((position) => position.person))) {
        const { level } = accountOf(person)
        if (level === undefined || level.gte(STOP_OUT)) continue
        // One position per person goes in a step, and the next step judges the account anew. An
        // equity of 90 on 200 of used margin is 45 percent and loses one; exactly 50 loses none.
        // Sorting is done on a filtered copy, so the shared list keeps its order.
        const worst = of(positions, person).sort((one, other) => profitOf(one).cmp(profitOf(other)))[0]!
        close(worst, 'LIQUIDATION')
      }
    },
  }
}

export type ForexEngine = ReturnType<typeof openForexEngine>
/**
 * Callers with the same exchange share one engine and thus its positions. The weak key lets a
 * discarded exchange be collected together with its engine.
 */
const engines = new WeakMap<Exchange, ForexEngine>()

export function forexOf(exchange: Exchange): ForexEngine {
  const engine = engines.get(exchange) ?? openForexEngine(exchange)
  engines.set(exchange, engine)
  return engine
}
