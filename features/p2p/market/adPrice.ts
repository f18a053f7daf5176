import Big from 'big.js'
import { fmtAmount, fmtPrice, priceDp, type Figure } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'

/**
 * A price between two people, on an offer and on the order that comes of it. With the usual two decimals, dollar offers
 * at 1.002 and 1.004 would read the same, and 100 coins at "1.00" would cost 100.4.
 */
export function fmtAdPrice(price: Big | Figure): string {
  const figure = price instanceof Big ? price.toFixed() : price
  const size = Number(figure)
  const ownDecimals = fmtAmount(figure, size < 1000 ? 4 : 2).split('.')[1]?.length ?? 0
  return fmtPrice(figure, Math.max(priceDp(size), ownDecimals))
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
