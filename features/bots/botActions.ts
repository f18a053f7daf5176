import { useIsRunning } from '#/core/actions/running'
import { useAction, type Action } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { actionFailure, outcomeUnknown } from '#/core/api/failure'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { botsChanged } from './botQueries'
import { archiveActionKind, buildRestartBotParams, type LimitFields } from './botRules'

/** One thing at a time for each bot, from whichever screen. */
const nameOf = (botId: string) => `bot ${botId}`
export const useIsActing = (botId: string): boolean => useIsRunning(nameOf(botId))

type BotAction<Input, Answer> = Omit<
  Action<Input, Answer>,
  'name' | 'refresh' | 'closedUntilRead' | 'title' | 'typed' | 'clearForm'
>

/** What is done to one bot. Its buttons stay closed until they show what it has become. */
function useBotAction<Input, Answer>(botId: string, action: BotAction<Input, Answer>) {
  const { t } = useTranslation()
  return useAction({
    ...action,
    name: nameOf(botId),
    refresh: botsChanged,
    closedUntilRead: true,
    title: () => t('bots.list.idLabel', { id: botId }),
  })
}

/** Failures come as a dialog. Only a refusal is called one: without an answer it may have been done. */
export function useFailureAlert(title: string, failed: string, heading: string) {
  const { t } = useTranslation()
  return (failure: unknown) => {
    showAlert(outcomeUnknown(failure) ? heading : title, actionFailure(failure, failed, t))
    return ''
  }
}

/** Begins a draft, with a spending limit, or goes on with a paused bot. */
export function useStartBot(botId: string, action: Partial<BotAction<LimitFields, unknown>> = {}) {
  const { t } = useTranslation()
  return useBotAction(botId, {
    send: (limit: LimitFields) => apiPost('/tx/bot/start', { botId, ...limit }),
    failed: t('bots.actions.startFailed'),
    ...action,
  })
}

/** The answer may name another bot, which goes on in the place of this one. */
export function useRestartBot(botId: string, action: Partial<BotAction<LimitFields, unknown>> = {}) {
  const { t } = useTranslation()
  return useBotAction(botId, {
    send: (limit: LimitFields) => apiPost('/tx/bot/restart', buildRestartBotParams(botId, limit)),
    failed: t('bots.actions.restartFailed'),
    ...action,
  })
}

export function useStopBot(botId: string) {
  const { t } = useTranslation()
  const failed = t('bots.actions.stopFailed')
  return useBotAction(botId, {
    send: () => apiPost('/tx/bot/stop', { botId }),
    failed,
    onFailed: useFailureAlert(t('bots.actions.stopFailedTitle'), failed, t('bots.actions.stopBot')),
  })
}

/** Puts a bot away whose run is over, or deletes a draft. */
export function useArchiveBot(botId: string, state: string, moveOn?: () => void) {
  const { t } = useTranslation()
  const kind = archiveActionKind(state) ?? 'archive'
  const failed = t(kind === 'delete' ? 'bots.actions.deleteFailed' : 'bots.actions.archiveFailed')
  return useBotAction(botId, {
    send: () => apiPost('/tx/bot/archive', { botId }),
    failed,
    moveOn,
    onFailed: useFailureAlert(
      t(kind === 'delete' ? 'bots.actions.deleteFailedTitle' : 'bots.actions.archiveFailedTitle'),
      failed,
      t(kind === 'delete' ? 'bots.actions.deleteBot' : 'bots.actions.archiveBot'),
    ),
  })
}
