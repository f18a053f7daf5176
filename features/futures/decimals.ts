import Big from 'big.js'

/** Balances, prices and rates come as numbers or as text; both are worked with digit by digit. */
export type Decimal = Big | string | number | null | undefined

/** 0 for whatever is no number. */
export function decimal(value: Decimal): Big {
  try {
    return new Big(value ?? 0)
  } catch {
    return new Big(0)
  }
}

/** Cut, never rounded up: an order may not cost more than there is. */
export function divideDown(value: Big, divisor: Big, decimals: number): Big {
  const Cutting = Big()
  Cutting.DP = decimals
  Cutting.RM = Big.roundDown
  return new Big(new Cutting(value.toFixed()).div(divisor.toFixed()).toFixed())
}
