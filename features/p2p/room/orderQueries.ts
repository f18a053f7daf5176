import { queryOptions, type QueryClient } from '@tanstack/react-query'
import { needRecord, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { accountList, accountRecord } from '#/core/api/accountQuery'
import { apiGet } from '#/core/api/client'
import { readNow } from '#/core/api/queryClient'
import { readUserNow, useSession } from '#/core/session/session'
import { mapDetail } from '#/features/p2p/appeals/appealRecord'
import { readOneLine } from '#/features/p2p/readRecord'
import { readChatPage, type ChatPage } from './chatRecord'
import { orderKey } from './orderKey'
import { readOrder, type P2POrder } from './orderRecord'
import { subjectOf } from './orderRules'

const orderQS = (reference: string) =>
  new URLSearchParams(orderKey(reference)).toString().replaceAll('+', '%20')

/** Shows old data without limit: offline, the buyer must not lose sight of the account in the middle of a transfer. */
const alwaysShown = { maxAge: Infinity }

export const orderQuery = (reference: string) =>
  accountRecord({
    ...alwaysShown,
    queryKey: ['p2p', 'order', reference],
    async ask() {
      const order = needRecord(await apiGet(`/uc/p2p/order-detail?${orderQS(reference)}`))
      // Only an order that doesn't say whether the user buys or sells has to wait for the user record.
      const isRoleMissing = (order.isBuyer ?? null) === null
      if (isRoleMissing && !useSession.getState().user) await readUserNow()
      return order
    },
    read: (order) => readOrder(order, readText(useSession.getState().user?.id), Date.now()),
    // An order that the counterparty, or the clock, has ended has moved money.
    follows: ({ status }) => `${status}`,
  })

/**
 * Shows what the exchange has just accepted, since the next read may fail. `before` is the order at the press: one that
 * has moved on since then stays as it is.
 */
export function showAccepted(
  cache: QueryClient,
  reference: string,
  before: P2POrder,
  change: Partial<P2POrder>,
): void {
  cache.setQueriesData<P2POrder>({ queryKey: ['p2p', 'order', reference] }, (order) =>
    order && subjectOf(order) === subjectOf(before) ? { ...order, ...change } : undefined,
  )
}

/** For `lookUp`: reads the order, and tells whether all of `change` is true of it. */
export async function isAccepted(reference: string, change: Partial<P2POrder>): Promise<boolean> {
  const order = await readNow(orderQuery(reference))
  return JSON.stringify({ ...order, ...change }) === JSON.stringify(order)
}

/** The newest messages; with a page number those before them. */
export const fetchChat = async (reference: string, pageNo?: number): Promise<ChatPage> => {
  const paging = pageNo === undefined ? '' : `&pageNo=${pageNo}&pageSize=50`
  return readChatPage(await apiGet(`/uc/p2p/chat/messages?${orderQS(reference)}${paging}`))
}

export interface OrderEvent {
  id: string
  type: string
  actorUid: string
  detail: string
  createdAt: string
}
const readEvent = (row: ServerRecord): OrderEvent => ({
  id: readText(row.id),
  type: readText(row.eventType),
  actorUid: readNumber(row.actorUid) === 0 ? '' : readText(row.actorUid),
  detail: readOneLine(row.detail),
  createdAt: readText(row.createdAt),
})

export const eventsQuery = (reference: string) =>
  accountList({
    ...alwaysShown,
    queryKey: ['p2p', 'order-events', reference],
    ask: () => apiGet(`/uc/p2p/order-events?${orderQS(reference)}`),
    read: readEvent,
  })

export const appealsQuery = (reference: string) =>
  accountList({
    ...alwaysShown,
    queryKey: ['p2p', 'order-appeals', reference],
    ask: () => apiGet(`/uc/p2p/appeal-by-order?${orderQS(reference)}`),
    read: mapDetail,
  })

/** No `accountRecord`: the newest page may also come as a bare list. */
export const chatQuery = (reference: string) =>
  queryOptions({
    queryKey: ['p2p', 'order-chat', reference],
    queryFn: () => fetchChat(reference),
    meta: alwaysShown,
  })
