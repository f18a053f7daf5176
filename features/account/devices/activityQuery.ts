/*
 * Reads the activity log page by page for an endless list. `fetchPage` gets one page, and the
 * query works out from its length whether to ask for another.
 */
import { infiniteQueryOptions } from '@tanstack/react-query'
import { needList } from '#/core/answers/readAnswer'
import { apiGet } from '#/core/api/client'
import { readActivity, type ActivityLogEntry } from '#/features/account/activity'

export const ACTIVITY_PAGE_SIZE = 20

/** Pages are counted from 1. */
export async function fetchPage(page: number): Promise<ActivityLogEntry[]> {
  const rows = needList(await apiGet(`/uc/activity/log?page=${page}&pageSize=${ACTIVITY_PAGE_SIZE}`))
  // Numbers the rows across pages, not within one: the first row of page 3 is 2 * 20 + 0 = 40.
  return rows.map((row, index) => readActivity(row, (page - 1) * ACTIVITY_PAGE_SIZE + index))
}

export const activityQuery = infiniteQueryOptions({
  queryKey: ['account', 'activity-log', 'pages'],
  queryFn: ({ pageParam }) => fetchPage(pageParam),
  initialPageParam: 1,
  // A page that isn't full is the last. With exactly 40 entries, page 2 is full, so an empty page
  // 3 is read before the list ends.
  getNextPageParam: (last, pages) => (last.length >= ACTIVITY_PAGE_SIZE ? pages.length + 1 : undefined),
})
