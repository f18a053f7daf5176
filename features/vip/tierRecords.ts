import {
  firstPresent,
  leadingNumber,
  readBareList,
  readNumber,
  readText,
  type ServerRecord,
} from '#/core/answers/readAnswer'
import { plain, readDecimal } from '#/core/format/amount'

export interface FeeTier {
  /** 0 for the standard tier, which requires nothing. */
  level: number
  name: string
  /** Fractions: 0.001 is 0.1 %. */
  spotFee: number
  futuresFee: number
  /** What the tier requires, in dollars: the volume of thirty days, and the balance. */
  volumeReq: number
  balanceReq: number
}

export function mapTier(row: ServerRecord): FeeTier {
  const level = readNumber(row.level)
  const read = (...names: string[]) => readNumber(firstPresent(row, ...names))
  return {
    level: Math.trunc(level),
    name: readText(row.name ?? `Tier ${level}`),
    spotFee: read('spotFee', 'spotFeeRate'),
    futuresFee: read('futuresFee', 'futuresFeeRate'),
    volumeReq: read('volumeRequirement', 'volumeThreshold30d', 'volumeReq'),
    balanceReq: read('balanceRequirement', 'balanceThreshold', 'balanceReq'),
  }
}

export const readTiers = (answer: unknown): FeeTier[] =>
  readBareList(answer)
    .map(mapTier)
    .sort((one, other) => one.level - other.level)

/** How far the user is on the way to the next tier, as the exchange counts. */
export interface TierProjection {
  volume30d: number | undefined
  currentBalance: number | undefined
  nextVolumeThreshold: number | undefined
  nextBalanceThreshold: number | undefined
  status: string
  /** The exchange's estimate. */
  daysToNext: string
}

export const readProjection = (row: ServerRecord): TierProjection => ({
  volume30d: leadingNumber(row.volume30d),
  currentBalance: leadingNumber(row.currentBalance),
  nextVolumeThreshold: leadingNumber(row.nextVolumeThreshold),
  nextBalanceThreshold: leadingNumber(row.nextBalanceThreshold),
  status: readText(row.status),
  daysToNext: readText(row.estimatedDaysToNext),
})

export interface TierChange {
  fromTier: number
  toTier: number
  isUp: boolean
  createdAt: string
}

export const readTierChange = (row: ServerRecord): TierChange => ({
  fromTier: Math.round(readNumber(row.fromTier)),
  toTier: Math.round(readNumber(row.toTier)),
  isUp: row.direction !== 'DOWN',
  createdAt: readText(row.createdAt),
})

export interface WithdrawFeeRow {
  coin: string
  /** Amounts of the coin, with all their digits. */
  withdrawFee: string
  minWithdraw: string
}

export const readWithdrawFees = (answer: unknown): WithdrawFeeRow[] =>
  readBareList(answer)
    .map((row) => ({
      coin: readText(firstPresent(row, 'coin', 'coinName')).toUpperCase(),
      withdrawFee: plain(readDecimal(row.withdrawFee)),
      minWithdraw: plain(readDecimal(row.minWithdraw)),
    }))
    .filter(({ coin }) => coin !== '')
