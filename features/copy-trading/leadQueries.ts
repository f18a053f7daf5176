import { queryOptions } from '@tanstack/react-query'
import { asRecord, readNumber, readText } from '#/core/answers/readAnswer'
import { ApiError, apiGet } from '#/core/api/client'
import { strictNumber } from './copyRows'

/** What it takes to become a lead trader, and how far the user is. */
export interface LeadTraderRequirements {
  alreadyApproved: boolean
  /** Also true after the application was rejected. */
  alreadyApplied: boolean
  depositOk: boolean
  requiredUsdt: number
  balanceUsdt: number
  /** 0 when no trades are required. */
  requiredMinTrades: number
  tradesOk: boolean
  closedTrades: number
  requiredKycStatus: number
  kycOk: boolean
}

export const requirementsQuery = queryOptions({
  queryKey: ['copy-trading', 'apply-trader-requirements'],
  queryFn: async () => readRequirements(await apiGet('/uc/apply-trader/requirements')),
})

export function readRequirements(answer: unknown): LeadTraderRequirements {
  const row = asRecord(answer)
  return {
    alreadyApproved: Boolean(row.alreadyApproved),
    alreadyApplied: Boolean(row.alreadyApplied),
    depositOk: row.depositOk !== false,
    requiredUsdt: readNumber(row.requiredUsdt),
    balanceUsdt: readNumber(row.balanceUsdt),
    requiredMinTrades: readNumber(row.requiredMinTrades),
    tradesOk: row.tradesOk !== false,
    closedTrades: readNumber(row.closedTrades),
    requiredKycStatus: readNumber(row.requiredKycStatus),
    kycOk: row.kycOk !== false,
  }
}

export interface OwnTraderProfile {
  /** -1 rejected, 0 under review, 1 approved. */
  status: number
  editable: boolean
  /** The reviewer's words: after a rejection, the reason. */
  remarks: string
  avatar: string
  nickname: string
  introduction: string
  coins: string
  profitSharePct: string
  /** The highest profit share that a lead trader may ask, in percent. */
  profitShareCap: number
}

/** The user is no lead trader, and has not asked to become one. */
export const NO_PROFILE = 'no profile'

export const ownProfileQuery = queryOptions({
  queryKey: ['copy-trading', 'my-trader-profile'],
  queryFn: async (): Promise<OwnTraderProfile | typeof NO_PROFILE> => {
    try {
      return readOwnProfile(await apiGet('/uc/copy-trader/my-profile'))
    } catch (failure) {
      if (failure instanceof ApiError && failure.code === 404) return NO_PROFILE
      throw failure
    }
  },
})

export function readOwnProfile(answer: unknown): OwnTraderProfile {
  const row = asRecord(answer)
  const status = strictNumber(row.status)
  return {
    status,
    editable: row.isApproved === true || status === 1,
    remarks: readText(row.remarks),
    avatar: readText(row.avatar),
    nickname: readText(row.nickname),
    introduction: readText(row.introduction),
    coins: readText(row.coins),
    profitSharePct: readText(row.profitSharePct),
    profitShareCap: readNumber(row.profitShareCap) || 50,
  }
}
