import { parseJson, type ServerRecord } from '#/core/answers/readAnswer'
import { pairLabel, usdtPair } from '#/core/format/text'

/** One row of the spot market. */
export interface SpotPair {
  id?: unknown
  /** Base and quote coin: BTC/USDT. */
  symbol: string
  /** Last price; NaN when it can't be read or is too old to go by, which the formatters show as "--". */
  close: number
  /** Change over 24 hours as a fraction: 0.025 is +2.5 %. NaN once the price is too old. */
  chg: number
  high: number
  low: number
  volume: number
  /** Volume in the quote coin; 0 when the server gave none. */
  turnover: number
  /** Points for a sparkline, two or more. */
  trend?: number[] | undefined
  logo?: string | undefined
  /** When a live row came in. */
  arrivedAt?: number | undefined
}

/** Whether the pair has not fallen over 24 hours; undefined once its price is too old. */
export const isRising = ({ chg }: SpotPair): boolean | undefined => (Number.isNaN(chg) ? undefined : chg >= 0)

const traded = ({ turnover, volume }: SpotPair) => turnover || volume
/** For sorting: without a current price `chg` is NaN, which has no place in any order. Such pairs count as unmoved. */
export const moved = ({ chg }: SpotPair): number => chg || 0
export const pairOrders = {
  volume: (one: SpotPair, other: SpotPair) => traded(other) - traded(one),
  gainers: (one: SpotPair, other: SpotPair) => moved(other) - moved(one),
  losers: (one: SpotPair, other: SpotPair) => moved(one) - moved(other),
}

// The functions below run a thousand times a second on a phone, so they write out the fields, in one fixed order.

/** Reads a server row. For live rows, the caller passes the key. Undefined for a row without one. */
export function normalize(row: ServerRecord, key = listedKey(row)): SpotPair | undefined {
  if (key === '') return undefined
  const close = Number(row.close ?? row.price ?? row.usdRate ?? 0)
  const change = Number(row.chg ?? row.change ?? row.rose ?? 0)
  const turnover = Number(row.turnover ?? 0)
  return {
    id: row.id,
    symbol: key,
    close: Number.isFinite(close) ? close : NaN,
    chg: Number.isFinite(change) ? change / 100 : 0,
    high: Number(row.high ?? 0),
    low: Number(row.low ?? 0),
    volume: Number(row.volume ?? 0),
    turnover: Number.isFinite(turnover) ? turnover : 0,
    trend: parseTrend(row),
    logo: typeof row.logo === 'string' ? row.logo : undefined,
    // Here from the beginning: a field that is added later makes the phone's engine copy the row.
    arrivedAt: undefined,
  }
}

/** The pair in the form BTC/USDT, which screens split into its coins. A bare coin means its USDT pair. */
function listedKey(row: ServerRecord): string {
  const key = row.pair ?? row.symbol ?? row.name
  if (typeof key !== 'string' || key === '' || key.includes('/')) return typeof key === 'string' ? key : ''
  return usdtPair(pairLabel(key))
}

export function parseTrend(row: ServerRecord): number[] | undefined {
  let points = row.trend ?? row.kline
  if (points === undefined || points === null) return undefined
  if (typeof points === 'string') points = parseJson(points)
  if (!Array.isArray(points)) return undefined
  const numbers = points.map(Number).filter(Number.isFinite)
  return numbers.length >= 2 ? numbers : undefined
}

/** The pair that a live row is about. A bare coin means its USDT pair. */
export function resolveSpotPricePairKey(row: ServerRecord): string | undefined {
  if (typeof row.pair === 'string') {
    const pair = row.pair.trim().toUpperCase()
    if (pair.includes('/')) return pair
  }
  const name = row.symbol ?? row.name
  if (typeof name !== 'string' && typeof name !== 'number') return undefined
  const symbol = String(name).trim().toUpperCase()
  return symbol === '' ? undefined : usdtPair(symbol)
}

/**
 * Lays a live row over the listed one. Live rows are thin: what they leave at 0 stays as listed, and the day's high and
 * low widen to take in the new price.
 */
export function mergeSpotPairUpdate(base: SpotPair, update: SpotPair): SpotPair {
  if (!(update.close > 0 && update.close < Infinity)) return base
  const high = update.high > 0 ? update.high : base.high
  const low = update.low > 0 ? update.low : base.low
  return {
    id: base.id ?? update.id,
    symbol: base.symbol,
    close: update.close,
    chg: update.chg !== 0 ? update.chg : base.chg,
    high: high > 0 && update.close > high ? update.close : high,
    low: update.close < low ? update.close : low,
    volume: update.volume > 0 ? update.volume : base.volume,
    turnover: update.turnover > 0 ? update.turnover : base.turnover,
    trend: update.trend ?? base.trend,
    logo: update.logo ?? base.logo,
  }
}
