import Big from 'big.js'
import { fmtPrice, priceDp } from '#/core/format/numbers'

const MOST_DECIMALS = 4

/**
 * A price between two people. With the usual two decimals, dollar offers at 1.002 and 1.004 would read the same, and
 * nobody could see why one gives more.
 */
export function fmtAdPrice(price: Big | number): string {
  const exact = new Big(price)
  const usual = priceDp(exact.toNumber())
  const own = exact.toFixed().split('.')[1]?.length ?? 0
  const digits = exact.lt(10) ? MOST_DECIMALS : usual
  return fmtPrice(exact.toFixed(), Math.max(usual, Math.min(own, digits)))
}
