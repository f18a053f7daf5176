import { queryOptions } from '@tanstack/react-query'
import { asRecord, readBareList, readNumber, readText } from '#/core/answers/readAnswer'
import { apiGet, apiPost } from '#/core/api/client'

/** What the exchange has on file. Its states are numbers: see `identityRules`. */
export interface KycDetail {
  realName: string
  idCard: string
  country: string
  auditStatus: unknown
  rejectReason: string
  l3AuditStatus: unknown
  l3RejectReason: string
}

export const kycDetailQuery = queryOptions({
  queryKey: ['account', 'kyc-detail'],
  queryFn: async (): Promise<KycDetail> => {
    const detail = asRecord(await apiPost('/uc/approve/real/detail'))
    return {
      realName: readText(detail.realName),
      idCard: readText(detail.idCard),
      country: readText(detail.country),
      auditStatus: detail.auditStatus,
      rejectReason: readText(detail.rejectReason),
      l3AuditStatus: detail.l3AuditStatus ?? 0,
      l3RejectReason: readText(detail.l3RejectReason),
    }
  },
})

export const kycConfigQuery = queryOptions({
  queryKey: ['account', 'kyc-config'],
  queryFn: async () => asRecord(await apiGet('/uc/kyc/config')),
  staleTime: 60_000,
})

export interface KycLevelInfo {
  level: number
  title: string
  /** Withdrawal limit in US dollars a day; 0 for no limit. Undefined in `BUILT_IN_LEVELS`. */
  dailyLimit?: number
}

export const kycLevelsQuery = queryOptions({
  queryKey: ['account', 'kyc-levels'],
  // Needs no session: the levels are the same for everybody.
  queryFn: async () =>
    readBareList(await apiGet('/uc/approve/kyc/levels', { skipAuth: true })).map(
      ({ level, title, dailyWithdrawLimitUsdt }): KycLevelInfo => ({
        level: readNumber(level),
        title: readText(title),
        dailyLimit: readNumber(dailyWithdrawLimitUsdt),
      }),
    ),
  staleTime: 300_000,
})
