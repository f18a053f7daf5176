import { asRecord } from '#/core/answers/readAnswer'
import type { TFunction, TextKey } from '#/core/texts/i18n'
import { isCopying, strictNumber, type CopyFollow } from '#/features/copy-trading/copyRows'

/** What becomes of the positions that were copied so far. */
export type UnfollowMode = 'keep_positions' | 'close_all'

export interface UnfollowResult {
  mode: UnfollowMode
  /** Copied orders that were still waiting. */
  cancelled: number
  closed: number
  failed: number
  openCopies: number
}

const readCount = (value: unknown): number => {
  const count = Math.floor(strictNumber(value))
  return count > 0 && Number.isFinite(count) ? count : 0
}

export function parseUnfollowResult(data: unknown, sent: UnfollowMode): UnfollowResult {
  const row = asRecord(data)
  return {
    mode: row.mode === 'close_all' || row.mode === 'keep_positions' ? row.mode : sent,
    cancelled: readCount(row.cancelledCount),
    closed: readCount(row.closedCount),
    failed: readCount(row.failedCount),
    openCopies: readCount(row.openCopies),
  }
}

export interface UnfollowOutcome {
  key: TextKey
  values: Record<string, number>
  /** Positions that are still at risk, although they were to be closed. */
  failed: number
}

export function unfollowOutcome(result: UnfollowResult): UnfollowOutcome {
  const { mode, closed, cancelled, failed, openCopies: count } = result
  if (mode === 'close_all')
    return {
      key: 'social.copyTrading.unfollowChoice.resultClosed',
      values: { closed, cancelled },
      failed,
    }
  return count > 0
    ? { key: 'social.copyTrading.unfollowChoice.resultKept', values: { count }, failed: 0 }
    : { key: 'social.copyTrading.unfollowChoice.resultStopped', values: {}, failed: 0 }
}

export function unfollowResultText(t: TFunction, data: unknown, sent: UnfollowMode): string {
  const { key, values, failed } = unfollowOutcome(parseUnfollowResult(data, sent))
  const told = t(key, values)
  return failed > 0 ? `${told}\n\n${t('social.copyTrading.unfollowChoice.resultFailed', { failed })}` : told
}

/** Whether the trader is only listed because copied positions are still open, and how many of them. */
export const followRowUnfollowed = (follow: CopyFollow | undefined) => ({
  unfollowed: follow !== undefined && !isCopying(follow),
  openCopies: readCount(follow?.openCopies),
})
