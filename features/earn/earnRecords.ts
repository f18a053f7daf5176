import type Big from 'big.js'
import { firstPresent, readList, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { toNumber } from '#/core/answers/rowReader'
import { readDecimal } from '#/core/format/amount'

/** A staking or mining product, or a miner to rent. */
export interface EarnProduct {
  id: number
  coin: string
  name: string
  /** In percent per day or per year: see `period`. */
  apy: number
  /** The upper end when the rate is a range, else 0. */
  rateMax: number
  period: Period
  /** How long the stake is locked; 0: it can be ended at any time. */
  days: number
  /** 0: no limit, here and in `max`. */
  min: number
  max: number
  planType: PlanType
  principalReturnable: boolean
  /** What ending the stake early costs, in percent of it. */
  penalty: number
  /** '' when the product pays in its own coin. */
  rewardCoin: string
  rentAmount: number
  /** Above 0 only for a rented miner. */
  fixedDailyYield: number
  /** 0: no limit. */
  totalCapacity: number
  soldAmount: number
  remark: string
}

export interface EarnOrder {
  id: number
  coin: string
  name: string
  amount: number
  apy: number
  period: Period
  earned: number
  /** 0 active, 2 completed, 3 cancelled. */
  status: number
  lockDays: number
  planType: PlanType
  /** As the exchange wrote it, like `completeAt`. */
  createDate: string
  rewardCoin: string
  /** Not claimed yet. */
  rewardAccrued: number
  rewardClaimed: number
  rentAmount: number
  fixedDailyYield: number
  completeAt: string
  expectedTotalReward: number
}

type Period = 'daily' | 'annual'
export const STAKING = 0
export const MINING = 1
export type PlanType = typeof STAKING | typeof MINING

const readPeriod = (row: ServerRecord): Period => (row.interestPeriod === 'daily' ? 'daily' : 'annual')
const readDays = (row: ServerRecord) => Math.trunc(readNumber(row.day))
const readPlan = (value: unknown): PlanType => (toNumber(value) === MINING ? MINING : STAKING)
const readRewardCoin = (row: ServerRecord) =>
  readText(firstPresent(row, 'rewardCoinName', 'rewardCoin')).trim()

export function mapProduct(row: ServerRecord): EarnProduct {
  const coin = readText(row.fromCoinName ?? 'USDT')
  const apy = readNumber(row.rate)
  const rateMax = readNumber(row.rateMax)
  return {
    id: toNumber(row.id),
    coin,
    name: readText(row.title ?? `${coin} Staking`),
    apy,
    rateMax: rateMax > apy ? rateMax : 0,
    period: readPeriod(row),
    days: readDays(row),
    min: readNumber(row.minMoney),
    max: readNumber(row.maxMoney),
    planType: readPlan(row.planType),
    principalReturnable: toNumber(row.principalReturnable) !== 0,
    penalty: readNumber(row.advanceRedeemPenalty),
    rewardCoin: readRewardCoin(row),
    rentAmount: readNumber(row.rentAmount),
    fixedDailyYield: readNumber(row.fixedDailyYield),
    totalCapacity: readNumber(row.totalCapacity),
    soldAmount: readNumber(row.soldAmount),
    remark: readText(row.remark).trim(),
  }
}

export function mapOrder(row: ServerRecord): EarnOrder {
  const lockDays = readDays(row)
  const fixedDailyYield = readNumber(row.fixedDailyYield)
  return {
    id: toNumber(row.id),
    coin: readText(row.fromCoinName ?? 'USDT'),
    name: readText(row.title ?? 'Staking'),
    amount: readNumber(row.money),
    apy: readNumber(row.rate),
    period: readPeriod(row),
    earned: readNumber(firstPresent(row, 'profit', 'interest')),
    status: toNumber(row.status ?? 0),
    lockDays,
    planType: readPlan(firstPresent(row, 'planType', 'transactionType')),
    createDate: readText(row.createDate),
    rewardCoin: readRewardCoin(row),
    rewardAccrued: readNumber(row.rewardAccrued),
    rewardClaimed: readNumber(row.rewardClaimed),
    rentAmount: readNumber(row.rentAmount),
    fixedDailyYield,
    completeAt: readText(firstPresent(row, 'completeAt', 'completeDate')),
    expectedTotalReward: readNumber(row.expectedTotalReward) || fixedDailyYield * lockDays,
  }
}

/** By coin in capitals; the last row of a coin counts. */
export const readEarnBalances = (answer: unknown): Record<string, Big> =>
  Object.fromEntries(
    readList(answer)
      .map((row): [string, Big] => [
        readText(firstPresent(row, 'coinName', 'coin', 'symbol')).toUpperCase(),
        readDecimal(firstPresent(row, 'balance', 'available', 'coinBalance')),
      ])
      .filter(([coin]) => coin !== ''),
  )

export const isStaking = ({ planType }: EarnProduct): boolean => planType === STAKING
export const isMining = ({ planType }: EarnProduct): boolean => planType === MINING
export const isFlexible = ({ days }: EarnProduct): boolean => days === 0
export const isLocked = ({ days }: EarnProduct): boolean => days > 0

/** A rented miner: the rent is paid once and never refunded, and the yield is credited every day. */
export const isContract = ({ fixedDailyYield }: EarnProduct): boolean => fixedDailyYield > 0
export const isContractOrder = ({ fixedDailyYield }: EarnOrder): boolean => fixedDailyYield > 0

export const hasClaimableReward = ({ rewardCoin, rewardAccrued }: EarnOrder): boolean =>
  rewardCoin !== '' && rewardAccrued > 0

/** In percent a year, so that daily and yearly rates can be compared. */
export const yearlyRate = ({ apy, period }: Pick<EarnProduct, 'apy' | 'period'>): number =>
  period === 'daily' ? apy * 365 : apy
