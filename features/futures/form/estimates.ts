import type Big from 'big.js'
import { plain, positive } from '#/core/format/amount'
import { isInverse, type ContractSpec } from '#/features/futures/rules/contracts'
import { estimateLiquidationPrice } from '#/features/futures/rules/liquidation'
import { contractCost, estimateOrderCost, type OrderPreview } from '#/features/futures/rules/orderEstimates'
import {
  maxOpenSize,
  sizeClosing,
  sizeMobileFuturesByPercent,
  type SizedAmount,
} from '#/features/futures/rules/orderSizing'
import type { FuturesPosition } from '#/features/futures/rules/positions'
import { effectivePrice, type OrderDraft, type Side } from './orderRules'

/** What an order's figures are worked out from, apart from the mark price. */
export interface OrderInputs {
  draft: OrderDraft
  contract: ContractSpec | undefined
  /** The balance in the margin coin, as exact text. */
  available: string | undefined
  feeRate: number
  /** The exchange's own figures for a coin-margined order, on each side. `onePreview` is for a single contract. */
  previews: Record<Side, OrderPreview | undefined>
  onePreview: OrderPreview | undefined
  /** The user's positions in this contract; undefined until they have been read. */
  held: readonly Pick<FuturesPosition, 'direction' | 'volume'>[] | undefined
}

export interface Estimates {
  /** The largest order that there is money for; undefined while nobody can say. */
  most: Big | undefined
  /** In the margin coin; 0 while price or amount are missing. */
  margin: number
  fee: number
  liquidation: Record<Side, number | undefined>
  /** In dollars, for coin-margined orders. */
  notional: number
}

export function estimateOrder(inputs: OrderInputs, markPrice: number): Estimates {
  const { draft, contract, available, feeRate, previews } = inputs
  const most = available === undefined ? undefined : maxOpenSize(sizing(inputs, markPrice))
  if (isInverse(contract)) {
    const { requiredMargin = 0, openFee = 0, notionalUsd = 0 } = previews[draft.side] ?? {}
    const liquidation = { long: previews.long?.estLiqPrice, short: previews.short?.estLiqPrice }
    return { most, margin: requiredMargin, fee: openFee, liquidation, notional: notionalUsd }
  }
  const price = effectivePrice(draft, markPrice)
  const amount = positive(draft.amount)?.toNumber() ?? 0
  const at = (side: Side) => estimateLiquidationPrice(side, price, amount, draft.leverage)
  return {
    most,
    ...estimateOrderCost(price, amount, draft.leverage, feeRate),
    liquidation: { long: at('long'), short: at('short') },
    notional: 0,
  }
}

/** The amount that a share of the balance makes. */
export const sizeOrder = (inputs: OrderInputs, markPrice: number, pct: number): SizedAmount =>
  sizeMobileFuturesByPercent({ ...sizing(inputs, markPrice), pct })

/** What the slider takes a share of when opening: the balance times the leverage. NaN while the balance is not known. */
export const buyingPower = ({ available, draft }: OrderInputs): number => Number(available) * draft.leverage

/** The slider's place: back at 0 once balance or leverage have changed so much that the amount is another share. */
export function shownPercent(inputs: OrderInputs): number {
  const { closing, percent = 0, sizedFrom = NaN } = inputs.draft
  const isOtherShare = !closing && Math.abs(buyingPower(inputs) / sizedFrom - 1) > 0.05
  return isOtherShare ? 0 : percent
}

/** In percent of the balance: a market order may fill at a worse price, and is refused when the money runs short. */
const MOST_AT_MARKET = 99.8

/**
 * The amount to send. While the slider says 100%, that is never more than the balance buys at the order's price as it is
 * now, and a little less where the price is known only once the order fills. A limit order that has to wait fills at its
 * own price, and takes the whole balance, unless it is coin-margined: the cost of one contract comes rounded, which adds
 * up over thousands.
 */
export function amountToSend(inputs: OrderInputs, markPrice: number): string {
  const { draft, contract } = inputs
  const { closing, side, orderType, amount } = draft
  if (closing) return amountToClose(inputs)
  if (shownPercent(inputs) !== 100) return amount
  const price = effectivePrice(draft, markPrice)
  const waits = orderType === 'limit' && (side === 'long' ? price < markPrice : price > markPrice)
  // A limit below the market opens a short at the market, which takes more margin than its own price.
  const filled = side === 'short' && price < markPrice ? { ...draft, price: '' } : draft
  // A coin-margined contract is worth a fixed sum of dollars: a long below its limit price takes more coins.
  const dearer = isInverse(contract) && orderType === 'limit' && side === 'long' ? price / markPrice : 1
  const share = waits && !isInverse(contract) ? 100 : MOST_AT_MARKET / Math.max(1, dearer)
  const most = positive(sizeOrder({ ...inputs, draft: filled }, markPrice, share).amount)
  return most?.lt(positive(amount) ?? 0) ? plain(most) : amount
}

/** The slider's share, taken of the side that the pressed button closes. Where nothing is open there, the exchange says so. */
function amountToClose({ draft: { side, percent, amount }, contract, held = [] }: OrderInputs): string {
  const closed = held.filter(({ direction }) => direction === (side === 'short' ? 0 : 1))
  if (percent === undefined || closed.length === 0) return amount
  return sizeClosing(closed, isInverse(contract), percent).amount
}

const sizing = ({ draft, contract, available, feeRate, onePreview }: OrderInputs, markPrice: number) => ({
  inverse: isInverse(contract),
  availBalance: available,
  availBalanceCoin: available,
  contractCostCoin: contractCost(onePreview),
  effPrice: effectivePrice(draft, markPrice),
  leverage: draft.leverage,
  feeRate,
})
