import { infiniteQueryOptions, queryOptions, type QueryClient } from '@tanstack/react-query'
import { asRecord, exactNumber, needList } from '#/core/answers/readAnswer'
import { apiGet, apiPost } from '#/core/api/client'
import { changeRows, openRowChanges } from '#/core/lists/rowChanges'
import { unreadCountQuery } from '#/features/markets/home/homeQueries'
import { mapNotification, type NotificationItem } from './notificationRecords'

export const NOTIFICATION_TABS = ['all', 'system', 'trading', 'account', 'security'] as const
export type NotificationTab = (typeof NOTIFICATION_TABS)[number]

const PAGE_SIZE = 20
const LISTS = ['notifications', 'list'] as const
const EVERY = 'every one'
const reads = openRowChanges()

const ask = (tab: NotificationTab, page: number, size: number) =>
  apiGet(`/uc/notifications?page=${page}&size=${size}${tab === 'all' ? '' : `&type=${tab}`}`)

export const notificationPagesQuery = (tab: NotificationTab) =>
  infiniteQueryOptions({
    queryKey: [...LISTS, tab],
    queryFn: async ({ pageParam }) => {
      const askedAt = Date.now()
      const isRead = (id: string) => reads.isNewer(id, askedAt) || reads.isNewer(EVERY, askedAt)
      return needList(await ask(tab, pageParam, PAGE_SIZE))
        .map(mapNotification)
        .map((item) => (isRead(item.id) ? { ...item, isRead: true } : item))
    },
    initialPageParam: 1,
    getNextPageParam: (last, pages) => (last.length >= PAGE_SIZE ? pages.length + 1 : undefined),
    // Kept fresh: "Read all" also marks notifications as read that the list doesn't show yet.
    refetchInterval: 15_000,
  })

/** How many notifications each tab has; undefined for a tab that couldn't be counted. */
export const typeCountsQuery = queryOptions({
  queryKey: ['notifications', 'type-counts'],
  queryFn: async (): Promise<Partial<Record<NotificationTab, number>>> => {
    const answers = await Promise.allSettled(NOTIFICATION_TABS.map((tab) => ask(tab, 1, 1)))
    const counts = answers.map((answer) =>
      answer.status === 'fulfilled' ? exactNumber(asRecord(answer.value).total) : undefined,
    )
    return Object.fromEntries(NOTIFICATION_TABS.map((tab, place) => [tab, counts[place]]))
  },
  staleTime: 60_000,
  refetchInterval: 60_000,
})

function showRead(cache: QueryClient, which: (item: NotificationItem) => boolean): void {
  changeRows<NotificationItem>(cache, LISTS, (item) =>
    !item.isRead && which(item) ? { ...item, isRead: true } : item,
  )
}

/** Shows the notification as read at once. After a failed request, the next reads show it as unread again. */
export async function markRead(cache: QueryClient, id: string): Promise<void> {
  showRead(cache, (item) => item.id === id)
  await reads.tell(id, apiPost('/uc/notifications/mark-read', { id })).catch(() => {})
  await cache.invalidateQueries(unreadCountQuery)
}

export async function markAllRead(cache: QueryClient): Promise<void> {
  showRead(cache, () => true)
  cache.setQueryData(unreadCountQuery.queryKey, 0)
  await reads.tell(EVERY, apiPost('/uc/notifications/mark-all-read')).catch(() => {})
  // Notifications that came meanwhile are marked as read, too: refetched, the list at least shows them.
  await cache.invalidateQueries({ queryKey: ['notifications'] })
}
