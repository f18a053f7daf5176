/*
 * Keeps the sheets of a bot's page in one place: callers get functions that open them and the
 * element to render. Publishing holds its own copy of the strategy id and name, so that sheet
 * doesn't depend on the bot staying readable. The limit sheet reports a restarted bot back to
 * follow, which decides between moving there and a message.
 */
import { router, useNavigation } from 'expo-router'
import { useState } from 'react'
import { countMove } from '#/core/overlays/TouchRest'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { notifySuccess } from '#/core/ui/toast'
import type { BotDetail } from '#/features/bots/botRecords'
import { useLimitSheet } from '#/features/bots/limit/useLimitSheet'
import { useBotNames } from '#/features/bots/useBotNames'
import { PublishModal } from './PublishModal'

export type MonitorSheets = ReturnType<typeof useMonitorSheets>

/** The sheets of a bot's page. They keep what was typed while the bot can't be read. */
export function useMonitorSheets(bot: BotDetail | undefined) {
  const { t } = useTranslation()
  const { titleOf } = useBotNames()
  const screen = useNavigation()
  // Undefined means closed. The values are fixed at the moment of asking.
  const [publishing, setPublishing] = useState<{ strategyId: string; defaultName: string }>()
  const limit = useLimitSheet({ rows: bot && [bot], titleOf, onRestarted: follow })

  /** The bot that runs after a restart may be a new one. */
  function follow(id: string): void {
    // Someone who has already gone to another screen is told of the start instead of being pulled
    // away from there.
    if (!screen.isFocused())
      return notifySuccess(ofSubject(t('bots.create.started'), t('bots.list.idLabel', { id }), t))
    countMove()
    // Replacing means that going back doesn't return to the page of the earlier bot.
    return router.replace(`/bots/${id}`)
  }

  return {
    askLimit: limit.ask,
    askToPublish() {
      if (!bot?.strategy) return
      const { id, symbol } = bot.strategy
      // Trimming removes the blank left over when the title or the symbol is empty.
      setPublishing({ strategyId: id, defaultName: `${titleOf(bot)} ${symbol}`.trim() })
    },
    shown: (
      <>
        <PublishModal
          visible={publishing !== undefined}
          strategyId={publishing?.strategyId ?? ''}
          defaultName={publishing?.defaultName ?? ''}
          onClose={() => setPublishing(undefined)}
        />
        {limit.sheet}
      </>
    ),
  }
}
