/*
 * Builds the title, amount and margin texts of an order, each branching on isCoinM: coin-margined
 * orders count in contracts and the settlement coin, others in the coin and USDT.
 */
import { fmtAmount } from '#/core/format/numbers'
import { usdtPair } from '#/core/format/text'
import { isCoinM } from '#/features/futures/positions/positionFigures'
import type { FuturesEntrust } from '#/features/futures/rules/entrusts'

/** The `symbol` of an order is its coin or the whole pair. */
export function orderTitle(order: FuturesEntrust): string {
  const { symbol } = order
  if (isCoinM(order)) return /USDT?$/.test(symbol) ? symbol : `${symbol}USD`
  return usdtPair(symbol)
}

export function orderAmount(order: FuturesEntrust, contracts: string): string {
  const unit = isCoinM(order) ? contracts : order.symbol.split('/')[0]!
  return `${fmtAmount(order.volume)} ${unit}`
}

export function orderMargin(order: FuturesEntrust): string {
  const { margin, settleCoin } = order
  // The negated test also catches NaN, which gives '--' like zero and negative margins.
  if (!(margin > 0)) return '--'
  return isCoinM(order) ? `${fmtAmount(margin, 8)} ${settleCoin}`.trim() : `${fmtAmount(margin, 2)} USDT`
}
