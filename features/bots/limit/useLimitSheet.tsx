import { useState } from 'react'
import type { BotListRow } from '#/features/bots/botRecords'
import { canRestartBot, canStartBot } from '#/features/bots/botRules'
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
  onRestarted?: (botId: string) => void
}

/** The sheet that asks for a spending limit. The screen itself holds it, so that a failed poll doesn't close it. */
export function useLimitSheet({ rows, titleOf, onRestarted }: Options) {
  const [asked, setAsked] = useState<Asked>()
  const state = rows?.find(({ instance }) => instance.id === asked?.row.instance.id)?.instance.state
  const canStart = asked?.mode === 'start' ? canStartBot(state) : canRestartBot(state)
  // Closes once the bot was started or archived meanwhile. A start that is still being validated may be refused.
  if (asked?.open && rows && !canStart && state !== 'VALIDATING') setAsked({ ...asked, open: false })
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
        onRestarted={onRestarted}
      />
    ),
  }
}
