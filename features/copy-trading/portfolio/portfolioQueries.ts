/*
 * Reads the followed traders page by page, starting at page 1, with `nextPage` deciding from the
 * pages so far whether another follows.
 */
import { infiniteQueryOptions } from '@tanstack/react-query'
import { asRecord, needList, readNumber } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { nextPage, PAGE_SIZE } from '#/features/copy-trading/copyPages'
import { QK } from '#/features/copy-trading/copyQueries'
import { mapFollow } from '#/features/copy-trading/copyRows'

export const followPagesQuery = infiniteQueryOptions({
  queryKey: [...QK.following, 'paged'],
  queryFn: async ({ pageParam }) => {
    const answer = await apiPost('/uc/my-trader-list', { pageNo: pageParam, pageSize: PAGE_SIZE })
    // A total of 0 would end the paging, so one that reads as 0 is passed on as undefined.
    return {
      rows: needList(answer).map(mapFollow),
      total: readNumber(asRecord(answer).total) || undefined,
    }
  },
  initialPageParam: 1,
  getNextPageParam: (_last, pages) => nextPage(pages),
  meta: { money: true },
})
