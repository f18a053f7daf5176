/*
 * Describes the reads behind the dashboard's cards, each pairing a request with its reader from
 * the rules. The keys share the first part `account`, so one key prefix matches them together.
 */
import { queryOptions } from '@tanstack/react-query'
import { needList } from '#/core/answers/readAnswer'
import { accountList } from '#/core/api/accountQuery'
import { apiGet, apiPost } from '#/core/api/client'
import { readRecentEntry, readRecentOrder, readTodayPnl } from './dashboardRules'

/**
 * Both the page size asked for and the limit of the cut, so a card stays at five rows even if an
 * answer holds more.
 */
const LATEST = 5

export const todayPnlQuery = queryOptions({
  queryKey: ['account', 'dashboard-pnl-today'],
  queryFn: async () => readTodayPnl(await apiGet('/uc/dashboard/pnl-today')),
  staleTime: 30_000,
  meta: { money: true },
})

export const recentOrdersQuery = accountList({
  queryKey: ['account', 'dashboard-recent-orders'],
  ask: async () => needList(await apiGet(`/tx/spot/history?pageNo=1&pageSize=${LATEST}`)).slice(0, LATEST),
  read: readRecentOrder,
})

export const recentEntriesQuery = accountList({
  queryKey: ['account', 'dashboard-recent-tx'],
  ask: async () =>
    needList(await apiPost('/uc/wallet-log/page', { pageNo: 1, pageSize: LATEST })).slice(0, LATEST),
  read: readRecentEntry,
})
