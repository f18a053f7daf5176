/*
 * Lets a signed-in user join a competition after confirming it in a dialog, and sends a signed-out
 * user to the login screen instead. `start` asks the question, a confirmed answer runs the join
 * action, and the action refreshes the cached competitions before it reports success.
 */
import { router } from 'expo-router'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { apiPost } from '#/core/api/client'
import { readNow } from '#/core/api/queryClient'
import { fmtAmount } from '#/core/format/numbers'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { competitionsQuery } from './competitionQueries'
import type { CompetitionItem } from './competitionRecords'

export function useJoinCompetition(competition: CompetitionItem) {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  const ask = useQuestion({ about: competition.id })
  const join = useAction({
    name: `join-competition ${competition.id}`,
    // The body of the answer isn't used; a post that doesn't throw counts as joined.
    send: async ({ id }: CompetitionItem): Promise<true> => {
      await apiPost('/uc/competition/join', { competitionId: id })
      return true
    },
    // The key is a prefix, so the list and the cached leaderboards are both marked stale.
    refresh: (cache) => cache.invalidateQueries({ queryKey: ['competitions'] }),
    // Finds out from a newly read list whether the join took effect, since the post's own answer
    // says nothing of it. Ids match because both sides come from `readCompetition`.
    lookUp: async ({ id }) => (await readNow(competitionsQuery)).some((one) => one.id === id && one.joined),
    // The card must say "Joined", too, by the time the dialog opens.
    successAfterRefresh: true,
    failureText: t('competitions.joinFailed'),
    title: ({ name }) => name,
    successText: () => t('competitions.joinedDesc'),
    successTitle: () => t('earn.launchpad.joined'),
    failureTitle: () => t('common.error'),
  })
  return {
    signedIn,
    busy: join.busy,
    start() {
      if (!signedIn) return router.push('/(auth)/login')
      const { name, prizePool, prizeUnit } = competition
      ask({
        title: t('competitions.joinTitle'),
        message: t('competitions.joinDesc', { name, prize: fmtAmount(prizePool, 2), coin: prizeUnit }),
        confirm: t('competitions.join'),
        onConfirm: () => join.run(competition),
      })
    },
  }
}
