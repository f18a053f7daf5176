import { fmtPrice } from '#/core/format/numbers'
import type { NumTone } from '#/core/ui/text'
import type { ForexAccount } from '#/features/forex/forexRecords'

/** 0 stands for no position, not for an account that is lost. */
export const levelText = (level: number): string => (level === 0 ? '—' : `${level.toFixed(1)}%`)

export function levelTone(level: number): NumTone {
  if (level === 0) return 'muted'
  return level > 150 ? 'up' : level > 100 ? 'muted' : 'down'
}

export const winRate = ({
  totalTrades,
  winningTrades,
}: Pick<ForexAccount, 'totalTrades' | 'winningTrades'>) =>
  fmtPrice(totalTrades > 0 ? (winningTrades / totalTrades) * 100 : 0, 1)
