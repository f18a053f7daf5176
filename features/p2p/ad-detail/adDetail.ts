/*
 * Maps the server's record of an ad to the typed `AdDetail` that the cards of the detail screen
 * read. Missing fields are settled here, once, so the cards need few checks of their own. The
 * trader's part is filled from the nested record, with the ad's own fields as a fallback for the
 * name and the reference.
 */
import type Big from 'big.js'
import {
  asRecord,
  exactNumber,
  firstPresent,
  readList,
  readNumber,
  readText,
  type ServerRecord,
} from '#/core/answers/readAnswer'
import { readDecimal } from '#/core/format/amount'
import { marketPayLabel } from '#/features/p2p/payment-methods/paymentTypes'
import { readCount, readOneLine } from '#/features/p2p/readRecord'

export interface AdDetail {
  id: string
  ownerId: string
  /** The advertiser sells, so whoever takes the ad buys. */
  isForBuyers: boolean
  coin: string
  fiat: string
  /** The price follows the market. */
  isFloating: boolean
  /** Per cent above the market. */
  floatRatio: number | undefined
  /**
   * A `Big`, like `surplus`, so that the decimals do not pass through a floating-point number.
   */
  price: Big
  marketPrice: number
  surplus: Big
  minAmount: number
  maxAmount: number
  /** Minutes to pay in. */
  dealTime: number
  /**
   * A missing status counts as 1, that is online; any other value than 1 is offline.
   */
  isOnline: boolean
  remark: string
  country: string
  requireKyc: boolean
  requireRegisteredDays: number
  requireMinTrades: number
  /** Each by the trader's own label, or by the name of its type. */
  paymentMethods: string[]
  trader: AdTrader
}

export interface AdTrader {
  /** Names the trader in the URL of the profile. */
  reference: string
  name: string
  totalTrades: number
  /** A fraction up to 1, or a percentage. */
  completionRate: number
  /**
   * In seconds; the trader card turns it into minutes.
   */
  releaseSeconds: number
  positiveFeedback: number
  negativeFeedback: number
}

export function mapAdDetail(ad: ServerRecord): AdDetail {
  const trader = asRecord(ad.trader)
  // What cannot be read as a number becomes 0, and for the three requirements 0 means that nothing
  // is asked.
  const number = (value: unknown) => exactNumber(value) ?? 0
  // Some fallbacks use `||` and not `??`, so that they also replace empty results: a `dealTime` of
  // 0 becomes 20 minutes, whereas `??` would keep the 0.
  return {
    id: readText(ad.id),
    ownerId: readText(ad.uid),
    isForBuyers: number(ad.direction) === 1,
    coin: readText(ad.currencyName),
    fiat: readText(ad.fiatCurrency ?? 'USD'),
    isFloating: number(ad.priceType) === 2,
    floatRatio: (ad.floatRatio ?? undefined) === undefined ? undefined : readNumber(ad.floatRatio),
    price: readDecimal(firstPresent(ad, 'effectivePrice', 'price')),
    marketPrice: readNumber(ad.marketPrice),
    surplus: readDecimal(ad.surplusAmount),
    minAmount: readNumber(ad.minAmount),
    maxAmount: readNumber(ad.maxAmount),
    dealTime: readCount(ad.dealTime) || 20,
    isOnline: exactNumber(ad.status ?? 1) === 1,
    remark: readText(ad.remark),
    country: readText(ad.country),
    requireKyc: number(ad.requireKyc) > 0,
    requireRegisteredDays: number(ad.requireRegisteredDays),
    requireMinTrades: number(ad.requireMinTrades),
    paymentMethods: readList(ad.paymentMethods).map(
      ({ label, methodType }) => readOneLine(label) || marketPayLabel(methodType),
    ),
    trader: {
      reference: readText(trader.publicId) || readText(trader.uid ?? ad.uid),
      name: readOneLine(trader.name ?? ad.merchantName ?? 'Trader'),
      totalTrades: readCount(trader.totalTrades),
      completionRate: readNumber(trader.completionRate),
      releaseSeconds: readNumber(trader.avgReleaseTime),
      positiveFeedback: readCount(trader.positiveFeedback),
      negativeFeedback: readCount(trader.negativeFeedback),
    },
  }
}

/**
 * A minus comes with the number itself, so only the plus is added: 5 gives +5%, -2 gives -2% and 0
 * gives +0%.
 */
export const ratioText = (ratio: number): string => `${ratio >= 0 ? '+' : ''}${ratio}%`
