import { infiniteQueryOptions, queryOptions } from '@tanstack/react-query'
import { apiGet } from '#/core/api/client'
import { readList } from '#/core/format/lenient'
import { LOAN_EVENTS, LOAN_HISTORY, LOANS } from '#/features/loans/loanQueries'
import { mapEvent, nextHistoryPage, readHistoryPage } from './historyRules'

export const loanPagesQuery = infiniteQueryOptions({
  queryKey: LOAN_HISTORY,
  queryFn: async ({ pageParam }) =>
    readHistoryPage(await apiGet(`${LOANS}/orders?pageNo=${pageParam}&pageSize=20`)),
  initialPageParam: 1,
  getNextPageParam: (_last, pages) => nextHistoryPage(pages),
})

export const loanEventsQuery = (orderId: number) =>
  queryOptions({
    queryKey: [...LOAN_EVENTS, orderId],
    queryFn: async () =>
      readList(await apiGet(`${LOANS}/history?orderId=${orderId}&pageNo=1&pageSize=100`)).map(mapEvent),
  })
