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

/** Claims a task's reward. "Claim" and "Claim all" at the same time send only one request for it. */
export function claimReward(taskId: string): Promise<unknown> {
  const key = `${getToken()} ${taskId}`
  const claim =
    underWay.get(key) ?? apiPost('/uc/rewards/claim', { taskId }).finally(() => underWay.delete(key))
  underWay.set(key, claim)
  return claim
}
