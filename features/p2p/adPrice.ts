import Big from 'big.js'
import { fmtPrice, priceDp } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'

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

interface PricedAd {
  price: number
  fiat: string
  /** Per cent above the market price, for an ad that follows it. */
  floatRatio: number | undefined
}

/** A price as its owner has set it: a sum, or how far from the market. */
export function useAdPriceText() {
  const { t } = useTranslation()
  return ({ price, fiat, floatRatio }: PricedAd): string =>
    floatRatio === undefined
      ? `${fmtAdPrice(price)} ${fiat}`
      : t('p2p.myAds.marketPrice', { sign: floatRatio >= 0 ? '+' : '', ratio: floatRatio })
}
