import { infiniteQueryOptions, queryOptions } from '@tanstack/react-query'
import { asRecord, readList } from '#/core/answers/readAnswer'
import { apiGet, apiPost } from '#/core/api/client'
import { mapAnnouncement } from './announcementRules'

const PAGE_SIZE = 20
/** The server can't filter by category: each category shows what it has among this many. */
const BATCH_SIZE = 200

// Everybody reads the same, so these requests need no session.
const skipAuth = true

async function ask(pageNo: number, pageSize: number, lang: string) {
  const rows = readList(await apiPost('/uc/announcement/page', { pageNo, pageSize, lang }, { skipAuth }))
  return rows.map((row) => mapAnnouncement(row, lang))
}

export const announcementPagesQuery = (language: string) =>
  infiniteQueryOptions({
    queryKey: ['announcements', 'all', language],
    queryFn: ({ pageParam }) => ask(pageParam, PAGE_SIZE, language),
    initialPageParam: 1,
    getNextPageParam: (last, pages) => (last.length >= PAGE_SIZE ? pages.length + 1 : undefined),
    staleTime: 60_000,
  })

/** One list for all categories, so that going from one to the next needs no request. */
export const announcementBatchQuery = (language: string) =>
  infiniteQueryOptions({
    queryKey: ['announcements', 'batch', language],
    queryFn: () => ask(1, BATCH_SIZE, language),
    initialPageParam: 1,
    getNextPageParam: () => undefined,
    staleTime: 60_000,
  })

export const announcementQuery = (id: string) =>
  queryOptions({
    queryKey: ['announcements', 'one', id],
    queryFn: async () => asRecord(await apiGet(`/uc/announcement/${encodeURIComponent(id)}`, { skipAuth })),
    staleTime: 300_000,
  })

export const contentPageQuery = (key: string) =>
  queryOptions({
    queryKey: ['announcements', 'content-page', key],
    queryFn: async () => asRecord(await apiGet(`/uc/cms/page/${encodeURIComponent(key)}`, { skipAuth })),
    staleTime: 300_000,
  })
