import { infiniteQueryOptions } from '@tanstack/react-query'
import { asRecord, needList, readNumber } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { nextPage, PAGE_SIZE } from '#/features/copy-trading/copyPages'
import { QK } from '#/features/copy-trading/copyQueries'
import { mapCopyOrder } from '#/features/copy-trading/copyRows'

export const copyOrderPagesQuery = infiniteQueryOptions({
  queryKey: [...QK.orders, 'paged'],
  queryFn: async ({ pageParam }) => {
    const answer = await apiPost('/uc/copy-trader/my-orders', { pageNo: pageParam, pageSize: PAGE_SIZE })
    const rows = needList(answer).map(mapCopyOrder)
    // A page that is not full, or comes without a total, is the last: with a total of 0 no further one is requested.
    const total = rows.length < PAGE_SIZE ? 0 : readNumber(asRecord(answer).total)
    return { rows, total }
  },
  initialPageParam: 1,
  getNextPageParam: (_last, pages) => nextPage(pages),
  // The profit of open orders changes all the time.
  refetchInterval: 10_000,
  meta: { money: true },
})
