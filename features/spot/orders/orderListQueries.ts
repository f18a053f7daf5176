import { queryOptions, type QueryClient } from '@tanstack/react-query'
import { apiFetch, dataOf } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { readList } from '#/core/format/lenient'
import { isSpotCancelRequestResponse, mapHistoryOrder, mapOpenOrder, type SpotOrderRecord } from './orderRows'

/** A refusal fails the query, so that rows which are already there stay. */
async function fetchOrders(path: string, failure: string): Promise<SpotOrderRecord[]> {
  return readList(dataOf(await apiFetch(`${path}?pageNo=1&pageSize=50`), failure))
}

export const openOrdersQuery = queryOptions({
  queryKey: ['spot-open-orders'],
  queryFn: async () => (await fetchOrders('/tx/spot/open-orders', 'Failed to load orders')).map(mapOpenOrder),
  refetchInterval: 5000,
})

export const orderHistoryQuery = queryOptions({
  queryKey: ['spot-order-history'],
  queryFn: async () => (await fetchOrders('/tx/spot/history', 'Failed to load history')).map(mapHistoryOrder),
})

/** Asks once to cancel. True when the exchange has only taken note and will do it later. */
export async function sendCancel(id: string, failure: string): Promise<boolean> {
  const body = new URLSearchParams({ orderId: id }).toString()
  const envelope = await apiFetch('/tx/spot/cancel', { method: 'POST', body })
  dataOf(envelope, failure)
  return isSpotCancelRequestResponse(envelope)
}

/** After an order was placed or cancelled. Ends when the open orders are there anew. */
export async function refreshSpotOrders(cache: QueryClient): Promise<void> {
  moneyMoved(cache)
  void cache.invalidateQueries({ queryKey: orderHistoryQuery.queryKey })
  await cache.invalidateQueries({ queryKey: openOrdersQuery.queryKey })
}
