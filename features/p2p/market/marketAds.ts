import {
  asRecord,
  exactNumber,
  firstPresent,
  readList,
  readNumber,
  readText,
  type ServerRecord,
} from '#/core/answers/readAnswer'
import { fold } from '#/core/format/text'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { isSet, readCount, readOneLine } from '#/features/p2p/readRecord'
import { badgeFieldsFrom, type BadgeFields } from '#/features/p2p/trader/badgeFields'
import type { P2PFilters } from './marketFilters'

/** One offer of the market, as its card shows it. */
export interface MarketAd {
  id: string
  /** The advertiser sells, so whoever takes the ad buys. */
  isForBuyers: boolean
  coin: string
  price: number
  surplus: number
  minAmount: number
  maxAmount: number
  merchantName: string
  totalTrades: number
  /** A fraction up to 1, or a percentage. */
  completionRate: number
  level: number
  levelName: string
  /** Codes of payment types. */
  paymentMethods: string[]
  avatar: string
  online: boolean
  badges: BadgeFields
  positiveFeedback: number
  negativeFeedback: number
}

export function mapAd(row: ServerRecord): MarketAd {
  const trader = asRecord(row.trader)
  const either = (name: string) => row[name] ?? trader[name]
  return {
    id: readText(row.id),
    isForBuyers: (exactNumber(row.direction) ?? 0) !== 0,
    coin: readText(row.currencyName),
    price: readNumber(firstPresent(row, 'effectivePrice', 'price')),
    surplus: readNumber(row.surplusAmount),
    minAmount: readNumber(row.minAmount),
    maxAmount: readNumber(row.maxAmount),
    merchantName: readOneLine(row.merchantName ?? trader.name ?? 'Trader'),
    totalTrades: readCount(either('totalTrades')),
    completionRate: readNumber(either('completionRate')),
    level: readCount(either('merchantLevel')),
    levelName: readText(either('merchantLevelName')),
    paymentMethods: paymentCodes(row),
    avatar: readText(trader.avatar),
    online: isSet(either('onlineStatus')),
    badges: badgeFieldsFrom(row),
    positiveFeedback: readCount(trader.positiveFeedback),
    negativeFeedback: readCount(trader.negativeFeedback),
  }
}

/** Each payment type once, also when several accounts of the trader have it. */
function paymentCodes(row: ServerRecord): string[] {
  const types = readList(row.paymentMethods).map(({ methodType }) => readText(methodType))
  const codes = withoutRepeats(types, (type) => type.trim().toUpperCase())
  if (codes.length > 0) return codes
  // An ad without such a list may have a flag for each of these three types.
  const flags = { BANK_TRANSFER: row.payBank, ALIPAY: row.payAlipay, TELEGRAM: row.payTelegram }
  return Object.entries(flags).flatMap(([code, flag]) => (flag === 1 ? [code] : []))
}

export interface LevelOption {
  level: number
  name: string
}

/** The merchant levels there are among these ads, lowest first. */
export function levelOptions(ads: readonly MarketAd[], nameOf: (level: number) => string): LevelOption[] {
  const names = new Map<number, string>()
  for (const { level, levelName } of ads) if (!names.has(level)) names.set(level, levelName || nameOf(level))
  return [...names].map(([level, name]) => ({ level, name })).sort((one, other) => one.level - other.level)
}

const orders: Record<P2PFilters['sortBy'], ((one: MarketAd, other: MarketAd) => number) | undefined> = {
  recommended: undefined,
  priceLow: (one, other) => one.price - other.price,
  priceHigh: (one, other) => other.price - one.price,
  completion: (one, other) => other.completionRate - one.completionRate,
  trades: (one, other) => other.totalTrades - one.totalTrades,
}

/** Filters and sorts the ads that have been read so far. */
export function shownAds(
  ads: readonly MarketAd[],
  { level, sortBy }: Pick<P2PFilters, 'level' | 'sortBy'>,
  search: string,
): MarketAd[] {
  const wanted = fold(search)
  const found = ads.filter(
    (ad) => (level === undefined || ad.level === level) && fold(ad.merchantName).includes(wanted),
  )
  const order = orders[sortBy]
  return order ? found.sort(order) : found
}
