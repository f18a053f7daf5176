export interface CountedPage<Row> {
  rows: readonly Row[]
  /** How many there are on all pages, if the server has told. */
  total: number | undefined
}

/** The number of the page after `pages`. Where nobody knows how many there are, a full page may not be the last. */
export function nextPage(pages: readonly CountedPage<unknown>[], pageSize: number): number | undefined {
  const last = pages.at(-1)
  const read = pages.reduce((sum, { rows }) => sum + rows.length, 0)
  // A wrong count must not request empty pages for ever.
  if (!last?.rows.length) return undefined
  const goesOn = last.total === undefined ? last.rows.length >= pageSize : read < last.total
  return goesOn ? pages.length + 1 : undefined
}
