import { reader } from '#/core/answers/rowReader'

/** What the exchange works out for an order before it is sent. Sums are in the margin coin, but for `notionalUsd`. */
export interface OrderPreview {
  requiredMargin: number
  openFee: number
  estLiqPrice: number | undefined
  notionalUsd: number
  /** Where a market order would fill. */
  estEntryPrice: number | undefined
  markPrice: number | undefined
  /** Added to the mark price for a long, taken off for a short. */
  spread: number
  /** 1: the spread is a fraction; else a difference in price. */
  spreadType: unknown
}

export function readOrderPreview(raw: unknown): OrderPreview {
  const { value, number, numberOrNone } = reader(raw)
  return {
    requiredMargin: number(['requiredMargin']),
    openFee: number(['openFee']),
    estLiqPrice: numberOrNone('estLiqPrice'),
    notionalUsd: number(['notionalUsd']),
    estEntryPrice: numberOrNone('estEntryPrice'),
    markPrice: numberOrNone('markPrice'),
    spread: number(['spread']),
    spreadType: value('spreadType'),
  }
}

/** What one coin-margined contract takes from the balance, read from a preview of exactly one. */
export function contractCost(preview: OrderPreview | null | undefined): number | undefined {
  const cost = preview ? preview.requiredMargin + preview.openFee : 0
  return cost > 0 ? cost : undefined
}

export interface OrderCost {
  margin: number
  fee: number
}

/** For USDT-margined orders; the preview of a coin-margined one has its cost. */
export function estimateOrderCost(
  price: number,
  amount: number,
  leverage: number,
  feeRate: number,
): OrderCost {
  if (!(price > 0 && amount > 0)) return { margin: 0, fee: 0 }
  return { margin: (price * amount) / leverage, fee: price * amount * feeRate }
}
