/*
 * Reads the netted positions for the market chart and normalizes each row, again every five
 * seconds as long as something uses the query.
 */
import { queryOptions } from '@tanstack/react-query'
import { readList } from '#/core/answers/readAnswer'
import { apiGet } from '#/core/api/client'
import { normalizePosition } from '#/features/futures/rules/positions'

export const chartPositionsQuery = queryOptions({
  queryKey: ['market-chart-futures-positions'],
  queryFn: async () => readList(await apiGet('/tx/futures-close/positions-netted')).map(normalizePosition),
  refetchInterval: 5000,
  meta: { money: true },
})
