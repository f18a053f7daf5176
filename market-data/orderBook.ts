import { fmtCompact, fmtPrice, marketPriceDp, subscript } from '#/core/format/numbers'

/** One price of an order book and what is offered there. */
export interface DepthLevel {
  price: number
  amount: number
}
/** Best price first on both sides. */
export interface OrderBook {
  bids: DepthLevel[]
  asks: DepthLevel[]
}
export type BookSide = keyof OrderBook

/** A grouping step above the finest may be at most this share of the price. */
export const MAX_STEP_PRICE_RATIO = 0.0008
export const MAX_GROUPING_OPTIONS = 4
/** How many levels on each side count as near the price. */
const NEAR_LEVELS = 10

export const emptyBook: OrderBook = { bids: [], asks: [] }

/** Levels come as pairs or as records; what cannot be read is left out. */
export function parseLevels(list: unknown): DepthLevel[] {
  if (!Array.isArray(list)) return []
  const levels: DepthLevel[] = []
  for (const item of list) {
    if (typeof item !== 'object' || item === null) continue
    const price = parseFloat(Array.isArray(item) ? item[0] : (item.price ?? item.p))
    const amount = parseFloat((Array.isArray(item) ? item[1] : (item.amount ?? item.qty ?? item.q)) ?? 0)
    if (price > 0 && price < Infinity && amount >= 0 && amount < Infinity) levels.push({ price, amount })
  }
  return levels
}

export const sortBook = ({ bids, asks }: OrderBook): OrderBook => ({
  bids: [...bids].sort((one, other) => other.price - one.price),
  asks: [...asks].sort((one, other) => one.price - other.price),
})

/** The steps that prices can be grouped by, finest first. */
export function getDepthPrecisionOptions(price: number, decimals: number): number[] {
  const places = decimals >= 0 && decimals < Infinity ? Math.floor(decimals) : 2
  const base = 10 ** -places
  const steps = [Number(base.toPrecision(12))]
  if (!(price > 0 && price < Infinity)) return steps
  for (let power = 1; power < MAX_GROUPING_OPTIONS; power++) {
    const step = Number((base * 10 ** power).toPrecision(12))
    if (step > price * MAX_STEP_PRICE_RATIO) break
    steps.push(step)
  }
  return steps
}

/** The first rows of one side, prices rounded away from the middle to the step. Index 0 shows the book as it is. */
export function groupLevels(
  levels: DepthLevel[],
  side: BookSide,
  { index, step, decimals }: Grouping,
  rows: number,
): DepthLevel[] {
  if (index === 0) return levels.slice(0, rows)
  const grouped: DepthLevel[] = []
  for (const { price, amount } of levels) {
    const steps = side === 'asks' ? Math.ceil(price / step - 1e-9) : Math.floor(price / step + 1e-9)
    const rounded = Number((steps * step).toFixed(decimals))
    const last = grouped.at(-1)
    if (last?.price === rounded) last.amount += amount
    else if (grouped.length === rows) break
    else grouped.push({ price: rounded, amount })
  }
  return grouped
}

/** What a book's prices are written with and grouped by. */
export interface PriceGrid {
  /** Where the market stood when the grid was made; 0 before its first price. */
  price: number
  decimals: number
}
export const emptyGrid: PriceGrid = { price: 0, decimals: 2 }

/**
 * The grid stays as long as it can, since another one regroups the book under the finger. A new one is made once prices
 * need more decimals, as after a fall from 1.01 to 0.98, or have risen tenfold.
 */
export function gridFor(grid: PriceGrid, lastPrice: number, { bids, asks }: OrderBook): PriceGrid {
  const near = [...bids.slice(0, NEAR_LEVELS), ...asks.slice(0, NEAR_LEVELS)].map((level) => level.price)
  // A jump reaches the last price and the book one after the other. Until both are there, the lower one counts.
  const price = Math.min(lastPrice, near[0] ?? lastPrice)
  const decimals = marketPriceDp(price, near)
  return price > 0 && (decimals > grid.decimals || price >= grid.price * 10) ? { price, decimals } : grid
}

export interface Grouping {
  index: number
  step: number
  /** The step to choose next; 0 for the finest. */
  next: number
  /** For grouped prices. */
  decimals: number
}
/** `wanted` is the step that was chosen, or 0 for the finest: another grid may have other steps before it. */
export function groupingOf({ price, decimals }: PriceGrid, wanted: number): Grouping {
  const steps = getDepthPrecisionOptions(price, decimals)
  const index = Math.max(0, steps.filter((step) => step <= wanted).length - 1)
  return {
    index,
    step: steps[index]!,
    next: steps[index + 1] ?? 0,
    decimals: Math.max(0, decimals - index),
  }
}

/** Counts the zeros of tiny prices: 0.00001234 is 0.₄1234. */
export function fmtLadderPriceCompact(price: number, decimals: number): string {
  if (!(price > 0 && price < 0.0001)) return fmtPrice(price, decimals)
  const [mantissa = '', exponent] = price.toExponential(6).split('e-')
  const digits = mantissa.replace('.', '').slice(0, 5).replace(/0+$/, '') || '0'
  return `0.${subscript(Number(exponent) - 1)}${digits}`
}

export const fmtLevelAmount = (amount: number): string =>
  amount >= 10_000 ? fmtCompact(amount) : amount.toFixed(amount >= 1 ? 2 : 4)

/** The buyers' share of what is offered near the price, in whole percent. */
export function buyShare({ bids, asks }: OrderBook): number {
  const total = (levels: DepthLevel[]) =>
    levels.slice(0, NEAR_LEVELS).reduce((sum, { amount }) => sum + amount, 0)
  const [buy, sell] = [total(bids), total(asks)]
  if (buy + sell <= 0) return 50
  return Math.min(99, Math.max(1, Math.round((buy / (buy + sell)) * 100)))
}
