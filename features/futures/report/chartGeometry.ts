/*
 * Turns daily results into positions for bars, a path for the running sum and the labels of the
 * axes. Bars and path share one vertical scale, so its range covers both. An empty list gives no
 * drawing.
 */
import type { ReportDailyPoint } from './reportReader'

export interface ReportChartGeometry {
  /** Where a result of 0 lies. */
  zeroY: number
  bars: { date: string; x: number; y: number; width: number; height: number; positive: boolean }[]
  cumulativePath: string
  /** The ends of the range that is drawn. */
  minLabel: number
  maxLabel: number
  startDate: string
  endDate: string
}

const [TOP, BOTTOM, SIDE] = [14, 18, 8]

/** One bar a day and the sum so far as a line. Days stand at equal distances, whatever lies between them. */
export function buildFuturesReportChartGeometry(
  daily: readonly ReportDailyPoint[] | null | undefined,
  width = 320,
  height = 160,
): ReportChartGeometry | undefined {
  const [first, last] = [daily?.[0], daily?.at(-1)]
  if (!daily || !first || !last) return undefined
  const plotWidth = Math.max(40, width - 2 * SIDE)
  const plotHeight = Math.max(40, height - TOP - BOTTOM)

  // Starting from 0 keeps the zero line inside the plot even if every day was a gain.
  let [min, max] = [0, 0]
  for (const { net, cumulativeNet } of daily) {
    min = Math.min(min, net, cumulativeNet)
    max = Math.max(max, net, cumulativeNet)
  }
  // Equal ends would make yOf divide by zero; this puts the zero line in the middle.
  if (min === max) [min, max] = [-1, 1]
  // Screen y grows downwards. With a range of -5 to 10 and the default height, 5 lies at 14 + 5/15
  // × 128 = 56.7.
  const yOf = (value: number) => TOP + ((max - value) / (max - min)) * plotHeight
  const zeroY = yOf(0)

  const slot = plotWidth / daily.length
  const barWidth = Math.max(3, Math.min(18, 0.6 * slot))
  const centre = (index: number) => SIDE + slot * (index + 0.5)
  // A bar for a loss starts at the zero line; a result of 0 still gets a height of 2.
  return {
    zeroY,
    bars: daily.map(({ date, net }, index) => ({
      date,
      x: centre(index) - barWidth / 2,
      y: Math.min(zeroY, yOf(net)),
      width: barWidth,
      height: Math.max(2, Math.abs(yOf(net) - zeroY)),
      positive: net >= 0,
    })),
    cumulativePath: daily
      .map(
        ({ cumulativeNet }, index) =>
          `${index === 0 ? 'M' : 'L'}${centre(index).toFixed(1)},${yOf(cumulativeNet).toFixed(1)}`,
      )
      .join(' '),
    minLabel: min,
    maxLabel: max,
    startDate: first.date,
    endDate: last.date,
  }
}
