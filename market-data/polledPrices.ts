import type { QueryKey, UseQueryOptions, UseQueryResult } from '@tanstack/react-query'
import { queryClient, type Readable } from '#/core/api/queryClient'
import { useQueryInFront } from '#/core/session/useQueryInFront'
import { useClock } from '#/core/ui/useClock'

/**
 * For prices that are polled every few seconds, without a socket: they count as unknown when no answer has confirmed
 * them for this long. What belongs to the account is read with `useAccountQuery`.
 */
const OUTLIVES_MS = 30_000
const isOld = (readAt: number, now: number) => now - readAt > OUTLIVES_MS

/** Pauses while another screen lies above. Of an `old` answer, names may still be shown, but no prices. */
export function usePolledPrices<Answer, Key extends QueryKey>(
  options: UseQueryOptions<Answer, Error, Answer, Key>,
): { query: UseQueryResult<Answer>; old: boolean } {
  const query = useQueryInFront(options)
  const { dataUpdatedAt } = query
  return { query, old: useClock((now) => isOld(dataUpdatedAt, now)) }
}

/** For rows that each show one price of an answer: they render only when it gets too old, or comes again. */
export const usePricesOld = (queryKey: QueryKey): boolean =>
  useClock((now) => isOld(queryClient.getQueryState(queryKey)?.dataUpdatedAt ?? 0, now))

/** For event handlers: a phone that was away may still show the price of an hour ago for a moment. */
export function latestPrices<Answer, Key extends QueryKey>({ queryKey }: Readable<Answer, Key>) {
  const state = queryClient.getQueryState<Answer>(queryKey)
  return !state || isOld(state.dataUpdatedAt, Date.now()) ? undefined : state.data
}
