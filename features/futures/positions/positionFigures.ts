import { DEFAULT_FUTURES_FEE_RATE } from '#/core/balances/accountFees'
import { fmtAmount, fmtExactPrice, fmtPct, fmtSignedPnl } from '#/core/format/numbers'
import { usdtPair } from '#/core/format/text'
import type { TFunction } from '#/core/texts/i18n'
import type { TopicId } from '#/features/futures/explain/topics'
import { marginCoinOf, type MaybeContract } from '#/features/futures/rules/contracts'
import type { FuturesPosition } from '#/features/futures/rules/positions'

// What a position's card shows. `mark` is the mark price, 0 while it is not known. The card reads finished texts, so
// that a new price renders only those that it changes.

const MISSING = '--'

export const isLong = ({ direction }: { direction: number }): boolean => direction === 0
export const isCoinM = ({ contractType }: { contractType: number }): boolean => contractType === 1

export const settleCoinOf = ({ settleCoin }: FuturesPosition, contract?: MaybeContract): string =>
  settleCoin || marginCoinOf(contract)

/** The market whose mark price a position follows: for a coin-margined one, its coin against USDT. */
export const markSymbolOf = (position: FuturesPosition, contract: MaybeContract): string =>
  isCoinM(position) && contract?.coinSymbol ? `${contract.coinSymbol}/USDT` : usdtPair(position.symbol)

export const titleOf = (position: FuturesPosition): string =>
  isCoinM(position) ? (position.pairSymbol ?? position.symbol) : usdtPair(position.symbol)

/** The pair as the exchange names it; its title until the contracts have been read. */
export const pairOf = (position: FuturesPosition): string => position.pairSymbol ?? titleOf(position)

/** What the size of a position counts: coins, or contracts. */
export const sizeUnit = (position: FuturesPosition, t: TFunction): string =>
  isCoinM(position) ? t('markets.futures.positions.contracts') : titleOf(position).split('/')[0]!

export const totalMarginOf = ({ margin, addedMargin }: FuturesPosition): number => margin + addedMargin

/** An unknown profit is undefined, or 0 for a coin-margined position. */
export function profitOf(position: FuturesPosition, mark: number): number | undefined {
  const { openPrice, volume, unrealizedPnl } = position
  if (isCoinM(position)) return unrealizedPnl ?? 0
  if (!(mark > 0)) return unrealizedPnl
  return (mark - openPrice) * volume * (isLong(position) ? 1 : -1)
}

export function profitText(position: FuturesPosition, settleCoin: string, mark: number): string {
  const profit = profitOf(position, mark)
  if (profit === undefined) return MISSING
  const total = totalMarginOf(position)
  const share = fmtPct(total > 0 ? (profit / total) * 100 : 0)
  const { text } = isCoinM(position)
    ? fmtSignedPnl(profit, 6, { suffix: ` ${settleCoin}` })
    : fmtSignedPnl(profit, 2)
  return `${text} (${share})`
}

export function sizeText(position: FuturesPosition, mark: number): string {
  if (isCoinM(position)) return fmtAmount(position.volume, 0)
  const notional = position.volume * mark
  return notional > 0 ? fmtAmount(notional, 2) : MISSING
}

/** For positions whose margin ratio the exchange doesn't send. */
const MAINTENANCE_MARGIN_RATE = 0.005

export function marginRatioText(position: FuturesPosition, contract: MaybeContract, mark: number): string {
  const { marginRatio = 0, volume } = position
  if (marginRatio > 0) return `${(marginRatio * 100).toFixed(2)}%`
  const total = totalMarginOf(position)
  const profit = profitOf(position, mark)
  if (!(total > 0 && mark > 0) || profit === undefined) return MISSING
  // In dollars: a coin-margined position has its size in contracts of so many dollars, and its margin in the coin.
  const [value, equity] = isCoinM(position)
    ? [volume * (contract?.contractFace ?? 0), (total + profit) * mark]
    : [volume * mark, total + profit]
  if (!(value > 0)) return MISSING
  const ratio = ((value * MAINTENANCE_MARGIN_RATE) / Math.max(0.01, equity)) * 100
  return `${Math.min(100, Math.max(0.01, ratio)).toFixed(2)}%`
}

/** The profit booked so far. When the exchange sends none, that is the opening fee, as a loss. */
export function realizedOf(position: FuturesPosition): number | undefined {
  const { realizedPnl, openFee, volume, openPrice } = position
  if (realizedPnl !== undefined) return realizedPnl
  if (openFee !== undefined) return -openFee
  const opened = volume * openPrice
  return !isCoinM(position) && opened > 0 ? -(opened * DEFAULT_FUTURES_FEE_RATE) : undefined
}

export function liquidationCell({ liquidationPriceKind, liquidationPrice }: FuturesPosition): {
  topic: TopicId
  account: boolean
  text: string
  known: boolean
} {
  const account = liquidationPriceKind === 'CROSS_ESTIMATE'
  const known = liquidationPriceKind !== 'UNAVAILABLE' && (liquidationPrice ?? 0) > 0
  return {
    topic: account
      ? 'liq_price_cross'
      : liquidationPriceKind === 'UNAVAILABLE'
        ? 'liq_price_unavailable'
        : 'liq_price',
    account,
    text: known ? fmtExactPrice(liquidationPrice) : liquidationPriceKind === 'STORED' ? MISSING : '—',
    known,
  }
}
