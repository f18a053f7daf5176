interface Frame {
  left: number
  top: number
  width: number
  height: number
}

/** Places a series in its frame. The scale always includes 0, so that a gain looks like one. */
export function plotSeries(values: readonly number[], { left, top, width, height }: Frame) {
  const low = Math.min(...values, 0)
  const span = Math.max(...values, 0) - low || 1
  const yOf = (value: number) => top + height * (1 - (value - low) / span)
  const points = values.map((value, at) => ({ x: left + (at / (values.length - 1)) * width, y: yOf(value) }))
  const path = points.map(({ x, y }) => `${x.toFixed(1)},${y.toFixed(1)}`).join(' ')
  const zero = yOf(0)
  return { low, span, yOf, points, zero, line: path, area: `${left},${zero} ${path} ${left + width},${zero}` }
}

/** Indexes of the days whose date is written below the chart: up to four, as far apart as they can be. */
export function labelledPoints(count: number): number[] {
  const labels = Math.min(4, count)
  return Array.from({ length: labels }, (_, at) => Math.round((at / (labels - 1)) * (count - 1)))
}

export function compact(value: number): string {
  const size = Math.abs(value)
  if (size >= 1e6) return `${(value / 1e6).toFixed(1)}M`
  if (size >= 1e3) return `${(value / 1e3).toFixed(1)}K`
  if (size >= 100) return `${Math.round(value)}`
  return value.toFixed(size < 1 ? 2 : 1)
}
