import { accountRecord } from '#/core/api/accountQuery'
import { apiGet, apiPost } from '#/core/api/client'
import { getToken } from '#/core/api/token'
import { readOverview } from './rewardRecords'

export const rewardsQuery = accountRecord({
  queryKey: ['rewards', 'tasks'],
  ask: () => apiGet('/uc/rewards/tasks'),
  read: readOverview,
})

const underWay = new Map<string, Promise<unknown>>()

/** Claims a task's reward. Asked for again while that runs, alone or with all others, it is sent only once. */
export function claimReward(taskId: string): Promise<unknown> {
  const key = `${getToken()} ${taskId}`
  const claim =
    underWay.get(key) ?? apiPost('/uc/rewards/claim', { taskId }).finally(() => underWay.delete(key))
  underWay.set(key, claim)
  return claim
}
