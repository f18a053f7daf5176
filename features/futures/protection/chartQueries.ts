import { queryOptions } from '@tanstack/react-query'
import { apiGet } from '#/core/api/client'
import { readList } from '#/core/format/lenient'
import { normalizeEntrust } from '#/features/futures/rules/entrusts'
import { normalizePosition } from '#/features/futures/rules/positions'

export const chartPositionsQuery = queryOptions({
  queryKey: ['market-chart-futures-positions'],
  queryFn: async () => readList(await apiGet('/tx/futures-close/positions-netted')).map(normalizePosition),
  refetchInterval: 5000,
})

export const chartEntrustsQuery = queryOptions({
  queryKey: ['market-chart-futures-entrusts'],
  queryFn: async () =>
    readList(await apiGet('/tx/futures/current-entrust?pageNo=1&pageSize=50')).map(normalizeEntrust),
  refetchInterval: 5000,
})
