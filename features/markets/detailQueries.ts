/*
 * Declares two queries, repeated every five seconds, that unwrap an answer through rows and then
 * normalize its entries.
 */
import { queryOptions } from '@tanstack/react-query'
import { apiGet } from '#/core/api/client'
import { asRecord, firstPresent, readList } from '#/core/format/lenient'
import { normalizeEntrust } from '#/features/futures/entrusts'
import { normalizePosition } from '#/features/futures/positions'

/**
 * Accepts a bare array, or a record with the list under content or records.
 */
const rows = (answer: unknown) =>
  readList(Array.isArray(answer) ? answer : firstPresent(asRecord(answer), 'content', 'records'))

export const chartPositionsQuery = queryOptions({
  queryKey: ['market-chart-futures-positions'],
  queryFn: async () => rows(await apiGet('/tx/futures-close/positions-netted')).map(normalizePosition),
  refetchInterval: 5000,
})

export const chartEntrustsQuery = queryOptions({
  queryKey: ['market-chart-futures-entrusts'],
  // Asks for page 1 alone, so a longer list is cut at 50.
  queryFn: async () =>
    rows(await apiGet('/tx/futures/current-entrust?pageNo=1&pageSize=50')).map(normalizeEntrust),
  refetchInterval: 5000,
})
