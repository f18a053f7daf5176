import { queryOptions, type QueryClient } from '@tanstack/react-query'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { readBareList } from '#/core/format/lenient'
import { readPool, readPosition } from './poolRules'

/** Rewards come in all the time. */
const refetchInterval = 30_000

export const poolsQuery = queryOptions({
  queryKey: ['launchpool-pools'],
  queryFn: async () => readBareList(await apiPost('/uc/launchpool/list')).map(readPool),
  refetchInterval,
})

export const positionsQuery = queryOptions({
  queryKey: ['launchpool-positions'],
  queryFn: async () => readBareList(await apiPost('/uc/launchpool/my-positions')).map(readPosition),
  refetchInterval,
})

export const poolsMoved = (cache: QueryClient): Promise<unknown> =>
  Promise.all([
    moneyMoved(cache),
    cache.invalidateQueries(positionsQuery),
    cache.invalidateQueries(poolsQuery),
  ])
