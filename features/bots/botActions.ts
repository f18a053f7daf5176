import type { Action } from '#/core/actions/actionOptions'
import { useIsRunning } from '#/core/actions/running'
import { useAction } from '#/core/actions/useAction'
import { asRecord, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { botsChanged, fetchBots } from './botQueries'
import type { BotListRow } from './botRecords'
import { archiveActionKind, buildRestartBotParams, canStartBot, type LimitFields } from './botRules'
import { hasStarted, placeBot } from './placeBot'

/** Starting, restarting, stopping and archiving a bot share this name, so that only one of them runs at a time. */
const nameOf = (botId: string) => `bot ${botId}`
export const useIsActing = (botId: string): boolean => useIsRunning(nameOf(botId))

type BotAction<Input, Answer> = Pick<
  Action<Input, Answer>,
  'send' | 'lookUp' | 'failureText' | 'failureTitle' | 'onSuccess' | 'moveOn'
> & { safeToRepeat?: () => boolean }

/** An action on one bot; `deed` names it: "Stop bot". The bot's buttons stay disabled until its new state was read. */
function useBotAction<Input, Answer>(botId: string, deed: string, action: BotAction<Input, Answer>) {
  const { t } = useTranslation()
  return useAction({
    ...action,
    name: nameOf(botId),
    refresh: botsChanged,
    busyUntilRefreshed: true,
    title: () => ofSubject(deed, `#${botId}`, t),
  })
}

/** Starts a draft, which may get a spending limit, or resumes a paused bot. */
export function useStartBot(botId: string, action: Partial<BotAction<LimitFields, unknown>>) {
  const { t } = useTranslation()
  return useBotAction(botId, t('bots.actions.startBot'), {
    send: (limit: LimitFields) => apiPost('/tx/bot/start', { botId, ...limit }),
    async lookUp(limit) {
      const bot = (await fetchBots()).find(({ instance }) => instance.id === botId)?.instance
      return bot && !canStartBot(bot.state) && (!limit.reserveAmount || hasStarted(bot, limit))
    },
    failureText: t('bots.actions.startFailed'),
    ...action,
  })
}

/** Restarts a bot whose run is over. The answer is the id of the bot that runs now, which may be a new one. */
export function useRestartBot(
  { instance: { id: botId }, strategy }: BotListRow,
  action: Partial<BotAction<LimitFields, string>>,
) {
  const { t } = useTranslation()
  return useBotAction(botId, t('bots.actions.restartBot'), {
    async send(limit: LimitFields, press) {
      const sent = buildRestartBotParams(botId, limit)
      const place = async () => readText(asRecord(await apiPost('/tx/bot/restart', sent)).botId)
      return strategy ? (await placeBot(press, { sent, strategy, place })).id : place()
    },
    failureText: t('bots.actions.restartFailed'),
    ...action,
  })
}

export function useStopBot(botId: string) {
  const { t } = useTranslation()
  return useBotAction(botId, t('bots.actions.stopBot'), {
    safeToRepeat: () => true,
    send: () => apiPost('/tx/bot/stop', { botId }),
    failureText: t('bots.actions.stopFailed'),
    failureTitle: () => t('bots.actions.stopFailedTitle'),
  })
}

/** Archives a bot whose run is over, or deletes a draft. */
export function useArchiveBot(botId: string, state: string, moveOn?: () => void) {
  const { t } = useTranslation()
  const kind = archiveActionKind(state) ?? 'archive'
  return useBotAction(botId, t(`bots.actions.${kind}Bot`), {
    safeToRepeat: () => true,
    send: () => apiPost('/tx/bot/archive', { botId }),
    failureText: t(`bots.actions.${kind}Failed`),
    moveOn,
    failureTitle: () => t(`bots.actions.${kind}FailedTitle`),
  })
}
