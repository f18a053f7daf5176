import { readText, type ServerRecord } from '#/core/answers/readAnswer'

/** What one P2P order is called in URLs and requests: its number, or its id when it has none. */
export function orderReference(row: ServerRecord): string {
  return readText(row.orderNo) || readText(row.id)
}

export const orderAddress = (reference: string): `/p2p/order/${string}` =>
  `/p2p/order/${encodeURIComponent(reference)}`

export type OrderKey = { orderId: string } | { orderNo: string }

/** The field in which a request names the order. Digits alone count as an id. */
export const orderKey = (reference: string): OrderKey =>
  /^[0-9]+$/.test(reference) ? { orderId: reference } : { orderNo: reference }
