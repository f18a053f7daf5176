import type { InfiniteData, QueryClient, QueryKey } from '@tanstack/react-query'
import { getToken } from '#/core/api/token'

/**
 * Remembers what the user has just done to rows of a list, such as reading them. An answer that was on its way
 * meanwhile doesn't know of it yet, and would undo it on screen.
 */
export function openRowChanges() {
  const endedAt = new Map<string, number>()
  /** With the session's token, since the next user's rows may have the same ids, such as one that stands for all. */
  const own = (id: string) => `${getToken()} ${id}`
  return {
    async tell(id: string, request: Promise<unknown>): Promise<void> {
      const key = own(id)
      endedAt.set(key, Infinity)
      try {
        await request
        endedAt.set(key, Date.now())
      } catch (failure) {
        endedAt.delete(key)
        throw failure
      }
    },
    /** Whether an answer that was asked for at `askedAt` may not know of the change. */
    isNewer: (id: string, askedAt: number): boolean => (endedAt.get(own(id)) ?? 0) >= askedAt,
  }
}

/** Changes rows at once, in all paged lists whose key begins with `queryKey`. */
export function changeRows<Row>(cache: QueryClient, queryKey: QueryKey, change: (row: Row) => Row): void {
  for (const query of cache.getQueryCache().findAll({ queryKey })) {
    const apply = () =>
      cache.setQueryData<InfiniteData<Row[]>>(
        query.queryKey,
        (list) => list && { ...list, pages: list.pages.map((page) => page.map(change)) },
      )
    // A next page that is on its way brings the earlier ones back as they were when it was asked for.
    if (query.state.fetchStatus === 'fetching') query.promise?.then(apply, () => {})
    apply()
  }
}
