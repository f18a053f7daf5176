/*
 * Defines how a trader's profile and history are fetched, mapped and cached. An empty id disables
 * both queries.
 */
import { queryOptions } from '@tanstack/react-query'
import { apiGet } from '#/core/api/client'
import { QK } from '#/features/copy-trading/copyQueries'
import { mapHistory, mapProfile } from './traderRows'

// Everybody sees the same, so the requests carry no session.
const ask = (page: string, id: string, more = '') =>
  apiGet(`/uc/copy-trader/${page}?traderId=${encodeURIComponent(id)}${more}`, { skipAuth: true })

export const traderQuery = (id: string) =>
  queryOptions({
    queryKey: [...QK.detail, id],
    queryFn: async () => {
      // A missing trader becomes null, because the query library does not accept undefined as
      // data. The screen reads null as 'not found'.
      const answer = await ask('detail', id)
      return answer == null ? null : mapProfile(answer)
    },
    enabled: id !== '',
  })

export const traderHistoryQuery = (id: string) =>
  queryOptions({
    queryKey: ['copy-trading', 'trader-perf', id],
    queryFn: async () => mapHistory(await ask('perf-history', id, '&days=30')),
    enabled: id !== '',
  })
