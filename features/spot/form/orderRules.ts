import Big from 'big.js'
import { asSent, divideDown, plain, positive } from '#/core/format/amount'
import { priceDp } from '#/core/format/numbers'
import { sanitizeNum, sumDecimals } from '#/core/format/text'
import type { OrderSide } from '#/core/order-form/SideSwitch'

export const orderTypes = ['limit', 'market', 'stop-market', 'trailing-stop'] as const
export type OrderType = (typeof orderTypes)[number]
export const TIME_IN_FORCE_OPTIONS = ['GTC', 'IOC', 'FOK', 'POST_ONLY'] as const
export type TimeInForce = (typeof TIME_IN_FORCE_OPTIONS)[number]

export const SPOT_ORDER_TYPE_CODES: Record<OrderType, string> = {
  market: '0',
  limit: '1',
  'stop-market': '2',
  'trailing-stop': '3',
}

/** What stands in the form. */
export interface OrderDraft {
  side: OrderSide
  orderType: OrderType
  timeInForce: TimeInForce
  price: string
  stopPrice: string
  callbackRate: string
  amount: string
  /** The percentage of the balance that the amount was sized by. */
  percent?: number | undefined
  /** The free balance that `percent` is a share of. */
  sizedFrom?: Big
  /** The market's price when the amount was sized. */
  sizedAt?: number
}

export interface Fees {
  spotRate: number
  /** Present when makers and takers pay differently for this pair. */
  makerTaker?: { makerRate: number; takerRate: number } | undefined
}

/** Everything but a limit order trades at whatever the market gives. */
export const isMarketLike = (orderType: OrderType): boolean => orderType !== 'limit'

const buysAtMarket = ({ side, orderType }: OrderDraft): boolean => side === 'buy' && isMarketLike(orderType)

/** The fee to keep back from the balance: even a limit order may become a taker. `shownFeeRate` is the expected fee. */
export const reserveFeeRate = (fees: Fees): number => fees.makerTaker?.takerRate ?? fees.spotRate
export function shownFeeRate(fees: Fees, orderType: OrderType): number {
  if (!fees.makerTaker) return fees.spotRate
  return isMarketLike(orderType) ? fees.makerTaker.takerRate : fees.makerTaker.makerRate
}

export function effectivePrice({ orderType, price }: OrderDraft, lastPrice: number): number {
  const limit = isMarketLike(orderType) ? undefined : positive(price)
  return limit ? limit.toNumber() : lastPrice
}

/** The order's value in the quote coin; 0 while price or amount are missing. */
export function orderTotal({ orderType, price, amount }: OrderDraft, lastPrice: number): number {
  const at = isMarketLike(orderType) ? lastPrice : (positive(price)?.toNumber() ?? 0)
  return (positive(amount)?.toNumber() ?? 0) * at
}

/** Rounds down, and keeps trailing zeros. */
export const floorTo = (value: Big, decimals: number): string =>
  value.round(decimals, Big.roundDown).toFixed(decimals)

/** The value of an order at market price. The question and the request of a market purchase name the same sum. */
export const marketValue = (quote: string, amount: string, lastPrice: number): string =>
  floorTo((positive(amount) ?? new Big(0)).times(lastPrice), sumDecimals(quote))

/** The order to send. Once the price has risen, all the money buys less at market than stands in the form. */
export function affordable(draft: OrderDraft, lastPrice: number): OrderDraft {
  const { percent, amount, sizedAt = lastPrice } = draft
  if (percent !== 100 || !buysAtMarket(draft) || lastPrice <= sizedAt) return draft
  const money = positive(amount)!.times(sizedAt)
  return { ...draft, amount: plain(divideDown(money, new Big(lastPrice), 8)) }
}

/** Rounds to 8 decimals, without trailing zeros. */
export function sanitize8(text: string): string {
  const cleaned = sanitizeNum(text)
  const number = Number(cleaned)
  if (cleaned === '' || !Number.isFinite(number) || number <= 0) return cleaned
  return plain(new Big(cleaned).round(8, Big.roundHalfUp))
}

/** Like `sanitize8`, but with the further decimals of very cheap coins: what stands in the form is what is ordered. */
function sentPrice(text: string): string {
  const typed = sanitizeNum(text)
  const decimals = priceDp(Number(typed))
  return decimals > 8 ? plain(new Big(typed).round(decimals, Big.roundHalfUp)) : sanitize8(text)
}

/** A price from the market as text for the form, with every digit that is sent. */
export const priceText = (price: number): string => sentPrice(plain(price))

export type OrderProblem = 'amount' | 'price' | 'noMarketPrice' | 'stopPrice' | 'callbackRate'

/** The first thing that keeps this order from being sent. Prices are judged as they will be sent. */
export function checkOrder(draft: OrderDraft, lastPrice: number): OrderProblem | undefined {
  const priceSent = (text: string) => (positive(text) ? positive(sentPrice(text)) : undefined)
  if (!positive(draft.amount)) return 'amount'
  if (draft.orderType === 'limit' && !priceSent(draft.price)) return 'price'
  // A sale names coins, and needs no price: people must get out of a market whose prices can't be read.
  if (buysAtMarket(draft) && !(lastPrice > 0)) return 'noMarketPrice'
  if (draft.orderType === 'stop-market' && !priceSent(draft.stopPrice)) return 'stopPrice'
  if (draft.orderType === 'trailing-stop') {
    const rate = priceSent(draft.callbackRate)
    if (!rate || rate.lt(0.1) || rate.gt(10)) return 'callbackRate'
  }
  return undefined
}

/** The fields of the request. A purchase at market price has the money to spend as its `amount`. */
export function orderFields(symbol: string, draft: OrderDraft, lastPrice: number): Record<string, string> {
  const { side, orderType } = draft
  const amount = asSent(draft.amount)
  const [, quote = ''] = symbol.split('/')
  return {
    symbol,
    direction: side === 'buy' ? '0' : '1',
    type: SPOT_ORDER_TYPE_CODES[orderType],
    timeInForce: orderType === 'limit' ? draft.timeInForce : 'GTC',
    ...(buysAtMarket(draft)
      ? { amount: marketValue(quote, amount, lastPrice), amount2: amount }
      : { amount }),
    ...(orderType === 'limit' && { price: sentPrice(draft.price) }),
    ...(orderType === 'stop-market' && { stopPrice: sentPrice(draft.stopPrice) }),
    ...(orderType === 'trailing-stop' && { callbackRate: sanitize8(draft.callbackRate) }),
  }
}
