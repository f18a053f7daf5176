import { queryOptions } from '@tanstack/react-query'
import { readBareList } from '#/core/answers/readAnswer'
import { accountList } from '#/core/api/accountQuery'
import { apiPost } from '#/core/api/client'
import { readPool, readPosition } from './poolRules'

/** Rewards come in all the time. */
const refetchInterval = 30_000

export const poolsQuery = queryOptions({
  queryKey: ['launchpool-pools'],
  queryFn: async () => readBareList(await apiPost('/uc/launchpool/list')).map(readPool),
  refetchInterval,
  meta: { money: true },
})

export const positionsQuery = accountList({
  queryKey: ['launchpool-positions'],
  ask: () => apiPost('/uc/launchpool/my-positions'),
  read: readPosition,
  refetchInterval,
})
