import { useQuery, type QueryKey, type UseQueryOptions, type UseQueryResult } from '@tanstack/react-query'
import { use } from 'react'
import { ScreenInFront } from '#/core/overlays/Overlay'
import { useSignedIn } from '#/core/session/session'

/** What belongs to the account: read while somebody is signed in, and not below another screen. */
export function useOwnQuery<Answer, Data, Key extends QueryKey>(
  options: UseQueryOptions<Answer, Error, Data, Key>,
  enabled = true,
): UseQueryResult<Data> {
  return useQuery({ ...options, enabled: useSignedIn() && enabled, subscribed: use(ScreenInFront) })
}
