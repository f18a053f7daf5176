import type Big from 'big.js'
import { plain, positive } from '#/core/format/amount'
import { isInverse, type ContractSpec } from '#/features/futures/rules/contracts'
import { estimateLiquidationPrice } from '#/features/futures/rules/liquidation'
import { contractCost, estimateOrderCost, type OrderPreview } from '#/features/futures/rules/orderEstimates'
import {
  maxOpenSize,
  sizeMobileFuturesByPercent,
  type SizedAmount,
} from '#/features/futures/rules/orderSizing'
import { effectivePrice, type OrderDraft, type Side } from './orderRules'

/** Everything but the market that an order's figures are worked out from. */
export interface OrderInputs {
  draft: OrderDraft
  contract: ContractSpec | undefined
  /** Of the margin coin, digit for digit. */
  available: string | undefined
  feeRate: number
  /** The exchange's own figures for a coin-margined order, one way and the other, and for one contract of it. */
  previews: Record<Side, OrderPreview | undefined>
  onePreview: OrderPreview | undefined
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

/** An order is cut by at most 5 %. */
const LEAST_LEFT = 0.95

/**
 * The amount to send. An order for all the money buys a little less once the price has risen, and more would be refused: it is
 * cut. Where more than 5 % would be missing, as with another leverage, it is sent as it was typed.
 */
export function affordable(inputs: OrderInputs, markPrice: number): string {
  const { closing, orderType, percent, amount } = inputs.draft
  if (closing || orderType !== 'market' || percent !== 100) return amount
  const [typed, now] = [positive(amount), positive(sizeOrder(inputs, markPrice, 100).amount)]
  return typed && now?.lt(typed) && now.gte(typed.times(LEAST_LEFT)) ? plain(now) : amount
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
