/**
 * Makes keys unique, and never empty: of rows with the same key the list would show only one, and a row with an empty
 * key it never lets go of, which freezes the app.
 */
export function ownKeys<Item>(
  items: readonly Item[],
  keyOf: (item: Item, index: number) => string,
): string[] {
  const seen = new Map<string, number>()
  return items.map((item, index) => {
    const key = keyOf(item, index) || '(none)'
    const before = seen.get(key) ?? 0
    seen.set(key, before + 1)
    return before === 0 ? key : `${key} (${before + 1})`
  })
}
