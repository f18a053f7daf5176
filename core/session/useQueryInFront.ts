import { useQuery, type QueryKey, type UseQueryOptions, type UseQueryResult } from '@tanstack/react-query'
import { use } from 'react'
import { ScreenInFront } from '#/core/overlays/Overlay'

/**
 * `useQuery` that neither asks nor renders while another screen lies above. It stays subscribed, or the cache would
 * drop the answer after some minutes, and on return a spinner would take the place of a filled-in form.
 */
export function useQueryInFront<Answer, Data, Key extends QueryKey>(
  options: UseQueryOptions<Answer, Error, Data, Key>,
): UseQueryResult<Data> {
  return useQuery(use(ScreenInFront) ? options : { ...options, enabled: false, notifyOnChangeProps: [] })
}
