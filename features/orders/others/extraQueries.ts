/*
 * Loads one extra market's records page by page and turns each page into rows. `fetchRecords`
 * picks the service for market and scope, `readExtraRows` filters and maps the answer, and the
 * number of records received decides whether another page is asked for.
 */
import { infiniteQueryOptions } from '@tanstack/react-query'
import { needList } from '#/core/answers/readAnswer'
import { apiGet, apiPost } from '#/core/api/client'
import { untilAnswered } from '#/core/api/queryClient'
import {
  ORDERS_PAGE_SIZE,
  ORDERS_POLL_MS,
  type ExtraMarket,
  type OrderScope,
} from '#/features/orders/orderMarkets'
import { readExtraRows } from './extraRows'

function fetchRecords(market: ExtraMarket, scope: OrderScope, pageNo: number): Promise<unknown> {
  const isOpen = scope === 'open'
  const paging = `pageNo=${pageNo}&pageSize=${ORDERS_PAGE_SIZE}`
  switch (market) {
    case 'forex':
      // Open positions are requested without paging, unlike the history, which names its
      // parameters `page` and `size`.
      return isOpen
        ? apiGet('/uc/forex/positions')
        : apiGet(`/uc/forex/positions/history?page=${pageNo}&size=${ORDERS_PAGE_SIZE}`)
    case 'options':
    case 'stocks':
      return apiGet(`/tx/v2/options/orders?inProgress=${isOpen ? 1 : -1}&${paging}`)
    case 'convert':
      return apiGet(`/uc/convert/orders?${paging}`)
    case 'p2p':
      return apiPost('/uc/p2p/order-list', {
        pageNo,
        pageSize: ORDERS_PAGE_SIZE,
        ...(isOpen && { orderStatus: 'running' }),
      })
  }
}

/** `userId` tells which side of a P2P order the user is on; 0 when it is not known. */
export const extraOrdersQuery = (market: ExtraMarket, scope: OrderScope, userId: number) =>
  infiniteQueryOptions({
    queryKey: ['orders', 'extra', market, scope, userId],
    queryFn: async ({ pageParam }) => {
      // Records are counted before the rows are filtered: a full page that yields only three
      // options must still lead to the next one.
      const records = needList(await fetchRecords(market, scope, pageParam))
      return {
        count: records.length,
        rows: readExtraRows(market, scope, records, { page: pageParam, userId }),
      }
    },
    initialPageParam: 1,
    // Pages start at 1, so after two full pages the next is 3. A page shorter than
    // `ORDERS_PAGE_SIZE` is the last.
    getNextPageParam: (last, pages) => {
      // Asking for a second page here would bring the same positions again.
      const isWhole = market === 'forex' && scope === 'open'
      return !isWhole && last.count >= ORDERS_PAGE_SIZE ? pages.length + 1 : undefined
    },
    refetchInterval: scope === 'open' ? ORDERS_POLL_MS : untilAnswered,
    meta: { money: true },
  })
