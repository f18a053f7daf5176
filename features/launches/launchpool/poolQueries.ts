import { queryOptions } from '@tanstack/react-query'
import { readBareList } from '#/core/answers/readAnswer'
import { accountList } from '#/core/api/accountQuery'
import { apiPost } from '#/core/api/client'
import { readPool, readPosition, type LaunchpoolPosition } from './poolRules'

/** Rewards come in all the time. */
const refetchInterval = 30_000

export const poolsQuery = queryOptions({
  queryKey: ['launches', 'launchpool-pools'],
  queryFn: async () => readBareList(await apiPost('/uc/launchpool/list')).map(readPool),
  refetchInterval,
  meta: { money: true },
})

export const positionsQuery = accountList({
  queryKey: ['launches', 'launchpool-positions'],
  ask: () => apiPost('/uc/launchpool/my-positions'),
  read: readPosition,
  refetchInterval,
})

/** Reads one figure of the user's position in a pool; 0 without a position. */
export const figureOf =
  (poolId: number, figure: 'stakedAmount' | 'claimedReward') => (positions: LaunchpoolPosition[]) =>
    positions.find(({ projectId }) => projectId === poolId)?.[figure] ?? 0
