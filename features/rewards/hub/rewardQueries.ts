import type { QueryClient } from '@tanstack/react-query'
import { accountRecord } from '#/core/api/accountQuery'
import { apiGet, apiPost } from '#/core/api/client'
import { getToken } from '#/core/api/token'
import { readOverview } from './rewardRecords'

export const rewardsQuery = accountRecord({
  queryKey: ['rewards', 'tasks'],
  ask: () => apiGet('/uc/rewards/tasks'),
  read: readOverview,
})

const underWay = new Map<string, Promise<void>>()

/**
 * Claims a task's reward. Asked for again while that runs, alone or with all others, it is sent only once; and once it is
 * paid the task counts as claimed, whatever the last answer said.
 */
export function claimReward(cache: QueryClient, taskId: string): Promise<void> {
  const token = getToken()
  const key = `${token} ${taskId}`
  const claim = underWay.get(key) ?? send().finally(() => underWay.delete(key))
  underWay.set(key, claim)
  return claim

  async function send() {
    await apiPost('/uc/rewards/claim', { taskId })
    // The next account may have a task of that number, too.
    if (getToken() !== token) return
    cache.setQueryData(
      rewardsQuery.queryKey,
      (overview) =>
        overview && {
          ...overview,
          tasks: overview.tasks.map((task) => (task.id === taskId ? { ...task, claimed: true } : task)),
        },
    )
  }
}

/** By what is known now. */
export const isClaimed = (cache: QueryClient, taskId: string): boolean =>
  cache.getQueryData(rewardsQuery.queryKey)?.tasks.find(({ id }) => id === taskId)?.claimed === true
