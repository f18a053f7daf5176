import {
  useInfiniteQuery,
  useQueryClient,
  type InfiniteData,
  type QueryClient,
  type QueryKey,
  type RefetchOptions,
  type UseInfiniteQueryOptions,
} from '@tanstack/react-query'
import { useFocusEffect, useIsFocused } from 'expo-router'
import { useCallback, useEffect, useRef, useState } from 'react'
import { paceOf } from '#/core/api/queryClient'

/** With this many pages or more, a refetch drops all but the first. */
const FAR = 10

const pagesOf = ({ state }: { state: { data?: unknown } }) =>
  (state.data as InfiniteData<unknown> | undefined)?.pages.length ?? 0
const isNear = (query: { state: { data?: unknown } }) => pagesOf(query) < FAR

/**
 * `useInfiniteQuery` for a list that may be read hundreds of pages far. A refetch asks for all pages, one after the
 * other: the more there are, the less often it happens. From `FAR` pages on it never happens by itself, and after a
 * pull, or opened anew, the list begins with the first page. A shorter list is also refetched when the user comes back
 * from another screen, where things may have changed.
 */
export function useLongList<Page, Key extends QueryKey, Param>(
  options: UseInfiniteQueryOptions<Page, Error, InfiniteData<Page, Param>, Key, Param>,
) {
  const cache = useQueryClient()
  const { queryKey, refetchInterval = paceOf } = options
  const inFront = useIsFocused()
  const query = useInfiniteQuery({
    ...options,
    refetchOnWindowFocus: isNear,
    refetchOnReconnect: isNear,
    refetchInterval: (far) => {
      // Below another screen the list isn't visible.
      if (!inFront || !isNear(far)) return false
      const pace = typeof refetchInterval === 'function' ? refetchInterval(far) : refetchInterval
      return pace && pace * Math.max(1, pagesOf(far))
    },
  })

  // The key is a new array on every render, with the same content.
  const parts = JSON.stringify(queryKey)
  useEffect(() => () => forgetFarPages(cache, JSON.parse(parts) as QueryKey), [cache, parts])

  const wasOpen = useRef('')
  useFocusEffect(
    useCallback(() => {
      const key = JSON.parse(parts) as QueryKey
      if (wasOpen.current === parts)
        void cache.refetchQueries({ queryKey: key, exact: true, stale: true, predicate: isNear })
      wasOpen.current = parts
    }, [cache, parts]),
  )

  const [restarts, setRestarts] = useState(0)
  return {
    ...query,
    /** Grows when a refetch drops pages. `PagedList` then begins at the top, where the new rows are. */
    restarts,
    refetch: (options?: RefetchOptions) => {
      if (!isNear({ state: query })) setRestarts(restarts + 1)
      forgetFarPages(cache, queryKey)
      return query.refetch(options)
    },
  }
}

function forgetFarPages(cache: QueryClient, queryKey: QueryKey): void {
  const state = cache.getQueryState<InfiniteData<unknown>>(queryKey)
  if (!state?.data || isNear({ state })) return
  const { pages, pageParams } = state.data
  cache.setQueryData<InfiniteData<unknown>>(
    queryKey,
    { pages: pages.slice(0, 1), pageParams: pageParams.slice(0, 1) },
    { updatedAt: state.dataUpdatedAt },
  )
}
