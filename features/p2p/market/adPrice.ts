import { fmtExactPrice } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'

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
      ? `${fmtExactPrice(price)} ${fiat}`
      : t('p2p.myAds.marketPrice', { sign: floatRatio < 0 ? '-' : '+', ratio: Math.abs(floatRatio) })
}
