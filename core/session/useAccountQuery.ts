import {
  useQueryClient,
  type QueryKey,
  type UseQueryOptions,
  type UseQueryResult,
} from '@tanstack/react-query'
import { use, useState } from 'react'
import { ageOfPolled } from '#/core/api/accountQuery'
import { ScreenInFront } from '#/core/overlays/Overlay'
import { useClock } from '#/core/ui/useClock'
import { useSignedIn } from './session'
import { useQueryInFront } from './useQueryInFront'

/**
 * Reads what belongs to the account: while the user is signed in, and not below another screen. A figure past its
 * `maxAge` counts as not read: the screen shows "--", or a way to retry. Any query options will do; a fixed
 * `refetchInterval` sets an age of some missed polls.
 */
export function useAccountQuery<Answer, Data, Key extends QueryKey>(
  options: UseQueryOptions<Answer, Error, Data, Key>,
  enabled = true,
): UseQueryResult<Data> {
  const cache = useQueryClient()
  const inFront = use(ScreenInFront)
  const query = useQueryInFront({
    ...options,
    enabled: useSignedIn() && enabled && options.enabled !== false,
  })
  const { queryKey, refetchInterval, meta } = options
  const maxAge =
    meta?.maxAge ?? (typeof refetchInterval === 'number' ? ageOfPolled(refetchInterval) : Infinity)
  const [isTooOld] = useState(watchAge)
  const isOld = useClock((now) => {
    const { data, dataUpdatedAt = 0 } = cache.getQueryState(queryKey) ?? {}
    return isTooOld(data !== undefined && inFront && now - dataUpdatedAt > maxAge, now)
  })
  return isOld ? asUnread(query) : query
}

/** Back from another app or screen, the old figures stand there for this long while the new ones come. */
const GRACE_MS = 5000
/** A gap this long between two checks means that the app was in the background. */
const SLEPT_MS = 3000

function watchAge() {
  let [freshAt, lookedAt] = [0, 0]
  return (isPastAge: boolean, now: number): boolean => {
    if (!isPastAge || now - lookedAt > SLEPT_MS) freshAt = now
    lookedAt = now
    return isPastAge && now - freshAt >= GRACE_MS
  }
}

/** A proxy, not a copy: reading every field of the result would render the caller again with each change. */
const asUnread = <Data>(query: UseQueryResult<Data>): UseQueryResult<Data> =>
  new Proxy(query, {
    get(_query, field: keyof typeof query) {
      if (field === 'data') return undefined
      if (field === 'isSuccess') return false
      if (field === 'isPending') return !query.isError
      if (field === 'isLoading') return !query.isError && query.isFetching
      return query[field]
    },
  })
