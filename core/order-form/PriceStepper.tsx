import type { ComponentProps } from 'react'
import { positive } from '#/core/format/amount'
import { exactPriceDp } from '#/core/format/numbers'
import { Stepper } from '#/core/inputs/Stepper'

interface PriceStepperProps extends Omit<ComponentProps<typeof Stepper>, 'step'> {
  /** Asked at each press, so that no tick renders the field. 0 while the price is unknown. */
  marketPrice: () => number
}

/** A price field. − and + move the last decimal that its text or the market's price has, whichever is finer. */
export function PriceStepper({ marketPrice, ...field }: PriceStepperProps) {
  return <Stepper {...field} step={(typed) => priceStep(typed, marketPrice())} />
}

export function priceStep(typed: string, marketPrice: number): number {
  const decimals = typed.split('.')[1]?.length ?? 0
  return 10 ** -Math.max(decimals, exactPriceDp(marketPrice || positive(typed)?.toNumber() || 1))
}
