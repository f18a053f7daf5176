import type Big from 'big.js'
import { asRecord, readBareList, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { exceeds, positive } from '#/core/format/amount'
import { readUtcMs } from '#/core/format/time'
import type { TFunction } from '#/core/texts/i18n'
import { timeLeft } from '#/core/texts/timeLeft'

export type LaunchpoolStatus = 'ACTIVE' | 'UPCOMING' | 'ENDED'

/** A coin that is staked, and the new token that it farms. */
export interface LaunchpoolPool {
  id: number
  name: string
  stakeCoin: string
  rewardCoin: string
  /** The state by the exchange's word; `statusOf` looks at the clock, too. */
  status: string
  /** Epoch milliseconds. */
  startTime: number | undefined
  endTime: number | undefined
  totalReward: number
  distributedReward: number
  minStake: number
  /** Percent a year; 0 when it isn't told. */
  apr: number
}

/** What the user has in a pool. */
export interface LaunchpoolPosition {
  projectId: number
  stakedAmount: number
  accruedReward: number
  claimedReward: number
  totalEverStaked: number
  history: { opType: string; coin: string; amount: number }[]
}

/** An impossible time counts as missing: no countdown to it would make sense. */
const readTime = (value: unknown): number | undefined => new Date(readUtcMs(value)).getTime() || undefined

export const readPool = (row: ServerRecord): LaunchpoolPool => ({
  id: readNumber(row.id),
  name: readText(row.name),
  stakeCoin: readText(row.stakeCoin),
  rewardCoin: readText(row.rewardCoin),
  status: readText(row.status).toUpperCase(),
  startTime: readTime(row.startTime),
  endTime: readTime(row.endTime),
  totalReward: readNumber(row.totalReward),
  distributedReward: readNumber(row.distributedReward),
  minStake: readNumber(row.minStake),
  apr: readNumber(row.apr),
})

/** A row is the position itself, or holds it in `position`. */
export function readPosition(row: ServerRecord): LaunchpoolPosition {
  const position = asRecord(row.position ?? row)
  return {
    projectId: readNumber(position.projectId),
    stakedAmount: readNumber(position.stakedAmount),
    accruedReward: readNumber(position.accruedReward),
    claimedReward: readNumber(position.claimedReward),
    totalEverStaked: readNumber(row.totalEverStaked),
    history: readBareList(row.history).map((entry) => ({
      opType: readText(entry.opType),
      coin: readText(entry.coin),
      amount: readNumber(entry.amount),
    })),
  }
}

export function statusOf({ status, startTime, endTime }: LaunchpoolPool, now: number): LaunchpoolStatus {
  if (status === 'ENDED' || (endTime !== undefined && now >= endTime)) return 'ENDED'
  if (status === 'UPCOMING' || (startTime !== undefined && now < startTime)) return 'UPCOMING'
  return 'ACTIVE'
}

const places: LaunchpoolStatus[] = ['ACTIVE', 'UPCOMING', 'ENDED']
/** Running pools first, then upcoming ones, then ended ones. */
export const inOrder = (pools: readonly LaunchpoolPool[], now: number): LaunchpoolPool[] =>
  [...pools].sort((one, other) => places.indexOf(statusOf(one, now)) - places.indexOf(statusOf(other, now)))

/** The time until the pool ends, or begins: 1d 01h 01m, then 1h 00m 00s, then 59m 59s. */
export function fmtPoolCountdown(pool: LaunchpoolPool, now: number, t: TFunction): string {
  const status = statusOf(pool, now)
  const target = status === 'ACTIVE' ? pool.endTime : pool.startTime
  if (status === 'ENDED' || target === undefined) return '—'
  return target <= now ? t('common.duration.minutes', { minutes: 0 }) : timeLeft(target - now, t)
}

export const claimableOf = ({ accruedReward, claimedReward }: LaunchpoolPosition): number =>
  Math.max(0, accruedReward - claimedReward)

/** The typed amount; undefined when it isn't valid, or is more than available. */
export function checkStake(typed: string, available: Big | undefined): Big | undefined {
  const amount = positive(typed)
  return amount && !exceeds(amount, available) ? amount : undefined
}
