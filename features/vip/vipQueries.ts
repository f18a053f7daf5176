/*
 * Defines the fee-tier and VIP reads as query definitions that a component can hand to React
 * Query. The raw answers pass through the readers of tierRecords, so consumers work with parsed
 * records.
 */
import { queryOptions } from '@tanstack/react-query'
import { accountList, accountRecord } from '#/core/api/accountQuery'
import { apiGet } from '#/core/api/client'
import { accountFeesQuery } from '#/core/balances/accountFees'
import { mapTier, readProjection, readTierChange, readTiers, readWithdrawFees } from './tierRecords'

export const tiersQuery = queryOptions({
  queryKey: ['vip', 'tiers'],
  queryFn: async () => readTiers(await apiGet('/uc/fees/tiers')),
})

/**
 * The spread keeps the key and the fetching of the account fees query, so both share one cache
 * entry; `select` changes only what readers of this query see.
 */
export const ownTierQuery = queryOptions({
  ...accountFeesQuery,
  // An answer without a level tells no tier.
  select: (answer) => ('level' in answer ? mapTier(answer) : undefined),
})

export const withdrawFeesQuery = queryOptions({
  queryKey: ['vip', 'withdrawals'],
  queryFn: async () => readWithdrawFees(await apiGet('/uc/fees/withdrawals')),
})

export const projectionQuery = accountRecord({
  queryKey: ['vip', 'projection'],
  ask: () => apiGet('/uc/vip/projection'),
  read: readProjection,
})

export const tierHistoryQuery = accountList({
  queryKey: ['vip', 'history'],
  ask: () => apiGet('/uc/vip/history'),
  read: readTierChange,
})
