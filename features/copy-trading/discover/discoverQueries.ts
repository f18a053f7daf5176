/*
 * Defines the paged list of traders, which starts at page 1 and lets nextPage work out the
 * following page from those read so far.
 */
import { infiniteQueryOptions } from '@tanstack/react-query'
import { nextPage } from '#/features/copy-trading/copyPages'
import { fetchTraders, QK } from '#/features/copy-trading/copyQueries'

/**
 * The extra 'paged' keeps this data apart from a plain query under QK.traders, as infinite queries
 * store pages in another shape. Invalidating by the shared prefix still reaches it.
 */
export const rankedTradersQuery = infiniteQueryOptions({
  queryKey: [...QK.traders, 'paged'],
  queryFn: ({ pageParam }) => fetchTraders(pageParam),
  initialPageParam: 1,
  getNextPageParam: (_last, pages) => nextPage(pages),
})
