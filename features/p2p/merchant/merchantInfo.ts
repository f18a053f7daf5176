import { exactNumber, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { accountRecord } from '#/core/api/accountQuery'
import { apiGet } from '#/core/api/client'
import { parseUtcMs } from '#/core/format/time'
import { isSet, readCount } from '#/features/p2p/readRecord'

/** What the exchange knows of the user as a merchant. */
export interface MerchantInfo {
  isMerchant: boolean
  /** -1 rejected, 0 and 2 in review, 1 active, 3 suspended, 4 limited or closed, 5 frozen, 6 closing, 7 blocked. */
  status: number | undefined
  id: string
  merchantName: string
  bio: string
  country: string
  avatar: string
  /** In USDT; undefined when nothing is said of it. */
  bond: number | undefined
  /** The bond has been returned. */
  released: boolean | undefined
  releasePending: boolean
  isReleaseDated: boolean
  /** From when the bond can be claimed, in milliseconds. */
  claimableAt: number | undefined
  timelockDays: number
  isVerified: boolean
  level: number
  totalTrades: number
  completionRate: number
  /** Minutes. */
  avgReleaseTime: number
  /** Every P2P trade needs a verified identity. */
  needsIdentity: boolean
}

const DAY = 86_400_000

export function mapMerchantInfo(record: ServerRecord): MerchantInfo {
  const days = exactNumber(record.timelockDays) ?? 0
  const timelockDays = Number.isInteger(days) && days > 0 ? days : 7
  const eligible = readText(record.eligibleFinalizeAt)
  const claimableAt = eligible
    ? parseUtcMs(eligible)
    : parseUtcMs(record.releaseRequestedAt) + timelockDays * DAY
  return {
    isMerchant: record.isMerchant === '1',
    status: exactNumber(record.status),
    id: readText(record.id),
    merchantName: readText(record.merchantName),
    bio: readText(record.bio),
    country: readText(record.country),
    avatar: readText(record.avatar),
    bond: (record.bond ?? undefined) === undefined ? undefined : readNumber(record.bond),
    released: typeof record.released === 'boolean' ? record.released : undefined,
    releasePending: isSet(record.releasePending),
    isReleaseDated: Boolean(record.releaseRequestedAt),
    claimableAt: Number.isNaN(claimableAt) ? undefined : claimableAt,
    timelockDays,
    isVerified: record.isVerified === true,
    level: readNumber(record.level),
    totalTrades: readCount(record.totalTrades),
    completionRate: readNumber(record.completionRate),
    avgReleaseTime: readCount(record.avgReleaseTime),
    needsIdentity: record.globalAllowNonKycUserTrade === false,
  }
}

export const merchantInfoQuery = accountRecord({
  queryKey: ['p2p', 'merchant'],
  ask: () => apiGet('/uc/p2p/merchant-info'),
  read: mapMerchantInfo,
})
