import { median, verdict } from './frame.ts'
import { runOnHermes } from './hermes.ts'

/** The price board as it runs on a phone. */
export default function priceEngine(): void {
  const runs = runOnHermes<{ bare: number; ours: number }>('priceEngine.hermes.ts')
  const ratio = median(runs.map(({ bare, ours }) => ours / bare))
  const ours = median(runs.map((run) => run.ours))
  console.log(
    `Live prices on Hermes, read, merged and handed to 8 screens: ${ratio.toFixed(2)}x JSON.parse and a Map ` +
      `(${ours.toFixed(2)} ms for 1,000 rows), ${verdict(ratio, 3, 'x')}`,
  )
}
