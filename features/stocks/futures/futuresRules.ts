import Big from 'big.js'
import { divideDown, plain, positive, readOptional } from '#/core/format/amount'

export const STOCK_LEVERAGES = [1, 2, 3, 5, 10, 20, 50, 100] as const
export const PERCENTS = [25, 50, 75, 100] as const

export const untouched = { notional: '', limitPrice: '', takeProfit: '', stopLoss: '' }
export const usual = {
  side: 'long' as 'long' | 'short',
  orderType: 'market' as 'market' | 'limit',
  leverage: 10,
}
export type FuturesDraft = typeof untouched & typeof usual

/** `percent` of the largest position that the balance carries: it pays the margin and the fee. */
export function notionalFor(percent: number, balance: Big, leverage: number, feeRate: number): string {
  const most = balance.times(leverage).div(new Big(feeRate).times(leverage).plus(1))
  return most.times(percent).div(100).round(2, Big.roundDown).toFixed(2)
}

/** The price that shares are worked out with: a limit order's own, as soon as it is typed. */
export const referencePrice = ({ orderType, limitPrice }: FuturesDraft, price: number): number =>
  (orderType === 'limit' && positive(limitPrice)?.toNumber()) || price

/** As many shares as the position's value buys; undefined without a price, or when it buys none. */
export function sharesFor(notional: Big | undefined, price: number): Big | undefined {
  if (!notional || !(price > 0)) return undefined
  const shares = divideDown(notional, new Big(price), 8)
  return shares.gt(0) ? shares : undefined
}

export type FuturesProblem = 'notional' | 'limitPrice' | 'takeProfit' | 'stopLoss' | 'noPrice'

/** What is wrong with the ticket at this price of the stock, which limit orders need as well. */
export function checkFutures(draft: FuturesDraft, price: number): FuturesProblem | undefined {
  const notional = positive(draft.notional)
  if (!notional) return 'notional'
  if (draft.orderType === 'limit' && !positive(draft.limitPrice)) return 'limitPrice'
  if (readOptional(draft.takeProfit) === undefined) return 'takeProfit'
  if (readOptional(draft.stopLoss) === undefined) return 'stopLoss'
  if (!(price > 0)) return 'noPrice'
  return sharesFor(notional, referencePrice(draft, price)) ? undefined : 'notional'
}

/** The order as it is sent. Undefined without a price: the typed USDT must never go out as a number of shares. */
export function futuresFields(
  draft: FuturesDraft,
  stock: { id: number; code: string },
  price: number,
): Record<string, string> | undefined {
  const entry = draft.orderType === 'limit' ? positive(draft.limitPrice) : price > 0 && new Big(price)
  const shares = entry ? sharesFor(positive(draft.notional), entry.toNumber()) : undefined
  if (!entry || !shares) return undefined
  const [takeProfit, stopLoss] = [readOptional(draft.takeProfit), readOptional(draft.stopLoss)]
  return {
    contractCoinId: String(stock.id),
    direction: draft.side === 'long' ? '0' : '1',
    type: draft.orderType === 'market' ? '0' : '1',
    entrustPrice: plain(entry),
    leverage: String(draft.leverage),
    volume: shares.toFixed(8),
    currencyName: stock.code,
    category: '1',
    ...(takeProfit && { targetProfitPrice: takeProfit }),
    ...(stopLoss && { stopLossPrice: stopLoss }),
  }
}
