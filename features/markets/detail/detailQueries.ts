/*
 * Declares the netted futures positions as a polled list; useTpSl invalidates its key after
 * sending new levels.
 */
import { accountList } from '#/core/api/accountQuery'
import { apiGet } from '#/core/api/client'
import { normalizePosition } from '#/features/futures/rules/positions'

export const chartPositionsQuery = accountList({
  queryKey: ['futures', 'chart-positions'],
  ask: () => apiGet('/tx/futures-close/positions-netted'),
  read: normalizePosition,
  refetchInterval: 5000,
})
