/*
 * Reads the unread count and the traders to copy from the server. Trader rows go through
 * mapHomeTrader first, so the filter in fetchTopTraders sees numbers and texts with defaults, not
 * raw fields.
 */
import { queryOptions } from '@tanstack/react-query'
import { firstPresent, readList, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { apiFetch, isSuccess } from '#/core/api/client'

export const unreadCountQuery = queryOptions({
  queryKey: ['notifications', 'unread-count'],
  queryFn: async () => readNumber((await apiFetch('/uc/notifications/unread-count')).data),
  refetchInterval: 60_000,
})

export interface HomeTrader {
  publicId: string
  nickname: string
  verified: boolean
  followersCount: number
  /** In percent. */
  thirtyDayReturn: number
}

/**
 * The return is rounded to two decimals: a profit of 12.345 on 1000 gives 123.45, rounded to 123,
 * so 1.23 percent.
 */
export function mapHomeTrader(row: ServerRecord): HomeTrader {
  const profit = readNumber(row.windowed_pnl)
  const managed = readNumber(row.aum)
  // A profit of 0 may mean a flat month or no trading; with trades it counts as 0 percent, without
  // them the lifetime figure is used.
  const active = profit !== 0 || readNumber(row.windowed_trades) > 0
  return {
    publicId: readText(row.publicId) || readText(row.public_id),
    nickname: readText(row.nickname) || 'Trader',
    verified: readNumber(row.status) === 1,
    followersCount: readNumber(firstPresent(row, 'follower_count', 'followersCount')),
    thirtyDayReturn:
      active && managed > 0
        ? Math.round((profit / managed) * 10_000) / 100
        : readNumber(row.lifetime_30d_return),
  }
}

/** Up to three of the best traders to copy. Everybody sees the same, so the request needs no session. */
export async function fetchTopTraders(): Promise<HomeTrader[]> {
  const path = '/uc/copy-trader/page?pageNo=1&pageSize=12&sort=30d_return&dir=desc&window=30'
  const answer = await apiFetch(path, { skipAuth: true })
  // Filtering comes before the cut, so unfit rows take none of the three places.
  return (isSuccess(answer) ? readList(answer.data) : [])
    .map(mapHomeTrader)
    .filter((trader) => trader.publicId !== '' && trader.verified && trader.thirtyDayReturn > 0)
    .slice(0, 3)
}

export const topTradersQuery = queryOptions({
  queryKey: ['markets', 'best-traders'],
  queryFn: fetchTopTraders,
  staleTime: 300_000,
})
