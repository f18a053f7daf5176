import { infiniteQueryOptions, queryOptions } from '@tanstack/react-query'
import { needList } from '#/core/answers/readAnswer'
import { apiGet } from '#/core/api/client'
import { LOANS } from '#/features/loans/loanQueries'
import { mapEvent, nextHistoryPage, readHistoryPage } from './historyRules'

export const loanPagesQuery = infiniteQueryOptions({
  queryKey: ['loans', 'orders-history'],
  queryFn: async ({ pageParam }) =>
    readHistoryPage(await apiGet(`${LOANS}/orders?pageNo=${pageParam}&pageSize=20`)),
  initialPageParam: 1,
  getNextPageParam: (_last, pages) => nextHistoryPage(pages),
  meta: { money: true },
})

export const loanEventsQuery = (orderId: number) =>
  queryOptions({
    queryKey: ['loans', 'history', orderId],
    queryFn: async () =>
      needList(await apiGet(`${LOANS}/history?orderId=${orderId}&pageNo=1&pageSize=100`)).map(mapEvent),
    meta: { money: true },
  })
