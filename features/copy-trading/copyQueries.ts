import { queryOptions, useQuery, type QueryClient } from '@tanstack/react-query'
import { asRecord, readList } from '#/core/answers/readAnswer'
import { apiGet, apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { readDecimal } from '#/core/format/amount'
import { useSignedIn } from '#/core/session/session'
import { futuresWalletQuery } from '#/features/futures/futuresQueries'
import { mapAccountOverview, mapCopyOrder, mapFollow, mapTrader, strictNumber } from './copyRows'

/** The paged lists begin with the same keys: what makes one old makes the other old, too. */
export const QK = {
  traders: ['copy-traders'],
  following: ['copy-my-following'],
  orders: ['copy-my-orders'],
  balance: futuresWalletQuery.queryKey,
  account: ['copy-account-overview'],
  detail: ['copy-trader-detail'],
} as const

/** Best 30 days first. */
export async function fetchTraders(page: number) {
  const answer = await apiGet(
    `/uc/copy-trader/page?pageNo=${page}&pageSize=20&sort=30d_return&dir=desc&window=30`,
  )
  const total = Array.isArray(answer) ? NaN : strictNumber(asRecord(answer).total)
  // Nobody could open or copy a trader without a number.
  const rows = readList(answer)
    .map(mapTrader)
    .filter(({ id }) => Number.isFinite(id))
  return { rows, total: total >= 0 ? total : undefined }
}
export const tradersQuery = queryOptions({
  queryKey: QK.traders,
  queryFn: async () => (await fetchTraders(1)).rows,
})

const latest = { pageNo: 1, pageSize: 50 }

export const followingQuery = queryOptions({
  queryKey: QK.following,
  queryFn: async () => readList(await apiPost('/uc/my-trader-list', latest)).map(mapFollow),
  meta: { money: true },
})
export const copyOrdersQuery = queryOptions({
  queryKey: QK.orders,
  queryFn: async () => readList(await apiPost('/uc/copy-trader/my-orders', latest)).map(mapCopyOrder),
  meta: { money: true },
})
export const accountOverviewQuery = queryOptions({
  queryKey: QK.account,
  queryFn: async () => mapAccountOverview(await apiPost('/uc/copy-trader/account-overview')),
  meta: { money: true },
})
/** What may be set aside for a trader. */
export const futuresUsdtQuery = queryOptions({
  ...futuresWalletQuery,
  select: readDecimal,
  refetchInterval: false,
})

export const useFollowing = () => useQuery({ ...followingQuery, enabled: useSignedIn() })

/** The traders whom the user copies. Nobody while that is not known: the exchange refuses a second time. */
export function useFollowedIds(): ReadonlySet<number> {
  const { data = [] } = useFollowing()
  return new Set(data.map(({ traderId }) => traderId))
}

/** After copying began or ended, or may have: money, positions, and how many copy a trader. */
export const copyingChanged = (cache: QueryClient): Promise<unknown> =>
  Promise.all([
    moneyMoved(cache),
    ...[QK.traders, QK.detail].map((queryKey) => cache.invalidateQueries({ queryKey })),
  ])
