import type { QueryClient } from '@tanstack/react-query'

declare module '@tanstack/react-query' {
  interface Register {
    queryMeta: {
      /** It shows what somebody holds: every movement of money makes it old. */
      money?: true
    }
  }
}

/**
 * Call it after every movement of money that succeeded, or may have: it reads again every query with
 * `meta: { money: true }`, and ends when they have answered. Those of covered screens too, which would come back with
 * their old sums otherwise.
 */
export const moneyMoved = (cache: QueryClient): Promise<void> =>
  cache.invalidateQueries({ predicate: ({ meta }) => meta?.money === true, refetchType: 'all' })
