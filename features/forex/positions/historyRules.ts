/*
 * Holds the rules for closed trades apart from their drawing: which ones a filter keeps, what
 * colour a close reason gets, and what a set of trades adds up to.
 */
import { entryOf } from '#/core/answers/readAnswer'
import { fmtPrice, pnlTone } from '#/core/format/numbers'
import type { NumTone } from '#/core/ui/text'
import type { ForexClosedPosition } from '#/features/forex/forexRecords'

export const CLOSE_FILTERS = ['all', 'CLOSED', 'TAKE_PROFIT', 'STOP_LOSS', 'LIQUIDATED'] as const
export type CloseFilter = (typeof CLOSE_FILTERS)[number]

/**
 * A match on either the close reason or the status is enough.
 */
export const filterTrades = (trades: readonly ForexClosedPosition[], filter: CloseFilter) =>
  trades.filter(({ closeReason, status }) => filter === 'all' || closeReason === filter || status === filter)

const reasonTones: Record<string, NumTone> = { TAKE_PROFIT: 'up', STOP_LOSS: 'down', LIQUIDATION: 'down' }
/**
 * Reasons without an entry in the table are shown plain.
 */
export const reasonTone = ({ closeReason }: ForexClosedPosition): NumTone =>
  entryOf(reasonTones, closeReason) ?? 'plain'

/** Covers only the given trades, which are those in view. */
export function summaryOf(trades: readonly ForexClosedPosition[]) {
  const total = trades.reduce((sum, { realizedPnl }) => sum + realizedPnl, 0)
  // A trade that ends at exactly zero is no win but still counts as a trade. Results of 30, -10
  // and 0 give a total of 20 and one win in three, so 33%. With no trades the rate is a dash,
  // since 0 / 0 would read "NaN%".
  const wins = trades.filter(({ realizedPnl }) => realizedPnl > 0).length
  return {
    total: `${total > 0 ? '+' : ''}$${fmtPrice(total, 2).replaceAll(',', '')}`,
    tone: pnlTone(total),
    trades: String(trades.length),
    winRate: trades.length === 0 ? '—' : `${Math.round((wins / trades.length) * 100)}%`,
  }
}
