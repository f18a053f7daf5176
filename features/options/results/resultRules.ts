import type { OptionOrder } from '#/features/options/optionRecords'

/** Which settled orders of a coin are known already. */
export interface Seen {
  /** When the coin was chosen. */
  since: number
  /** Undefined until a list has come that is newer than `since`. */
  ids: ReadonlySet<string> | undefined
}

/**
 * Compares a list of settled orders with what is known. `result` is the one to tell of: of several new ones the latest
 * placed. The first list of a coin only says what is old; a cached one from before `since` doesn't even say that.
 */
export function noteSettled(
  seen: Seen,
  settled: readonly OptionOrder[],
  readAt: number,
): { seen: Seen; result?: OptionOrder } {
  if (readAt < seen.since) return { seen }
  const named = settled.filter(({ id }) => id !== '')
  const news = named.filter(({ id }) => seen.ids && !seen.ids.has(id))
  if (seen.ids && news.length === 0) return { seen }
  const ids = new Set([...(seen.ids ?? []), ...named.map(({ id }) => id)])
  const [result] = news.sort((one, other) => other.createTime - one.createTime)
  return { seen: { ...seen, ids }, ...(result && { result }) }
}
