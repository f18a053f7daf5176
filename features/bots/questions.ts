import { useQuestion } from '#/core/actions/useQuestion'
import { useTranslation } from '#/core/texts/i18n'
import { useArchiveBot, useStopBot } from './botActions'
import type { BotInstance, BotListRow } from './botRecords'
import { archiveActionKind, STOPPABLE_STATES } from './botRules'

/**
 * Asks before a bot is stopped. The questions name the bot by its number: several may trade the same pair, and another one
 * may have moved under the finger.
 */
export function useStopQuestion({ instance, strategy }: BotListRow, stopLabel: string): () => void {
  const { t } = useTranslation()
  const { id, state } = instance
  const holdsPositions = strategy?.type === 'FUTURES_GRID'
  const stop = useStopBot(id)
  const ask = useQuestion({ about: `${id} ${STOPPABLE_STATES.has(state)}` })
  return () =>
    ask({
      title: t('bots.actions.stopTitle'),
      message: [
        t('bots.list.idLabel', { id }),
        t('bots.monitor.stopBody'),
        ...(holdsPositions ? [t('bots.monitor.stopFutures')] : []),
      ].join('\n\n'),
      confirm: stopLabel,
      danger: true,
      onConfirm: () => stop.run(undefined),
    })
}

/** Asks before a bot is archived, or a draft deleted. */
export function useArchiveQuestion({ id, state }: BotInstance, moveOn?: () => void): () => void {
  const { t } = useTranslation()
  const archive = useArchiveBot(id, state, moveOn)
  const kind = archiveActionKind(state)
  const ask = useQuestion({ about: `${id} ${kind}` })
  const isDraft = kind === 'delete'
  return () =>
    ask({
      title: t(isDraft ? 'bots.actions.deleteTitle' : 'bots.actions.archiveTitle'),
      message: [
        t('bots.list.idLabel', { id }),
        t(isDraft ? 'bots.actions.deleteDesc' : 'bots.actions.archiveDesc'),
      ].join('\n\n'),
      confirm: t(isDraft ? 'common.delete' : 'bots.actions.archive'),
      danger: true,
      onConfirm: () => archive.run(undefined),
    })
}
