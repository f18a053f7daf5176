/*
 * Sends spot orders and reads the balances and fee rates that an order is sized with. Balances are
 * read again every 15 seconds, while the fee rates of a pair count as fresh for five minutes.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { asRecord, exactNumber } from '#/core/answers/readAnswer'
import { apiGet, apiPost } from '#/core/api/client'
import { ORDER_SOURCE_MOBILE } from '#/core/api/send'
import { useFeeRate } from '#/core/balances/accountFees'
import { readDecimal } from '#/core/format/amount'
import { useSignedIn } from '#/core/session/session'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import type { Fees } from './orderRules'

/** Sends an order, once. True when it was filled at once. */
export async function sendOrder(fields: Record<string, string>): Promise<boolean> {
  const answer = await apiPost('/tx/spot/add', fields, { headers: ORDER_SOURCE_MOBILE })
  const { filledImmediately, status } = asRecord(answer)
  // Either sign of a fill is enough. Both comparisons are strict, so a status of '1' as text
  // doesn't count.
  return filledImmediately === true || status === 1
}

const spotBalanceQuery = (coin: string) =>
  queryOptions({
    queryKey: ['spot', 'balance', coin],
    queryFn: async () => {
      const answer = await apiGet(`/tx/spot/balance?coin=${encodeURIComponent(coin)}`)
      // The answer may be an object with a balance field or the bare value; both end in
      // readDecimal.
      return readDecimal(typeof answer === 'object' ? asRecord(answer).balance : answer)
    },
    refetchInterval: 15_000,
    // Balances of pairs that the user has left are dropped: else every order would read all of them again.
    gcTime: 15_000,
    meta: { money: 'balance' },
  })

/** What can be spent or sold of a coin. */
export const useSpotBalance = (coin: string, enabled: boolean) =>
  useAccountQuery(spotBalanceQuery(coin), enabled && coin !== '')

const pairFeesQuery = (base: string, quote: string) =>
  queryOptions({
    queryKey: ['spot', 'fees', base, quote],
    queryFn: async () => {
      // This address takes the pair without its slash: BTC and USDT become BTCUSDT.
      const fees = asRecord(await apiGet(`/tx/fees/resolved?symbol=${base}${quote}`))
      const active = fees.makerTakerActive === true || fees.makerTakerActive === 1
      const makerRate = exactNumber(fees.makerRate)
      const takerRate = exactNumber(fees.takerRate)
      // Both rates or neither. Null is a valid cached result, whereas React Query treats undefined
      // from a queryFn as a failure.
      return active && makerRate !== undefined && takerRate !== undefined ? { makerRate, takerRate } : null
    },
    staleTime: 300_000,
  })

export function useFees(base: string, quote: string): Fees {
  const signedIn = useSignedIn()
  const pair = useQuery({ ...pairFeesQuery(base, quote), enabled: signedIn && base !== '' && quote !== '' })
  // Null, still loading and failed all come out as undefined, so callers have a single case
  // without pair rates.
  return { spotRate: useFeeRate('spot'), makerTaker: pair.data ?? undefined }
}
