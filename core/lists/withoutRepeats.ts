/**
 * The rows of all pages read so far. When something new comes in at the top while the user reads on, the next page
 * begins with rows that were there already; these show once. Rows without an id all stay.
 */
export function withoutRepeats<Row>(rows: readonly Row[], idOf: (row: Row) => string): Row[] {
  const seen = new Set<string>()
  return rows.filter((row) => {
    const id = idOf(row)
    if (id !== '' && seen.has(id)) return false
    seen.add(id)
    return true
  })
}
