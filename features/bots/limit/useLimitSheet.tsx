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
  /** As they are now; undefined while they can't be read. */
  rows: readonly BotListRow[] | undefined
  titleOf: (row: BotListRow) => string
  onRestarted?: (botId: string) => void
}

/** The question for a spending limit, for screens that start bots. Held by the screen, it outlasts a lost poll. */
export function useLimitSheet({ rows, titleOf, onRestarted }: Options) {
  const [asked, setAsked] = useState<Asked>()
  const state = rows?.find(({ instance }) => instance.id === asked?.row.instance.id)?.instance.state
  const canStart = asked?.mode === 'start' ? canStartBot(state) : canRestartBot(state)
  // Started or put away meanwhile, there is nothing left to ask. While it is looked at, the start may still be refused.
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
