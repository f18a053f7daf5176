import { accountList } from '#/core/api/accountQuery'
import { apiFetch, dataOf } from '#/core/api/client'
import { everyRow, FULL_PAGE } from '#/core/lists/everyRow'
import { isSpotCancelRequestResponse, mapHistoryOrder, mapOpenOrder } from './orderRows'

/** A refusal fails the query, so that rows which are already there stay. */
const askOrders = async (path: string, failure: string, pageNo = 1) =>
  dataOf(await apiFetch(`${path}?pageNo=${pageNo}&pageSize=${FULL_PAGE}`), failure)

export const openOrdersQuery = accountList({
  queryKey: ['spot', 'open-orders'],
  // All pages: only one pair is shown, and orders of other pairs may fill the first.
  ask: () => everyRow((pageNo) => askOrders('/tx/spot/open-orders', 'Failed to load orders', pageNo)),
  read: mapOpenOrder,
  refetchInterval: 5000,
  follows: JSON.stringify,
})

export const orderHistoryQuery = accountList({
  queryKey: ['spot', 'order-history'],
  ask: () => askOrders('/tx/spot/history', 'Failed to load history'),
  read: mapHistoryOrder,
})

/** Asks once to cancel. True when the exchange has accepted the request, but will cancel later. */
export async function sendCancel(id: string, failure: string): Promise<boolean> {
  const body = new URLSearchParams({ orderId: id }).toString()
  const envelope = await apiFetch('/tx/spot/cancel', { method: 'POST', body })
  dataOf(envelope, failure)
  return isSpotCancelRequestResponse(envelope)
}
