import { priceDecimals, seedNum } from '#/features/bots/pairs/pairRules'
import { gridLevels, type SpacingMode } from './gridRules'

const SIDE = 2
const EDGE = 8
const GUTTER = 54

export interface GridDrawing {
  left: number
  right: number
  /** Where the prices are written. */
  labels: number
  levels: number[]
  top: number
  bottom: number
  /** The y of the last price, when there is one. */
  current: number | undefined
}

interface Grid {
  lower: number
  upper: number
  gridCount: number
  spacingMode: SpacingMode
  currentPrice: number | undefined
}

/** Band, levels and last price as coordinates in a box of this size; nothing when there is no grid to draw. */
export function drawGrid(grid: Grid, width: number, height: number): GridDrawing | undefined {
  const { lower, upper, gridCount, spacingMode, currentPrice } = grid
  const levels = gridLevels(lower, upper, gridCount, spacingMode)
  if (levels.length < 2 || width <= 2) return undefined
  const price = currentPrice !== undefined && currentPrice > 0 && currentPrice < Infinity && currentPrice
  const lowest = price ? Math.min(lower, price) : lower
  const span = (price ? Math.max(upper, price) : upper) - lowest || 1
  const room = height - 2 * EDGE
  const yOf = (value: number) => EDGE + room - ((value - lowest) / span) * room
  const right = width - SIDE - GUTTER
  return {
    left: SIDE,
    right,
    labels: right + 6,
    levels: levels.map(yOf),
    top: yOf(upper),
    bottom: yOf(lower),
    current: price ? yOf(price) : undefined,
  }
}

export const chartPrice = (price: number): string => seedNum(price, priceDecimals(price))
