import { useContext, useState } from 'react'
import { ScreenInFront } from '#/core/overlays/Overlay'
import { useFadeOut } from '#/core/ui/useFadeOut'

interface Outcome {
  /** refusal: nothing was done. warning: nobody knows whether it was done. */
  kind: 'refusal' | 'warning' | 'success'
  /** Empty for a success that came as a toast or in a dialog, or without words. */
  text: string
  about: string | undefined
}

/**
 * What a form says of its last press: while it is about the same, and a success at most until the user types on. A
 * refusal goes for good when its subject or its screen is left: people may leave to mend its reason, such as a wallet
 * without money.
 */
export function useOutcome(about: string | undefined, typed: string | undefined, successMs: number) {
  const [outcome, setOutcome] = useState<Outcome>()

  // A success may empty the form; only what is typed after that takes the message away.
  const [seen, setSeen] = useState({ outcome, typed })
  if (seen.outcome !== outcome) setSeen({ outcome, typed })
  const hasTypedOn = seen.outcome === outcome && seen.typed !== typed

  const isLeft = !useContext(ScreenInFront) || outcome?.about !== about
  if (isLeft && outcome?.kind === 'refusal') setOutcome(undefined)

  const isSuccess = outcome?.kind === 'success'
  useFadeOut(isSuccess && outcome, successMs, () => setOutcome(undefined))

  const shown = outcome?.about === about && !(isSuccess && hasTypedOn) ? outcome : undefined
  return {
    problem: shown && !isSuccess ? shown.text : '',
    success: shown && isSuccess ? shown.text : '',
    isWarning: shown?.kind === 'warning',
    hasTypedOn,
    show: (kind: Outcome['kind'], text: string) => setOutcome({ kind, text, about }),
    /** Shows again what the form said in this render. */
    showAgain: () => setOutcome(shown),
    clear: () => setOutcome(undefined),
  }
}
