import { asRecord } from '#/core/answers/readAnswer'
import type { TFunction, TextIn, TextKey } from '#/core/texts/i18n'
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

const textKey = (key: TextIn<'social.copyTrading.unfollowChoice'>): TextKey =>
  `social.copyTrading.unfollowChoice.${key}`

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

export function unfollowOutcome({ mode, ...counts }: UnfollowResult): UnfollowOutcome {
  const { closed, cancelled, failed, openCopies } = counts
  if (mode === 'close_all') return { key: textKey('resultClosed'), values: { closed, cancelled }, failed }
  return openCopies > 0
    ? { key: textKey('resultKept'), values: { count: openCopies }, failed: 0 }
    : { key: textKey('resultStopped'), values: {}, failed: 0 }
}

export function unfollowResultText(t: TFunction, data: unknown, sent: UnfollowMode): string {
  const { key, values, failed } = unfollowOutcome(parseUnfollowResult(data, sent))
  const told = t(key, values)
  return failed > 0 ? `${told}\n\n${t(textKey('resultFailed'), { failed })}` : told
}

export function followRowUnfollowed(follow: CopyFollow | undefined): {
  unfollowed: boolean
  openCopies: number
} {
  if (follow?.openCopies === undefined) return { unfollowed: false, openCopies: 0 }
  return { unfollowed: !isCopying(follow), openCopies: readCount(follow.openCopies) }
}
