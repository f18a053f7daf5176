import { useQuery, type QueryKey, type UseQueryOptions, type UseQueryResult } from '@tanstack/react-query'
import { use } from 'react'
import { ScreenInFront } from '#/core/overlays/Overlay'
import { useClock } from '#/core/ui/useClock'
import { useSignedIn } from './session'

/**
 * Reads what belongs to the account: while somebody is signed in, and not below another screen. What is older than its
 * `maxAge`, and could not be read again, counts as not read: the screen shows "--" and a way to retry.
 */
export function useAccountQuery<Answer, Data, Key extends QueryKey>(
  options: UseQueryOptions<Answer, Error, Data, Key>,
  enabled = true,
): UseQueryResult<Data> {
  const inFront = use(ScreenInFront)
  const query = useQuery({ ...options, enabled: useSignedIn() && enabled, subscribed: inFront })
  const { maxAge } = options.meta ?? {}
  const { dataUpdatedAt, errorUpdatedAt } = query
  const isOld = useClock(
    (now) => maxAge !== undefined && errorUpdatedAt > dataUpdatedAt && now - dataUpdatedAt > maxAge,
  )
  return isOld ? ({ ...query, data: undefined, isError: true } as UseQueryResult<Data>) : query
}
