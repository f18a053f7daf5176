/*
 * Provides the hooks behind the claim buttons, one for a single reward and one for all ready ones.
 * Both first ask the user and start an action only on confirmation; the action sends the claims
 * through claimReward and refreshes with moneyMoved. Where a claim's outcome is unclear, the tasks
 * are read again and their claimed flags decide. The fixed name of the joint run links the two
 * hooks, so single buttons are busy while it lasts.
 */
import { useIsRunning } from '#/core/actions/running'
import { ifReadable } from '#/core/actions/unconfirmed'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { ApiError, holdSession } from '#/core/api/client'
import { actionFailure } from '#/core/api/failure'
import { readNow } from '#/core/api/queryClient'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { fmtCoins } from '#/core/format/numbers'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { claimReward, rewardsQuery } from './rewardQueries'
import type { RewardTask } from './rewardRecords'
import { isClaimable } from './rewardRules'

const CLAIM_ALL = 'claim-all-rewards'

export function useClaim(task: RewardTask, onClaimed: () => void) {
  const { t } = useTranslation()
  // The key holds the claimable state as well as the id, so it changes once the reward is claimed,
  // for instance from "11 true" to "11 false".
  const ask = useQuestion({ about: `${task.id} ${isClaimable(task)}` })
  const claim = useAction({
    name: `claim-reward ${task.id}`,
    send: async ({ id }: RewardTask): Promise<true> => {
      await claimReward(id)
      return true
    },
    refresh: moneyMoved,
    busyUntilRefreshed: true,
    // Looks for this very task among freshly asked records; a task that is gone from the list
    // counts as not claimed.
    lookUp: async ({ id }) => (await readNow(rewardsQuery)).tasks.some((one) => one.id === id && one.claimed),
    failureText: t('rewards.claimFailed'),
    title: ({ name }) => name,
    successText: (_answer, _task, isHere) => (isHere ? undefined : t('earn.rewards.claimed')),
    failureTitle: () => t('common.error'),
    onSuccess: onClaimed,
  })
  const isClaimingAll = useIsRunning(CLAIM_ALL)
  return {
    busy: claim.busy || isClaimingAll,
    ask() {
      const { name, reward, rewardUnit: unit } = task
      ask({
        title: t('rewards.confirmTitle'),
        message: t('rewards.confirmDesc', { reward: fmtCoins(reward, 4), unit, name }),
        confirm: t('rewards.claim'),
        onConfirm: () => claim.run(task),
      })
    },
  }
}

interface Run {
  /**
   * Includes claims that failed at first but turned out to be claimed when the tasks were read
   * again.
   */
  claimed: number
  /** What failed, and why. */
  refused: string[]
}

/** Claims several rewards one after the other. A failure doesn't stop the rest, unless the session is refused. */
export function useClaimAll(onClaimed: () => void) {
  const { t } = useTranslation()
  const ask = useQuestion()
  const claim = useAction({
    name: CLAIM_ALL,
    async send(tasks: RewardTask[]): Promise<Run> {
      let claimed = 0
      const refused = new Map<string, string>()
      const needSameSession = holdSession(Infinity)
      for (const { id, name } of tasks)
        try {
          // Checked before each claim, since the session could change between two requests. It
          // stands inside the try, so its failure is sorted like that of a claim.
          needSameSession()
          await claimReward(id)
          claimed++
        } catch (failure) {
          // The session is refused, so the rest would fail, too.
          if (failure instanceof ApiError && failure.isAuthError) throw failure
          // Keyed by id so that the second reading can take single entries out again.
          refused.set(id, `${name}: ${actionFailure(failure, t('rewards.claimFailed'), t)}`)
        }
      // A claim whose answer was lost, now or at the last press, may have gone through.
      const now = refused.size > 0 ? await ifReadable(readNow(rewardsQuery)) : undefined
      // delete returns true only for a task that was noted as failed, so successes aren't counted
      // twice. With three tasks and one lost answer, claimed is 2 and refused holds one entry; if
      // that task now reads as claimed, the result is 3 and none. Without a readable answer the
      // failures stay.
      for (const task of now?.tasks ?? []) if (task.claimed && refused.delete(task.id)) claimed++
      return { claimed, refused: [...refused.values()] }
    },
    refresh: moneyMoved,
    busyUntilRefreshed: true,
    failureText: t('rewards.claimFailed'),
    title: () => t('rewards.claimAll'),
    successText: ({ claimed }, _tasks, isHere) => (isHere || claimed === 0 ? undefined : t('rewards.nice')),
    onSuccess({ claimed, refused }) {
      // A partly successful run does both: it lists the failures and still reports the claims.
      if (refused.length > 0) showAlert(t('common.error'), refused.join('\n'))
      if (claimed > 0) onClaimed()
    },
    failureTitle: () => t('common.error'),
  })
  return {
    busy: claim.busy,
    ask: (tasks: RewardTask[]) =>
      ask({
        title: t('rewards.claimAllTitle'),
        message: t('rewards.claimAllDesc', { n: tasks.length }),
        confirm: t('rewards.claimAll'),
        onConfirm: () => claim.run(tasks),
      }),
  }
}
