import Big from 'big.js'
import type { Person } from '../../people.ts'
import { stepDecimals } from '../../prices.ts'

export const BOT_TYPES = ['RECURRING_BUY', 'SPOT_GRID', 'DCA', 'TWAP', 'SIGNAL', 'FUTURES_GRID'] as const
export type BotType = (typeof BOT_TYPES)[number]

export interface Strategy {
  id: number
  type: BotType
  /** BTC/USDT */
  symbol: string
  baseCoin: string
  quoteCoin: string
  /** All values are texts, as they were typed. */
  params: Record<string, string>
}
export interface BotOrder {
  id: number
  side: 'BUY' | 'SELL'
  price: Big
  qty: Big
  filled: Big
  /** In the quote coin, without the fee. */
  cost: Big
  /** On top of what is paid: in the quote coin for a purchase, in the base coin for a sale. */
  fee: Big
  state: string
}
export interface Bot {
  id: number
  person: Person
  strategy: Strategy
  state: string
  /** The spending limit, if one was set. */
  cap?: Big | undefined
  createdAt: number
  startedAt?: number
  stoppedAt?: number
  /** Where the price stood at the start. */
  startPrice: Big
  /** Trades from before the exchange was opened. */
  past: BotOrder[]
  /** Orders at the spot or futures market. */
  orderIds: number[]
  points: { at: number; netPnl: string }[]
  /** When a bot that follows the clock acts again, and how often it has. */
  nextAt: number
  done: number
  /** The latest orders of each grid step; for DCA, those of the first purchase and of each safety order. */
  slots: { buy?: number | undefined; sell?: number | undefined }[]
  secret?: string
}

const zero = new Big(0)

export interface BotFigures {
  fillCount: number
  /** Coins bought and not sold again, and what they cost. */
  held: Big
  cost: Big
  realized: Big
  unrealized: Big
}

/** Adds up what a bot's trades have won. Coins that it sold without having bought them make no profit and no loss. */
export function figuresOf(orders: readonly BotOrder[], price: Big): BotFigures {
  let [held, cost, realized] = [zero, zero, zero]
  const filled = orders.filter((order) => order.filled.gt(0))
  for (const order of filled) {
    if (order.side === 'BUY') {
      held = held.plus(order.filled)
      cost = cost.plus(order.cost).plus(order.fee)
      continue
    }
    const gone = order.filled.plus(order.fee)
    const own = gone.gt(held) ? held : gone
    const spent = held.gt(0) ? cost.times(own).div(held) : zero
    realized = realized.plus(order.cost.times(own).div(gone)).minus(spent)
    held = held.minus(own)
    cost = held.gt(0) ? cost.minus(spent) : zero
  }
  return { fillCount: filled.length, held, cost, realized, unrealized: held.times(price).minus(cost) }
}

export const numberOf = ({ params }: Strategy, name: string): Big => {
  const text = params[name] ?? ''
  return /^\d+(\.\d+)?$/.test(text) ? new Big(text) : zero
}

/** The prices at which a grid trades, lowest first. */
export function levelsOf(strategy: Strategy): Big[] {
  const [lower, upper] = [numberOf(strategy, 'lowerPrice'), numberOf(strategy, 'upperPrice')]
  const count = Math.min(200, Math.floor(numberOf(strategy, 'gridCount').toNumber()))
  if (lower.lte(0) || upper.lte(lower) || count < 2) return []
  const steps = count - 1
  const ratio = Math.pow(upper.div(lower).toNumber(), 1 / steps)
  const decimals = stepDecimals(lower.toNumber())
  return Array.from({ length: count }, (_, at) =>
    (strategy.params.gridSpacingMode === 'GEOMETRIC'
      ? lower.times(Math.pow(ratio, at))
      : lower.plus(upper.minus(lower).times(at).div(steps))
    ).round(decimals),
  )
}
