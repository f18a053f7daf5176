import { router, useFocusEffect, useNavigation } from 'expo-router'
import { useCallback, useState } from 'react'
import type { BotListRow } from '#/features/bots/botRecords'
import { canRestartBot, canStartBot } from '#/features/bots/botRules'
import { openWebhook } from '#/features/bots/webhook/openWebhook'
import { BotReserveSheet } from './BotReserveSheet'
import type { ReserveMode } from './useReserve'

interface Asked {
  row: BotListRow
  mode: ReserveMode
  open: boolean
}

interface Options {
  /** The screen's bots as they are now; undefined while they can't be read. */
  rows: readonly BotListRow[] | undefined
  titleOf: (row: BotListRow) => string
  /** Leads to the bot that runs after a restart. Without it, only a signal bot is shown. */
  onRestarted?: (botId: string) => void
}

/** The sheet that asks for a spending limit. The screen itself holds it, so that a failed poll doesn't close it. */
export function useLimitSheet({ rows, titleOf, onRestarted }: Options) {
  const screen = useNavigation()
  const [asked, setAsked] = useState<Asked>()
  const [signalBot, setSignalBot] = useState<string>()
  const state = rows?.find(({ instance }) => instance.id === asked?.row.instance.id)?.instance.state
  const canStart = asked?.mode === 'start' ? canStartBot(state) : canRestartBot(state)
  // Closes once the bot was started or archived meanwhile. A start that is still being validated may be refused.
  if (asked?.open && rows && !canStart && state !== 'VALIDATING') setAsked({ ...asked, open: false })

  function follow(botId: string): void {
    const isNewSignalBot = asked?.row.strategy?.type === 'SIGNAL' && asked.row.instance.id !== botId
    if (isNewSignalBot) setSignalBot(botId)
    if (!isNewSignalBot || !screen.isFocused()) onRestarted?.(botId)
  }
  // A signal bot that takes the place of a stopped one has another address and no key yet: it refuses every signal until
  // its source has both. Their page waits while another screen lies above, or the sheet is open for another bot.
  const isAsking = asked?.open
  useFocusEffect(
    useCallback(() => {
      if (signalBot === undefined || isAsking) return
      setSignalBot(undefined)
      if (onRestarted) onRestarted(signalBot)
      else router.push(`/bots/${signalBot}`)
      openWebhook(signalBot)
    }, [signalBot, isAsking, onRestarted]),
  )

  return {
    ask: (row: BotListRow, mode: ReserveMode) => setAsked({ row, mode, open: true }),
    sheet: asked && (
      <BotReserveSheet
        key={asked.row.instance.id}
        visible={asked.open}
        row={asked.row}
        mode={asked.mode}
        title={titleOf(asked.row)}
        // An answer that comes late must not close what was opened since.
        onClose={() => setAsked((now) => (now === asked ? { ...asked, open: false } : now))}
        onRestarted={follow}
      />
    ),
  }
}
