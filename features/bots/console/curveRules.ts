interface Box {
  width: number
  height: number
  /** The margins: `side` on the left and right, `edge` above and below. */
  side: number
  edge: number
}
export interface Curve {
  line: string
  /** The line closed along the bottom. */
  area: string
  last: { x: number; y: number }
  /** The height of the first value. */
  firstY: number
  /** The series ends no lower than it began. */
  isUp: boolean
}

/** A series drawn through a box with straight lines. A flat one lies along the bottom; one value is no line. */
export function curveThrough(data: readonly number[], { width, height, side, edge }: Box): Curve | undefined {
  if (data.length < 2 || width < 2) return undefined
  const lowest = data.reduce((low, value) => Math.min(low, value), Infinity)
  const highest = data.reduce((high, value) => Math.max(high, value), -Infinity)
  const [inner, bottom] = [width - 2 * side, height - edge]
  const yOf = (value: number) => bottom - ((value - lowest) / (highest - lowest || 1)) * (height - 2 * edge)
  const points = data.map((value, at) => ({ x: side + (at / (data.length - 1)) * inner, y: yOf(value) }))
  const line = `M${points.map(({ x, y }) => `${x.toFixed(1)} ${y.toFixed(1)}`).join(' L')}`
  return {
    line,
    area: `${line} L${(side + inner).toFixed(1)} ${bottom} L${side} ${bottom} Z`,
    last: points.at(-1)!,
    firstY: yOf(data[0]!),
    isUp: data.at(-1)! >= data[0]!,
  }
}
