import Big from 'big.js'
import { asSent, divideDown, plain, positive } from '#/core/format/amount'
import type { OrderDraft } from '#/features/margin/marginState'
import type { MarginPair, MarginWallet, WalletType } from '#/features/margin/rules/records'
import { walletOf } from '#/features/margin/rules/wallets'

export const MARGIN_LEVERAGE_OPTIONS = [1, 2, 3, 5, 10]
/** The least value of a purchase, in dollars. */
export const MARGIN_MIN_ORDER_NOTIONAL = 5

export function allowedLeverages(pair: MarginPair | undefined): number[] {
  const allowed = MARGIN_LEVERAGE_OPTIONS.filter((leverage) => leverage <= (pair?.maxLeverage ?? 1))
  return allowed.length > 0 ? allowed : [1]
}

/** The chosen leverage, or the highest that this pair allows. */
export function fitLeverage(leverage: number, pair: MarginPair): number {
  const allowed = allowedLeverages(pair)
  return allowed.includes(leverage) ? leverage : allowed.at(-1)!
}

/** A limit order's own price, or the market's; 0 while there is none. */
export const effectivePrice = ({ orderType, price }: OrderDraft, lastPrice: number): number =>
  orderType === 'limit' ? (positive(price)?.toNumber() ?? 0) : lastPrice > 0 ? lastPrice : 0

/** The value of the order in the quote coin. */
export const notionalOf = (draft: OrderDraft, lastPrice: number): number =>
  (positive(draft.amount)?.toNumber() ?? 0) * effectivePrice(draft, lastPrice)

/** In percent of the balance: a market purchase may fill above the last price, and borrow the rest or be refused. */
const MOST_AT_MARKET = 99.8

/**
 * The amount that a share of the balance buys or sells. Rounded down: more than there is would be refused, or borrowed.
 * Undefined while the price is not known.
 */
export function sizeByPercent(
  draft: OrderDraft,
  percent: number,
  balance: string,
  lastPrice: number,
): string | undefined {
  const price = draft.side === 'BUY' ? effectivePrice(draft, lastPrice) : 1
  if (!(price > 0)) return undefined
  const isMarketBuy = draft.side === 'BUY' && draft.orderType === 'market'
  const share = isMarketBuy ? Math.min(percent, MOST_AT_MARKET) : percent
  const size = divideDown(new Big(balance).times(share).div(100), new Big(price), 6)
  return size.gt(0) ? plain(size) : ''
}

export type OrderProblem = 'amount' | 'price' | 'minimum'

/** The first thing that keeps this order from being sent. */
export function checkOrder(draft: OrderDraft, pair: MarginPair, lastPrice: number): OrderProblem | undefined {
  const amount = positive(draft.amount)
  if (!amount) return 'amount'
  const price = draft.orderType === 'limit' ? positive(draft.price) : new Big(lastPrice > 0 ? lastPrice : 0)
  if (!price) return 'price'
  // The minimum is in dollars. Where prices are in another coin, the exchange decides.
  const hasMinimum = draft.side === 'BUY' && ['USDT', 'USDC'].includes(pair.quoteCoin.toUpperCase())
  return hasMinimum && price.gt(0) && amount.times(price).lt(MARGIN_MIN_ORDER_NOTIONAL)
    ? 'minimum'
    : undefined
}

/**
 * Whether the exchange may lend what is missing. Not for selling what is held: if some of it waits in an open order, as
 * much again would be lent, and a long would end as a short.
 */
export function mayBorrow(
  { side, orderType, amount, leverage }: OrderDraft,
  held: MarginWallet | undefined,
): boolean {
  const sellsHeld = side === 'SELL' && positive(amount)?.lte(held?.exactSize ?? 0)
  return orderType === 'market' && leverage > 1 && !sellsHeld
}

/** The fields of the request. */
export function orderFields(
  draft: OrderDraft,
  pair: MarginPair,
  walletType: WalletType,
  wallets: readonly MarginWallet[] | undefined,
): Record<string, string> {
  const { side, orderType, amount, price, leverage } = draft
  return {
    symbol: pair.symbol,
    side,
    orderType,
    amount: plain(positive(amount)!),
    leverage: String(leverage),
    autoBorrow: String(mayBorrow(draft, walletOf(wallets, pair.baseCoin))),
    autoRepay: 'false',
    walletType,
    ...(orderType === 'limit' && { price: asSent(price) }),
  }
}
