/*
 * Defines what the referral screens ask of the server, as options for TanStack Query. Each one
 * joins a cache key, a request and a reader that turns the raw answer into a typed value. What
 * belongs to the signed-in account mostly goes through accountRecord or accountList, the rest
 * through plain queryOptions.
 */
import { queryOptions } from '@tanstack/react-query'
import { exactNumber, readText } from '#/core/answers/readAnswer'
import { accountList, accountRecord } from '#/core/api/accountQuery'
import { apiGet, apiPost } from '#/core/api/client'
import {
  readAffiliateStatus,
  readAffiliateTiers,
  readCommission,
  readInvitee,
  readLeaderboard,
  readNetwork,
  readRates,
} from './referralRecords'

/**
 * In milliseconds, as TanStack Query counts its times.
 */
const MINUTE = 60_000

export const codeQuery = accountRecord({
  queryKey: ['referral', 'code'],
  ask: () => apiGet('/uc/user-info'),
  // The code is one field of the user's record; the rest of that answer is dropped.
  read: ({ promotionCode }) => readText(promotionCode),
})

/** The answer is the bare number. */
export const inviteeCountQuery = queryOptions({
  queryKey: ['referral', 'count'],
  queryFn: async () => {
    // No answer at all counts as 0. Anything else that can't be read as a number throws, so the
    // query fails instead of showing a wrong count.
    const count = exactNumber((await apiPost('/uc/referral/count')) ?? 0)
    if (count === undefined) throw new Error('Request failed')
    return count
  },
})

/** These lists come whole: megabytes for who has invited thousands. */
const wholeList = { refetchInterval: 5 * MINUTE, staleTime: 5 * MINUTE }

export const commissionsQuery = accountList({
  queryKey: ['referral', 'commissions'],
  ask: () => apiPost('/uc/referral/commission-history'),
  read: readCommission,
  ...wholeList,
})

export const inviteesQuery = accountList({
  queryKey: ['referral', 'invitees'],
  ask: () => apiGet('/uc/referral/list'),
  read: readInvitee,
  ...wholeList,
})

export type Period = 'all' | '7d' | '30d' | '90d'
/**
 * The period is part of the key, so each one is cached by itself. At most 50 entries are asked
 * for.
 */
export const leaderboardQuery = (period: Period) =>
  accountRecord({
    queryKey: ['referral', 'leaderboard', period],
    ask: () => apiGet(`/uc/referral/leaderboard?period=${period}&limit=50`),
    read: readLeaderboard,
  })

export const ratesQuery = queryOptions({
  queryKey: ['referral', 'rates'],
  // readRates fills in whatever the answer lacks, so data from here is complete, but a failed
  // request still leaves none.
  queryFn: async () => readRates(await apiPost('/uc/referral/public-rates')),
  staleTime: 10 * MINUTE,
})

export const networkQuery = accountRecord({
  queryKey: ['referral', 'network'],
  ask: () => apiPost('/uc/referral/network'),
  read: readNetwork,
  staleTime: 5 * MINUTE,
})

export const affiliateTiersQuery = queryOptions({
  queryKey: ['referral', 'affiliate-tiers'],
  queryFn: async () => readAffiliateTiers(await apiGet('/uc/affiliate/tiers-public', { skipAuth: true })),
  staleTime: 5 * MINUTE,
})

/**
 * Used in two places: AffiliateCard picks its panel by it, and usePartnerForm looks an application
 * up in it and invalidates it by its key.
 */
export const affiliateStatusQuery = accountRecord({
  queryKey: ['referral', 'affiliate-status'],
  ask: () => apiGet('/uc/affiliate/my-status'),
  read: readAffiliateStatus,
  staleTime: MINUTE,
})
