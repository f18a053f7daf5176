import type Big from 'big.js'
import { divideDown, plain, readDecimal } from '#/core/format/amount'

/** Calculated as an exact decimal in any of these forms. */
type Decimal = Big | string | number

/** What goes into the amount field for a share of the balance. */
interface SizedAmount {
  /** "" when nothing can be bought or sold. */
  amount: string
  pctActive: number | undefined
}
const nothing: SizedAmount = { amount: '', pctActive: undefined }

export interface SpotSizing {
  pct: number
  side: string
  quoteBalance: Decimal
  baseBalance: Decimal
  effectivePrice: Decimal
  /** The highest fee that may apply, kept back when the whole balance is spent. */
  reserveFeeRate: Decimal
  /** The decimals that sums in the quote coin have. */
  quoteDecimals?: number
}

export function sizeMobileSpotByPercent({
  pct,
  side,
  quoteBalance,
  baseBalance,
  effectivePrice,
  reserveFeeRate,
  quoteDecimals = 2,
}: SpotSizing): SizedAmount {
  if (!(pct > 0)) return nothing
  const price = side === 'buy' ? readDecimal(effectivePrice) : readDecimal(1)
  const balance = readDecimal(side === 'buy' ? quoteBalance : baseBalance)
  if (!price.gt(0) || !balance.gt(0)) return nothing
  const withFee = readDecimal(reserveFeeRate).plus(1)
  const share = balance.times(readDecimal(pct)).div(100)
  const spend = side === 'buy' ? share.round(quoteDecimals, 0) : share
  const size = pct === 100 ? divideDown(balance, withFee.times(price), 6) : divideDown(spend, price, 6)
  return size.gt(0) ? { amount: plain(size), pctActive: pct } : nothing
}
