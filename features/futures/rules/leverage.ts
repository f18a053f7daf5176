export const DEFAULT_LEVERAGE_LIST = [1, 2, 3, 5, 10, 20, 50, 75, 100, 125]
/** From this leverage on the form shows a warning, and asks before it sends an order. */
export const HIGH_LEVERAGE_THRESHOLD = 20

const ascending = (values: Iterable<number>) => [...new Set(values)].sort((one, other) => one - other)

export const allowedLeverages = (list: readonly number[]): number[] =>
  ascending(list.filter((value) => Number.isFinite(value) && value > 0))

/** "1, 5, 10x" as the exchange writes it. */
export function parseLeverageList(text: unknown): number[] {
  return typeof text === 'string' ? allowedLeverages(text.split(',').map((piece) => parseInt(piece, 10))) : []
}

/** The nearest leverage in the list. Of two equally near ones the lower, which is less risky. */
export function snapLeverage(value: number, list: readonly number[]): number {
  const allowed = allowedLeverages(list)
  const [lowest] = allowed
  if (lowest === undefined) return Math.max(1, Math.round(value) || 1)
  if (!Number.isFinite(value)) return lowest
  return allowed.reduce((best, one) => (Math.abs(one - value) < Math.abs(best - value) ? one : best))
}

export function stepLeverage(current: number, list: readonly number[], direction: 1 | -1): number {
  const allowed = allowedLeverages(list)
  if (allowed.length === 0) return Math.max(1, current + direction)
  return direction > 0
    ? (allowed.find((value) => value > current) ?? allowed.at(-1)!)
    : (allowed.findLast((value) => value < current) ?? allowed[0]!)
}

/** Which of a list's entries get a mark on the slider: six at most, evenly spread. */
export function leverageTickIdx(count: number): number[] {
  if (count <= 6) return Array.from({ length: count }, (_empty, index) => index)
  return ascending([0, 1, 2, 3, 4, 5].map((step) => Math.round((step * (count - 1)) / 5)))
}
