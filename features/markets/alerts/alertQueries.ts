/*
 * Holds the reads of the price alerts, their deletion, and the refresh that invalidates the cached
 * list.
 */
import { queryOptions, type QueryClient } from '@tanstack/react-query'
import { needList } from '#/core/answers/readAnswer'
import { apiGet } from '#/core/api/client'

/** Whether the exchange offers price alerts. */
export const alertsEnabledQuery = queryOptions({
  queryKey: ['markets', 'price-alert-enabled'],
  // Any answer but true means no, while a failed request stays an error and can be retried.
  queryFn: async () => (await apiGet('/uc/price-alert/enabled')) === true,
  staleTime: 60_000,
})

export const alertListQuery = queryOptions({
  queryKey: ['markets', 'price-alert-list'],
  queryFn: async () => needList(await apiGet('/uc/price-alert/list')),
})

export const refreshAlerts = (cache: QueryClient): Promise<void> =>
  cache.invalidateQueries({ queryKey: alertListQuery.queryKey })

/**
 * Escaping keeps an id such as 7/8?all within one path segment.
 */
export const deleteAlert = (id: string) =>
  apiGet(`/uc/price-alert/delete/${encodeURIComponent(id)}`, { method: 'DELETE' })
