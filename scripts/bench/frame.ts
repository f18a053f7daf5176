/**
 * Compares our way with a bare baseline. Machines drift, so both take turns in one run and only the ratio of their
 * medians counts.
 *
 *   export default () => compare({ name, target: 2, baseline: () => ..., ours: () => ... })
 *
 * A side returns what it cost (in whatever unit, such as the main thread's milliseconds in a browser), or nothing:
 * then its duration is measured.
 */
export interface Comparison {
  name: string
  /** The highest acceptable ratio. */
  target: number
  unit?: string
  rounds?: number
  baseline: Side
  ours: Side
}
type Side = () => number | void | Promise<number | void>

export async function compare({ name, target, unit = 'ms', rounds = 7, baseline, ours }: Comparison) {
  await cost(baseline)
  await cost(ours)
  const costs: { bare: number[]; our: number[] } = { bare: [], our: [] }
  for (let round = 0; round < rounds; round++) {
    costs.bare.push(await cost(baseline))
    costs.our.push(await cost(ours))
  }
  const [bare, our] = [median(costs.bare), median(costs.our)]
  const ratio = our / bare
  console.log(
    `${name}: ${ratio.toFixed(2)}x the baseline (${our.toFixed(2)} ${unit} against ${bare.toFixed(2)}), ` +
      `${verdict(ratio, target, 'x')}`,
  )
  return ratio
}

/** Tells whether a figure is as low as it has to be: "target 1.5x reached". */
export const verdict = (figure: number, target: number, unit = ''): string =>
  `target ${target}${unit} ${figure <= target ? 'reached' : 'MISSED'}`

export function median(values: number[]): number {
  const sorted = [...values].sort((a, b) => a - b)
  const middle = sorted.length >> 1
  return sorted.length % 2 ? sorted[middle]! : (sorted[middle - 1]! + sorted[middle]!) / 2
}

async function cost(side: Side): Promise<number> {
  const start = performance.now()
  return (await side()) ?? performance.now() - start
}
