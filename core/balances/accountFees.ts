import { queryOptions } from '@tanstack/react-query'
import { asRecord } from '#/core/answers/readAnswer'
import { apiGet } from '#/core/api/client'

/** What this account pays for its trades; each market picks its own rate. */
export const accountFeesQuery = queryOptions({
  queryKey: ['fees', 'mine'],
  queryFn: async () => asRecord(await apiGet('/uc/fees/me')),
  staleTime: 300_000,
})
