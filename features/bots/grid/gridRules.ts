import { readAmount } from '#/core/format/amount'
import { ROUND_TRIP_FEE } from '#/features/bots/botRules'

export type SpacingMode = 'ARITHMETIC' | 'GEOMETRIC'

const MOST_LEVELS = 200

/** The prices at which a grid trades, lowest first; none when the arguments make no grid. */
export function gridLevels(
  lower: number,
  upper: number,
  count: number,
  mode: SpacingMode | (string & {}) = 'ARITHMETIC',
): number[] {
  if (!(lower > 0 && upper > lower && count >= 2)) return []
  const steps = Math.min(Math.floor(count), MOST_LEVELS) - 1
  const ratio = (upper / lower) ** (1 / steps)
  const step = (upper - lower) / steps
  const levels = Array.from({ length: steps + 1 }, (_, at) =>
    mode === 'GEOMETRIC' ? lower * ratio ** at : lower + step * at,
  )
  // The ends are set exactly as given: the steps may add up to a hair more or less.
  levels[0] = lower
  levels[steps] = upper
  return levels
}

export interface GridSuggestion {
  lowerPrice: number
  upperPrice: number
  gridCount: number
  /** How many closing prices the band was worked out from. */
  basis: number
}

const FEWEST_CLOSES = 10
const between = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value))

/** A band around the last of these closes, the wider the more the price has moved. */
export function suggestGridParams(closes: readonly unknown[] | undefined): GridSuggestion | undefined {
  const usable = (closes ?? []).filter(
    (close): close is number => typeof close === 'number' && close > 0 && close < Infinity,
  )
  const last = usable.at(-1)
  if (last === undefined || usable.length < FEWEST_CLOSES) return undefined
  const returns = usable.slice(1).map((close, at) => close / usable[at]! - 1)
  const mean = returns.reduce((sum, change) => sum + change, 0) / returns.length
  const variance = returns.reduce((sum, change) => sum + (change - mean) ** 2, 0) / returns.length
  const band = between(4 * Math.sqrt(variance), 0.05, 0.5)
  return {
    lowerPrice: last * (1 - band),
    upperPrice: last * (1 + band),
    gridCount: between(Math.round((2 * band) / 0.01), 5, 40),
    basis: usable.length,
  }
}

/** Reads a typed count, rounded down to a whole number. */
export const readCount = (typed: string): number => Math.floor(readAmount(typed)?.toNumber() ?? NaN)

export interface TypedGrid {
  lowerPrice: string
  upperPrice: string
  gridCount: string
}
/** Undefined until band and count make a grid. */
export function readGrid({ lowerPrice, upperPrice, gridCount }: TypedGrid) {
  const [lower, upper] = [lowerPrice, upperPrice].map((typed) => readAmount(typed)?.toNumber() ?? NaN)
  const count = readCount(gridCount)
  return lower! > 0 && upper! > lower! && count >= 2
    ? { lower: lower!, upper: upper!, gridCount: count }
    : undefined
}

export type BreakEven = { kind: 'need' } | { kind: 'ok' | 'warn'; step: number }

/** Whether one step, as a share of the highest price, pays for its two trades. */
export function breakEvenOf(typed: TypedGrid): BreakEven {
  const grid = readGrid(typed)
  if (!grid) return { kind: 'need' }
  // Rounded, since 0.002 may come out of the division a hair above itself.
  const step = Number(((grid.upper - grid.lower) / (grid.gridCount - 1) / grid.upper).toPrecision(12))
  return { kind: step > ROUND_TRIP_FEE ? 'ok' : 'warn', step }
}
