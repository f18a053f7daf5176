import { median, verdict } from './frame.ts'
import { runOnHermes } from './hermes.ts'

/** What the futures tab's stream costs a phone that follows one contract out of 600. */
export default function futuresStream(): void {
  const runs = runOnHermes<{ bare: number; ours: number }>('futuresStream.hermes.ts')
  const ratio = median(runs.map(({ bare, ours }) => ours / bare))
  const ours = median(runs.map((run) => run.ours))
  console.log(
    `Futures frames on Hermes, parsed, ordered and delivered: ${ratio.toFixed(2)}x JSON.parse ` +
      `(${ours.toFixed(3)} ms a frame), ${verdict(ratio, 1.6, 'x')}`,
  )
}
