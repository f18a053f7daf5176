import { infiniteQueryOptions, type QueryClient } from '@tanstack/react-query'
import { create } from 'zustand'
import { needList } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { forgetWithSession, getToken } from '#/core/api/token'
import { changeRows, openRowChanges } from '#/core/lists/rowChanges'
import { showAlert } from '#/core/overlays/alert'
import type { TFunction } from '#/core/texts/i18n'
import { mapMessage, type InboxMessage } from './messageRules'

const PAGE_SIZE = 50
const reads = openRowChanges()

export const inboxQuery = infiniteQueryOptions({
  queryKey: ['messages', 'inbox'],
  queryFn: async ({ pageParam }) => {
    const askedAt = Date.now()
    return needList(await apiPost('/uc/message/list', { pageNo: pageParam, pageSize: PAGE_SIZE }))
      .map(mapMessage)
      .map((message) => (reads.isNewer(message.id, askedAt) ? { ...message, isRead: true } : message))
  },
  initialPageParam: 1,
  getNextPageParam: (last, pages) => (last.length >= PAGE_SIZE ? pages.length + 1 : undefined),
})

function showRead(cache: QueryClient, ids: readonly string[]): void {
  changeRows<InboxMessage>(cache, inboxQuery.queryKey, (message) =>
    ids.includes(message.id) ? { ...message, isRead: true } : message,
  )
}

/** Asking for a message's details marks it as read. A failure needs no word: the message is unread again next time. */
const tellRead = (id: string) => reads.tell(id, apiPost('/uc/message/detail', { id })).catch(() => {})

export function markMessageRead(cache: QueryClient, id: string): void {
  showRead(cache, [id])
  void tellRead(id)
}

const AT_ONCE = 10

/** Sends one request for each message: the exchange has none that marks them all as read. */
export async function markMessagesRead(cache: QueryClient, ids: readonly string[]): Promise<void> {
  const session = getToken()
  for (let start = 0; start < ids.length && getToken() === session; start += AT_ONCE)
    await Promise.all(ids.slice(start, start + AT_ONCE).map(tellRead))
  if (getToken() === session) showRead(cache, ids)
}

/** Deleted messages stay in the cache and are only hidden: if the exchange refuses the deletion, the message shows again. */
export const useDeleted = create<{ ids: ReadonlySet<string> }>(() => ({ ids: new Set() }))
forgetWithSession(() => useDeleted.setState({ ids: new Set() }))

export async function deleteMessage(cache: QueryClient, id: string, t: TFunction): Promise<void> {
  const session = getToken()
  useDeleted.setState(({ ids }) => ({ ids: new Set(ids).add(id) }))
  try {
    await apiPost('/uc/message/delete', { id })
  } catch (failure) {
    if (getToken() !== session) return
    useDeleted.setState(({ ids }) => ({ ids: new Set([...ids].filter((other) => other !== id)) }))
    showAlert(t('common.error'), (failure as Error).message || t('messages.deleteFailed'))
  }
  // After a deletion the messages below have moved up by one: the next page would begin a message too late.
  await cache.invalidateQueries(inboxQuery)
}
