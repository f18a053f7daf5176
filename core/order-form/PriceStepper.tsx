import type { ComponentProps } from 'react'
import { positive } from '#/core/format/amount'
import { marketPriceDp } from '#/core/format/numbers'
import { Stepper } from '#/core/inputs/Stepper'

interface PriceStepperProps extends Omit<ComponentProps<typeof Stepper>, 'step'> {
  /**
   * The market's price, 0 while it is unknown, and others of its day: at 1.0000, one price alone doesn't tell its
   * decimals. Asked at each press, so that no tick renders the field.
   */
  marketPrices: () => readonly number[]
}

/** A price field. − and + move the last decimal that its text or the market's price has, whichever is finer. */
export function PriceStepper({ marketPrices, ...field }: PriceStepperProps) {
  return <Stepper {...field} step={(typed) => priceStep(typed, marketPrices())} />
}

export function priceStep(typed: string, marketPrices: readonly number[]): number {
  const decimals = typed.split('.')[1]?.length ?? 0
  const price = marketPrices[0] || positive(typed)?.toNumber() || 1
  return 10 ** -Math.max(decimals, marketPriceDp(price, marketPrices))
}
