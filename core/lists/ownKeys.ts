/** Makes keys unique: of rows with the same key the list would show only one. */
export function ownKeys<Item>(
  items: readonly Item[],
  keyOf: (item: Item, index: number) => string,
): string[] {
  const seen = new Map<string, number>()
  return items.map((item, index) => {
    const key = keyOf(item, index)
    const before = seen.get(key) ?? 0
    seen.set(key, before + 1)
    return before === 0 ? key : `${key} (${before + 1})`
  })
}
