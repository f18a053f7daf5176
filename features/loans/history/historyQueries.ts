/*
 * Defines the two reads behind the loan history: the paged list of loans, and the events of one
 * loan, asked for as a single page.
 */
import { infiniteQueryOptions } from '@tanstack/react-query'
import { accountList } from '#/core/api/accountQuery'
import { nextPage } from '#/core/lists/nextPage'
import { askLoans } from '#/features/loans/loanQueries'
import { mapEvent, readHistoryPage } from './historyRules'

/**
 * Used for the request and for `nextPage`, which must both count with the same size.
 */
const PAGE_SIZE = 20

export const loanPagesQuery = infiniteQueryOptions({
  queryKey: ['loans', 'orders-history'],
  queryFn: async ({ pageParam }) =>
    readHistoryPage(await askLoans(`orders?pageNo=${pageParam}&pageSize=${PAGE_SIZE}`)),
  initialPageParam: 1,
  getNextPageParam: (_last, pages) => nextPage(pages, PAGE_SIZE),
  meta: { money: true },
})

export const loanEventsQuery = (orderId: number) =>
  accountList({
    queryKey: ['loans', 'history', orderId],
    ask: () => askLoans(`history?orderId=${orderId}&pageNo=1&pageSize=100`),
    read: mapEvent,
  })
