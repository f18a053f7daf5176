import { queryOptions, type QueryClient } from '@tanstack/react-query'
import { readBareList } from '#/core/answers/readAnswer'
import { accountList } from '#/core/api/accountQuery'
import { apiPost } from '#/core/api/client'
import { readPool, readPosition } from './poolRules'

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

/** What the account has staked in a pool so far, and got from it; undefined while nobody knows. */
export function standingIn(cache: QueryClient, poolId: number): string | undefined {
  const positions = cache.getQueryData(positionsQuery.queryKey)
  if (!positions) return undefined
  const position = positions.find(({ projectId }) => projectId === poolId)
  return position
    ? [position.stakedAmount, position.totalEverStaked, position.claimedReward].join(' ')
    : 'nothing'
}
