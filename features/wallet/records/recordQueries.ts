/*
 * Describes the endless query behind the records list: one page is fetched per page number, and
 * the number of the next is worked out from the pages loaded so far.
 */
import { infiniteQueryOptions } from '@tanstack/react-query'
import { asRecord, needList, readNumber, type ServerRecord } from '#/core/answers/readAnswer'
import { apiGet } from '#/core/api/client'
import { nextPage } from '#/core/lists/nextPage'
import { mapRecordRow, type RecordTab } from './recordRules'

/**
 * Used for the request and for finding the next page; the two must agree.
 */
const RECORDS_PAGE_SIZE = 20

/**
 * An empty string in a field means that it doesn't filter.
 */
export interface RecordFilters {
  status: string
  coin: string
  search: string
}

async function fetchRecordsPage(tab: RecordTab, filters: RecordFilters, page: number) {
  const query = new URLSearchParams({ pageNo: `${page}`, pageSize: `${RECORDS_PAGE_SIZE}` })
  if (filters.status) query.set('status', filters.status)
  if (filters.coin) query.set('coin', filters.coin)
  if (filters.search) query.set('q', filters.search)
  const answer = await apiGet(`/uc/${tab}/records?${query.toString()}`)
  const rows = needList(answer)
  // A bare list is its own total: 7 rows give 7. A wrapped answer tells its total itself.
  return { rows, total: Array.isArray(answer) ? rows.length : readNumber(asRecord(answer).total) }
}

/**
 * The key holds all that the request depends on, so each choice has its own pages. For a deposit
 * shown as "3/12" the status key is missing, so the text made by follows stays the same at "4/12".
 */
export const recordsQuery = (tab: RecordTab, { status, coin, search }: RecordFilters) =>
  infiniteQueryOptions({
    queryKey: ['wallet', 'records', tab, status, coin, search],
    queryFn: ({ pageParam }) => fetchRecordsPage(tab, { status, coin, search }, pageParam),
    initialPageParam: 1,
    getNextPageParam: (_last, pages) => nextPage(pages, RECORDS_PAGE_SIZE),
    meta: {
      money: true,
      // A status, such as "Credited", moves money; one more confirmation doesn't.
      follows: ({ pages }: { pages: { rows: ServerRecord[] }[] }) =>
        pages[0]!.rows
          .map((row, index) => mapRecordRow(row, index, tab))
          .map(({ id, status }) => `${id} ${status.key}`)
          .join(),
    },
  })
