import { useLayoutEffect } from 'react'
import { useSectionState } from '#/core/ui/sections'

/**
 * What stands in a ticket. `typed` was meant for one coin or stock and goes when another is chosen; `chosen` stays.
 * Call the hook above the ticket's tab: then the draft is still there when the user comes back to that tab.
 */
export function useDraft<Typed extends object, Chosen extends object>(
  about: string,
  typed: Typed,
  chosen: Chosen,
  /** The trading section that the ticket stands in, if it is in one: see `useSectionState`. */
  section = '',
) {
  const [stored, setDraft] = useSectionState(section, 'ticket', {
    ...typed,
    ...chosen,
    about,
    /** Each edit of a field puts a new object here: so `forget` notices the same sum typed again for the next order. */
    edits: {} as { [Name in keyof Typed]?: object },
  })
  const draft = stored.about === about ? stored : { ...stored, ...typed, about }
  useLayoutEffect(() => {
    if (draft !== stored) setDraft(draft)
  })
  return {
    ...draft,
    change: (changes: Partial<Typed & Chosen>) =>
      setDraft((now) => {
        const edits = Object.keys(changes).map((name) => [name, {}])
        return { ...now, ...changes, edits: { ...now.edits, ...Object.fromEntries(edits) } }
      }),
    /**
     * For after a success, also once the ticket has gone: empties `sum` and the `others`, but for what was typed
     * meanwhile. If that is the next sum, all fields stay: they belong to the next order.
     */
    forget: (sum: keyof Typed, ...others: (keyof Typed)[]) =>
      setDraft((now) => {
        const isSent = (name: keyof Typed) => now.edits[name] === draft.edits[name]
        if (now.about !== about || !isSent(sum)) return now
        const sent = [sum, ...others].filter(isSent)
        return { ...now, ...Object.fromEntries(sent.map((name) => [name, typed[name]])) }
      }),
  }
}
