import { queryOptions } from '@tanstack/react-query'
import { needList } from '#/core/answers/readAnswer'
import { apiFetch, dataOf } from '#/core/api/client'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import {
  isSpotCancelRequestResponse,
  mapHistoryOrder,
  mapOpenOrder,
  type OpenOrderRow,
  type SpotOrderRecord,
} from './orderRows'

const PAGE_SIZE = 50
/** Nobody has more open orders than that; an exchange that repeats itself would be asked for ever. */
const MOST_PAGES = 20

/** A refusal fails the query, so that rows which are already there stay. */
async function fetchOrders(path: string, failure: string, page = 1): Promise<SpotOrderRecord[]> {
  return needList(dataOf(await apiFetch(`${path}?pageNo=${page}&pageSize=${PAGE_SIZE}`), failure))
}

/** All of them: an order that is not on the list can't be cancelled, and its money seems to be gone. */
async function fetchOpenOrders(): Promise<OpenOrderRow[]> {
  const orders: OpenOrderRow[] = []
  for (let page = 1; page <= MOST_PAGES; page++) {
    const records = await fetchOrders('/tx/spot/open-orders', 'Failed to load orders', page)
    orders.push(...records.map(mapOpenOrder))
    if (records.length < PAGE_SIZE) break
  }
  return withoutRepeats(orders, ({ id }) => id)
}

export const openOrdersQuery = queryOptions({
  queryKey: ['spot', 'open-orders'],
  queryFn: fetchOpenOrders,
  refetchInterval: 5000,
  meta: { money: true, follows: JSON.stringify },
})

export const orderHistoryQuery = queryOptions({
  queryKey: ['spot', 'order-history'],
  queryFn: async () => (await fetchOrders('/tx/spot/history', 'Failed to load history')).map(mapHistoryOrder),
  meta: { money: true },
})

/** Asks once to cancel. True when the exchange has only taken note and will do it later. */
export async function sendCancel(id: string, failure: string): Promise<boolean> {
  const body = new URLSearchParams({ orderId: id }).toString()
  const envelope = await apiFetch('/tx/spot/cancel', { method: 'POST', body })
  dataOf(envelope, failure)
  return isSpotCancelRequestResponse(envelope)
}
