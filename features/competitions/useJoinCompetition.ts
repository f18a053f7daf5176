import { router } from 'expo-router'
import { alertFailure } from '#/core/actions/alertFailure'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { apiPost } from '#/core/api/client'
import { readNow } from '#/core/api/queryClient'
import { fmtAmount } from '#/core/format/numbers'
import { showAlert } from '#/core/overlays/alert'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { competitionsQuery } from './competitionQueries'
import type { CompetitionItem } from './competitionRecords'

export function useJoinCompetition(competition: CompetitionItem) {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  const ask = useQuestion({ about: competition.id })
  const title = t('competitions.joinTitle')
  const join = useAction({
    name: `join-competition ${competition.id}`,
    send: async ({ id }: CompetitionItem): Promise<true> => {
      await apiPost('/uc/competition/join', { competitionId: id })
      return true
    },
    refresh: (cache) => cache.invalidateQueries({ queryKey: ['competitions'] }),
    lookUp: async ({ id }) => (await readNow(competitionsQuery)).some((one) => one.id === id && one.joined),
    // The card has to say it, too, when the good news is told.
    readsFirst: true,
    failed: t('competitions.joinFailed'),
    title: ({ name }) => name,
    told: (_answer, { name }, isHere) => (isHere ? undefined : `${name}: ${t('earn.launchpad.joined')}`),
    moveOn: () => showAlert(t('earn.launchpad.joined'), t('competitions.joinedDesc')),
    onFailed: alertFailure(title, t('competitions.joinFailed'), t),
  })
  return {
    signedIn,
    busy: join.busy,
    start() {
      if (!signedIn) return router.push('/(auth)/login')
      const { name, prizePool, prizeUnit } = competition
      ask({
        title,
        message: t('competitions.joinDesc', { name, prize: fmtAmount(prizePool, 2), coin: prizeUnit }),
        confirm: t('competitions.join'),
        onConfirm: () => join.run(competition),
      })
    },
  }
}
