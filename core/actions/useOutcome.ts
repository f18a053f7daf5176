import { useState } from 'react'
import { useFadeOut } from '#/core/ui/useFadeOut'

interface Outcome {
  kind: 'problem' | 'success'
  /** Empty for a success that came as a toast or in a dialog, or without words. */
  text: string
  about: string | undefined
}

/** What a form says of its last press: while it is about the same, and a success at most until the user types on. */
export function useOutcome(about: string | undefined, typed: string | undefined, successMs: number) {
  const [outcome, setOutcome] = useState<Outcome>()

  // A success may empty the form; only what is typed after that takes the message away.
  const [seen, setSeen] = useState({ outcome, typed })
  if (seen.outcome !== outcome) setSeen({ outcome, typed })
  const hasTypedOn = seen.outcome === outcome && seen.typed !== typed

  const isSuccess = outcome?.kind === 'success'
  useFadeOut(isSuccess && outcome, successMs, () => setOutcome(undefined))

  const shown = outcome?.about === about && !(isSuccess && hasTypedOn) ? outcome : undefined
  return {
    problem: shown?.kind === 'problem' ? shown.text : '',
    success: shown?.kind === 'success' ? shown.text : '',
    hasTypedOn,
    show: (kind: Outcome['kind'], text: string) => setOutcome({ kind, text, about }),
    clear: () => setOutcome(undefined),
  }
}
