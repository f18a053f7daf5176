import { queryOptions } from '@tanstack/react-query'
import { asRecord, exactNumber, firstPresent } from '#/core/answers/readAnswer'
import { apiGet } from '#/core/api/client'
import { useAccountQuery } from '#/core/session/useAccountQuery'

/** What this account pays for its trades. */
export const accountFeesQuery = queryOptions({
  queryKey: ['fees', 'mine'],
  queryFn: async () => asRecord(await apiGet('/uc/fees/me')),
  staleTime: 300_000,
})

export const DEFAULT_SPOT_FEE_RATE = 0.001
export const DEFAULT_FUTURES_FEE_RATE = 0.0005

/** The account's fee rate in one market, as a fraction; the usual one until it is known. */
export function useFeeRate(market: 'spot' | 'futures'): number {
  const fees = useAccountQuery(accountFeesQuery).data ?? {}
  const rate = exactNumber(firstPresent(fees, `${market}Fee`, `${market}FeeRate`))
  if (rate !== undefined && rate >= 0) return rate
  return market === 'spot' ? DEFAULT_SPOT_FEE_RATE : DEFAULT_FUTURES_FEE_RATE
}
