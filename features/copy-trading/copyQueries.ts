import { queryOptions, type QueryClient } from '@tanstack/react-query'
import { asRecord, readList } from '#/core/answers/readAnswer'
import { accountList, accountRecord } from '#/core/api/accountQuery'
import { apiGet, apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { futuresWalletQuery } from '#/core/balances/wallets'
import { readDecimal } from '#/core/format/amount'
import { everyRow, FULL_PAGE } from '#/core/lists/everyRow'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { PAGE_SIZE } from './copyPages'
import { isCopying, mapAccountOverview, mapCopyOrder, mapFollow, mapTrader, strictNumber } from './copyRows'

/** The paged lists extend these keys, so that invalidating one of these invalidates them, too. */
export const QK = {
  traders: ['copy-trading', 'traders'],
  following: ['copy-trading', 'my-following'],
  orders: ['copy-trading', 'my-orders'],
  balance: futuresWalletQuery.queryKey,
  account: ['copy-trading', 'account-overview'],
  detail: ['copy-trading', 'trader-detail'],
} as const

/** Sorted by the return of the last 30 days, best first. */
export async function fetchTraders(page: number) {
  const answer = await apiGet(
    `/uc/copy-trader/page?pageNo=${page}&pageSize=${PAGE_SIZE}&sort=30d_return&dir=desc&window=30`,
  )
  const total = strictNumber(asRecord(answer).total ?? undefined)
  // A trader without an id could neither be opened nor copied.
  const rows = readList(answer)
    .map(mapTrader)
    .filter(({ id }) => id !== '')
  return { rows, total: total >= 0 ? total : undefined }
}
export const tradersQuery = queryOptions({
  queryKey: QK.traders,
  queryFn: async () => (await fetchTraders(1)).rows,
})

export const followingQuery = accountList({
  queryKey: QK.following,
  ask: () => everyRow((pageNo) => apiPost('/uc/my-trader-list', { pageNo, pageSize: FULL_PAGE })),
  read: mapFollow,
})
export const copyOrdersQuery = accountList({
  queryKey: QK.orders,
  ask: () => apiPost('/uc/copy-trader/my-orders', { pageNo: 1, pageSize: 50 }),
  read: mapCopyOrder,
})
export const accountOverviewQuery = accountRecord({
  queryKey: QK.account,
  ask: () => apiPost('/uc/copy-trader/account-overview'),
  read: mapAccountOverview,
})
/** The USDT of the futures wallet, from which money is set aside for a trader. */
export const futuresUsdtQuery = queryOptions({ ...futuresWalletQuery, select: readDecimal })

export const useFollowing = () => useAccountQuery(followingQuery)

/** The traders whom the user copies, as far as that is known. */
export function useFollowedIds(): ReadonlySet<string> {
  const { data = [] } = useFollowing()
  return new Set(data.filter(isCopying).map(({ traderId }) => traderId))
}

/** Call this after copying began or ended, or may have: reads balances, positions and the traders again. */
export const copyingChanged = (cache: QueryClient): Promise<unknown> =>
  Promise.all([
    moneyMoved(cache),
    ...[QK.traders, QK.detail].map((queryKey) => cache.invalidateQueries({ queryKey })),
  ])
