import { useLayoutEffect } from 'react'
import { useSectionState } from '#/core/ui/sections'

/**
 * What stands in a ticket. `typed` was meant for one coin or stock and goes when another is chosen; `chosen` stays. It
 * belongs above the ticket's tab, so that it is still there when people come back to it.
 */
export function useDraft<Typed extends object, Chosen extends object>(
  about: string,
  typed: Typed,
  chosen: Chosen,
  /** The trading section that it stands in, if that is one. */
  section = '',
) {
  const [stored, setDraft] = useSectionState(section, 'ticket', { ...typed, ...chosen, about })
  const draft = stored.about === about ? stored : { ...stored, ...typed, about }
  useLayoutEffect(() => {
    if (draft !== stored) setDraft(draft)
  })
  return {
    ...draft,
    change: (changes: Partial<Typed & Chosen>) => setDraft((now) => ({ ...now, ...changes })),
    /**
     * After a success, also once the ticket has gone: empties the sum and these others, but for what was typed meanwhile.
     * Beside the next sum all stays: it was typed in sight of that.
     */
    forget: (sum: keyof Typed, ...others: (keyof Typed)[]) =>
      setDraft((now) => {
        const isSent = (name: keyof Typed) => now[name] === draft[name]
        if (now.about !== about || !isSent(sum)) return now
        const sent = [sum, ...others].filter(isSent)
        return { ...now, ...Object.fromEntries(sent.map((name) => [name, typed[name]])) }
      }),
  }
}
