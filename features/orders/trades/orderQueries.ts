/*
 * Fetches the open and past orders of three markets, cancels an order, and reads the closes of a
 * futures order. A market and a scope together choose a path from `paths`, and the market chooses
 * the mapper from `readers`, so that every list reaches the screen as the same `OrderRow`. Both
 * the request and the rule for the next page ask `isPaged`, which keeps them in agreement about
 * whether there is more to load.
 */
import { infiniteQueryOptions } from '@tanstack/react-query'
import { firstPresent, needList, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { accountList } from '#/core/api/accountQuery'
import { apiGet, apiPost } from '#/core/api/client'
import { untilAnswered } from '#/core/api/queryClient'
import {
  ORDERS_PAGE_SIZE,
  ORDERS_POLL_MS,
  type CoreMarket,
  type OrderScope,
} from '#/features/orders/orderMarkets'
import { fmtOrderTime } from '#/features/orders/orderTime'
import { sendCancel } from '#/features/spot/orders/orderListQueries'
import { mapFuturesOrderRow } from './futuresRows'
import { mapMarginOrderRow } from './marginRows'
import type { OrderRow } from './orderRow'
import { mapSpotOrderRow } from './spotRows'

const paths: Record<CoreMarket, Record<OrderScope, string>> = {
  spot: { open: '/tx/spot/open-orders', history: '/tx/spot/history' },
  futures: { open: '/tx/futures/current-entrust', history: '/tx/futures/history' },
  margin: { open: '/uc/margin/trade/open-orders', history: '/uc/margin/trade/orders' },
}
/**
 * Like `paths`, this is a full record over `CoreMarket`: a new market does not compile until it
 * has both its addresses and a mapper.
 */
const readers: Record<CoreMarket, (record: ServerRecord, scope: OrderScope) => OrderRow> = {
  spot: mapSpotOrderRow,
  futures: mapFuturesOrderRow,
  margin: mapMarginOrderRow,
}
/** Open margin orders come all at once. */
const isPaged = (market: CoreMarket, scope: OrderScope) => market !== 'margin' || scope !== 'open'

/** For `meta.follows`: loading a further page must not look as if money had moved. */
const firstPage = ({ pages }: { pages: unknown[] }) => JSON.stringify(pages[0])

/** A refusal fails the query, so that rows which are already there stay. */
export const ordersQuery = (market: CoreMarket, scope: OrderScope) =>
  infiniteQueryOptions({
    queryKey: ['orders', market, scope],
    queryFn: async ({ pageParam }) => {
      const paging = isPaged(market, scope) ? `?pageNo=${pageParam}&pageSize=${ORDERS_PAGE_SIZE}` : ''
      const records = needList(await apiGet(paths[market][scope] + paging))
      return records.map((record) => readers[market](record, scope))
    },
    initialPageParam: 1,
    // A full page is taken as a sign that there is more. Pages count from 1, so after two full
    // ones the next is 2 + 1 = 3. A shorter page ends the list, and a last page that is exactly
    // full costs one further request.
    getNextPageParam: (last, pages) =>
      isPaged(market, scope) && last.length >= ORDERS_PAGE_SIZE ? pages.length + 1 : undefined,
    refetchInterval: scope === 'open' ? ORDERS_POLL_MS : untilAnswered,
    meta: { money: true, ...(scope === 'open' && { follows: firstPage }) },
  })

/** True when the exchange has accepted the request, but will cancel later. */
export async function cancelOrder(market: CoreMarket, id: string, failed: string): Promise<boolean> {
  // Only spot can answer true here. The other markets give false once their request has resolved;
  // if it is rejected, the `await` throws and the caller gets no boolean at all.
  if (market === 'spot') return sendCancel(id, failed)
  await (market === 'futures'
    ? apiPost('/tx/futures/cancel-entrust', { entrustId: id })
    : apiPost('/uc/margin/trade/cancel', { orderId: id }))
  return false
}

/** One close of a futures order, or of a part of it. */
export interface CloseRecord {
  id: string
  closedVolume: number
  closePrice: number
  realizedPnl: number
  closeFee: number
  kind: 'liquidated' | 'full' | 'partial'
  time: string
}

const readClose = (record: ServerRecord): CloseRecord => {
  const closeType = readNumber(record.closeType)
  // Liquidation is tested first: a record with `closeType` 1 and `isLiquidated` 1 reads as
  // 'liquidated', not as 'full'. A type other than 1 or 2, without that flag, becomes 'partial'.
  const isLiquidated = closeType === 2 || readNumber(record.isLiquidated) === 1
  return {
    id: readText(record.id),
    closedVolume: readNumber(record.closedVolume),
    closePrice: readNumber(record.closePrice),
    realizedPnl: readNumber(record.realizedPnl),
    closeFee: readNumber(record.closeFee),
    kind: isLiquidated ? 'liquidated' : closeType === 1 ? 'full' : 'partial',
    time: fmtOrderTime(firstPresent(record, 'createTime', 'create_time', 'createdAt')),
  }
}

/**
 * The order id is part of the key, so each order keeps its own closes in the cache.
 */
export const closeHistoryQuery = (orderId: string) =>
  accountList({
    queryKey: ['orders', 'futures-close-history', orderId],
    ask: () => apiGet(`/tx/futures/close-history?orderId=${encodeURIComponent(orderId)}`),
    read: readClose,
    staleTime: 30_000,
  })
