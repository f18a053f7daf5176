import { NavigationRouteContext } from 'expo-router/react-navigation'
import { useContext, useId, useInsertionEffect } from 'react'

/** The page in front, by the router's key. */
let inFront = ''
/** The fields in which text of the user stands, each with its page. */
const typedFields = new Map<string, string>()

/** The root stack tells which page it shows. */
export const setPageInFront = (page: string): void => void (inFront = page)
export const holdsTyping = (page: string): boolean => [...typedFields.values()].includes(page)
export const noteTyping = (field: string): void => void typedFields.set(field, inFront)
/** For a page that may close though text was typed in it. */
export function forgetTyping(): void {
  for (const [field, page] of typedFields) if (page === inFront) typedFields.delete(field)
}

/**
 * Returns what a field calls when the user types. Once it has no text any more or is gone, as after its form was sent,
 * there is nothing in it to lose.
 */
export function useNoteTyping(hasText: boolean): () => void {
  const field = useId()
  // Insertion effects, since React ends all others while a tab is hidden.
  useInsertionEffect(() => (hasText ? () => void typedFields.delete(field) : undefined), [field, hasText])
  return () => noteTyping(field)
}

/** For a page that still holds what was typed, though its fields are gone. It may be covered by another page. */
export function useTypedPage(isTyped: boolean): void {
  const page = useContext(NavigationRouteContext)?.key
  const id = useId()
  useInsertionEffect(() => {
    if (!isTyped || !page) return undefined
    typedFields.set(id, page)
    return () => void typedFields.delete(id)
  }, [id, isTyped, page])
}
