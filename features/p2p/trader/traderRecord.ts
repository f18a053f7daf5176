/*
 * Turns the server's loose records into the typed shapes that the trader pages, ads, reviews and
 * block list work with. A profile's mapper passes its ads on to `mapProfileAd`, while reviews and
 * blocked users are mapped row by row from their own queries. The mappers are plain functions
 * without state, and fallbacks for absent values are settled here.
 */
import {
  exactNumber,
  firstPresent,
  readList,
  readNumber,
  readText,
  type ServerRecord,
} from '#/core/answers/readAnswer'
import { isSet, readCount, readOneLine } from '#/features/p2p/readRecord'
import { badgeFieldsFrom, type BadgeFields } from './badgeFields'

export interface P2PTraderProfile {
  uid: string
  name: string
  avatar: string
  isVerified: boolean
  isOnline: boolean
  totalTrades: number
  /** A fraction up to 1, or a percentage. */
  completionRate: number
  /** Seconds; 0 when not known. */
  avgReleaseTime: number
  avgPayTime: number
  positiveFeedback: number
  negativeFeedback: number
  registeredDays: number
  merchantLevelName: string
  badges: BadgeFields
  activeAds: ProfileAd[]
}

export const mapP2PTraderProfile = (record: ServerRecord): P2PTraderProfile => ({
  uid: readText(record.uid),
  name: readOneLine(record.name),
  avatar: readText(record.avatar),
  isVerified: isSet(record.isVerified),
  isOnline: isSet(record.onlineStatus),
  totalTrades: readCount(record.totalTrades),
  completionRate: readNumber(record.completionRate),
  avgReleaseTime: readNumber(record.avgReleaseTime),
  avgPayTime: readNumber(record.avgPayTime),
  positiveFeedback: readCount(record.positiveFeedback),
  negativeFeedback: readCount(record.negativeFeedback),
  registeredDays: readCount(record.registeredDays),
  merchantLevelName: readText(record.merchantLevelName),
  badges: badgeFieldsFrom(record),
  activeAds: readList(record.activeAds).map(mapProfileAd),
})

export interface ProfileAd {
  /** Names the ad in its URL. */
  reference: string
  /** The trader sells, so whoever takes the ad buys. */
  isForBuyers: boolean
  coin: string
  fiat: string
  price: number
  /** Per cent above the market price, for an ad that follows it. */
  floatRatio: number | undefined
  surplus: number
  minAmount: number
  maxAmount: number
}

/**
 * `||` lets an empty `publicId` fall through to `id`, while `??` puts in USD only for a null or
 * undefined currency. A `direction` of 1 makes the ad one for buyers, and any other value one for
 * sellers. `floatRatio` is filled only for `priceType` 2, so undefined marks an ad that doesn't
 * float, which is not the same as a float of 0.
 */
export const mapProfileAd = (row: ServerRecord): ProfileAd => ({
  reference: readText(row.publicId) || readText(row.id),
  isForBuyers: exactNumber(row.direction) === 1,
  coin: readText(row.currencyName),
  fiat: readText(row.fiatCurrency ?? 'USD'),
  price: readNumber(firstPresent(row, 'price', 'effectivePrice')),
  floatRatio: exactNumber(row.priceType) === 2 ? readNumber(row.floatRatio) : undefined,
  surplus: readNumber(row.surplusAmount),
  minAmount: readNumber(row.minAmount),
  maxAmount: readNumber(row.maxAmount),
})

export interface TraderReview {
  id: string
  isPositive: boolean
  comment: string
  /** The day, as the exchange wrote it. */
  day: string
  raterName: string
  raterUid: string
}

/**
 * A `rating` other than 1 counts as not positive. The day is cut from the text without a time zone
 * conversion: '2024-05-01T22:30:00Z' gives '2024-05-01'.
 */
export const mapReview = (row: ServerRecord): TraderReview => ({
  id: readText(row.id),
  isPositive: exactNumber(row.rating) === 1,
  comment: readText(row.comment),
  day: readText(row.createdAt).slice(0, 10),
  raterName: readOneLine(row.raterName),
  raterUid: readText(row.raterUid) || '0',
})

export interface BlockedUser {
  id: string
  blockedUid: string
  blockedName: string
  reason: string
  createdAt: string
}

/**
 * The uid may come under either spelling of its key. `useBlocking` compares it with the trader's
 * uid, so it must stay text.
 */
export const mapBlocked = (row: ServerRecord): BlockedUser => ({
  id: readText(row.id),
  blockedUid: readText(firstPresent(row, 'blockedUid', 'blocked_uid')) || '0',
  blockedName: readOneLine(row.blockedName),
  reason: readText(row.reason),
  createdAt: readText(row.createdAt),
})
