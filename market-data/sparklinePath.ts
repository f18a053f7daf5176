const MOST_POINTS = 48
const INSET = 2

export interface SparklinePath {
  line: string
  /** The line closed along the bottom. */
  fill: string
  rising: boolean
}

/** The path of a series through a box; without a series, a gentle curve in the given direction; else nothing. */
export function sparklinePath(
  data: readonly number[] | undefined,
  width: number,
  height: number,
  up?: boolean,
): SparklinePath | undefined {
  const series = data && data.length >= 2 ? thinned(data) : up === undefined ? undefined : madeUp(up)
  if (!series) return undefined
  const low = Math.min(...series)
  const range = Math.max(...series) - low || 1
  const [right, bottom] = [width - INSET, height - INSET]
  const points = series.map((value, at) => {
    const x = INSET + (at / (series.length - 1)) * (right - INSET)
    const y = bottom - ((value - low) / range) * (bottom - INSET)
    return `${x.toFixed(1)} ${y.toFixed(1)}`
  })
  const line = `M${points.join(' L')}`
  return {
    line,
    fill: `${line} L${right.toFixed(1)} ${bottom.toFixed(1)} L${INSET.toFixed(1)} ${bottom.toFixed(1)} Z`,
    rising: up ?? series.at(-1)! >= series[0]!,
  }
}

function thinned(data: readonly number[]): readonly number[] {
  const every = Math.ceil(data.length / MOST_POINTS)
  return every > 1 ? data.filter((_value, at) => at % every === 0) : data
}

const madeUp = (up: boolean) =>
  Array.from({ length: 12 }, (_, at) => {
    const x = at / 11
    const wave = Math.sin(x * Math.PI) * Math.sin(3.5 * x) * 1.5
    return up ? 100 + 6 * x + wave : 106 - 6 * x + wave
  })
