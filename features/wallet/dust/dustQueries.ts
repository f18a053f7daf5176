import { queryOptions } from '@tanstack/react-query'
import { apiPost } from '#/core/api/client'
import { untilAnswered } from '#/core/api/queryClient'
import { readDustHistory, readDustList, readDustOutcome } from './dustRules'

export const loadDustList = async () => readDustList(await apiPost('/uc/dust/list'))
export const loadDustHistory = async () => readDustHistory(await apiPost('/uc/dust/history'))

export const dustListQuery = queryOptions({
  queryKey: ['wallet', 'dust-list'],
  queryFn: loadDustList,
  // No polling once there is a list: a new coin would appear ticked while the user is about to convert the others.
  refetchInterval: (query) => query.state.data === undefined && untilAnswered(query),
  meta: { money: true },
})

export const dustHistoryQuery = queryOptions({
  queryKey: ['wallet', 'dust-history'],
  queryFn: loadDustHistory,
  meta: { money: true },
})

export const convertDust = async (coins: readonly string[]) =>
  readDustOutcome(await apiPost('/uc/dust/convert', { coins: coins.join(',') }))
