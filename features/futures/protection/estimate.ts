import { readAmount } from '#/core/format/amount'
import { fmtAmount, fmtPrice } from '#/core/format/numbers'
import { isCoinM, isLong, totalMarginOf } from '#/features/futures/positions/positionFigures'
import type { FuturesPosition } from '#/features/futures/rules/positions'

export interface TpSlEstimate {
  /** In the settle coin. */
  pnl: number
  /** In per cent of the margin. */
  roi: number
}

/** The position's profit or loss at a typed price. `face`: the dollars that one coin-margined contract stands for. */
export function calcTpSlEstimate(
  typed: string,
  position: FuturesPosition | undefined,
  face = 0,
): TpSlEstimate | undefined {
  const price = readAmount(typed)?.toNumber() ?? 0
  if (!position || !(price > 0)) return undefined
  const { openPrice, volume, leverage } = position
  if (!(openPrice > 0 && volume > 0) || (isCoinM(position) && !(face > 0))) return undefined
  const side = isLong(position) ? 1 : -1
  // A coin-margined contract is worth its dollars at every price, and so fewer coins the higher the price is.
  const [opened, change] = isCoinM(position)
    ? [(volume * face) / openPrice, volume * face * (1 / openPrice - 1 / price)]
    : [volume * openPrice, volume * (price - openPrice)]
  const pnl = change * side
  const base = totalMarginOf(position) || opened / (leverage || 1)
  return { pnl, roi: base > 0 ? (pnl / base) * 100 : 0 }
}

/** Rounds off the errors of floats, which would show 20 as 20.00. */
const sizeOf = (value: number) => Number(Math.abs(value).toFixed(8))
const isWhole = (size: number) => size >= 1 && Number.isInteger(size)

/** "+20 USDT (+100%)" */
export function estimateText({ pnl, roi }: TpSlEstimate, coin: string): string {
  const size = sizeOf(pnl)
  const amount = coin === 'USDT' ? fmtPrice(size, isWhole(size) ? 0 : 2) : fmtAmount(size, 8)
  const share = sizeOf(roi)
  const percent = isWhole(share) ? String(share) : share.toFixed(2)
  return `${pnl >= 0 ? '+' : '-'}${amount} ${coin} (${roi >= 0 ? '+' : '-'}${percent}%)`
}
