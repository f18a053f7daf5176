import { infiniteQueryOptions, queryOptions, type InfiniteData } from '@tanstack/react-query'
import { exactNumber, needList, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import type { Figure } from '#/core/format/numbers'
import type { TFunction } from '#/core/texts/i18n'
import type { NumTone } from '#/core/ui/text'
import { firstText, isPurchase, isSet, readOneLine } from '#/features/p2p/readRecord'
import { countUnread } from '#/features/p2p/room/chatRecord'
import { orderReference } from '#/features/p2p/room/orderKey'
import { fetchChat } from '#/features/p2p/room/orderQueries'
import { readFigure } from '#/features/p2p/room/orderRecord'

export interface MyOrderRow {
  id: string
  /** Names the order in its URL. */
  reference: string
  orderNo: string
  coin: string
  fiat: string
  amount: Figure
  fiatAmount: Figure
  price: Figure
  /** 0 to be paid, 1 paid, 7 cancelled, 8 completed. */
  status: number | undefined
  createDate: string
  counterparty: { name: string; uid: string }
  isBuyer: boolean
  hasOpenAppeal: boolean
}

export function mapMyOrder(row: ServerRecord, userId: string): MyOrderRow {
  return {
    id: readText(row.id),
    reference: orderReference(row),
    orderNo: readText(row.orderNo),
    coin: firstText(row.currencyName, row.coin),
    fiat: readText(row.legalCurrency ?? 'USD'),
    amount: readFigure(row.amount),
    fiatAmount: readFigure(row.cny),
    price: readFigure(row.price),
    status: exactNumber(row.status ?? 0),
    createDate: firstText(row.createDate, row.createTime),
    counterparty: { name: readOneLine(row.merchantName, row.merchant), uid: readText(row.merchantUid) },
    isBuyer: isPurchase(row, userId),
    hasOpenAppeal: isSet(row.hasOpenAppeal),
  }
}

export const orderTabs = ['all', 'processing', 'completed', 'cancelled'] as const
export type OrderTab = (typeof orderTabs)[number]

export const isRunning = ({ status }: MyOrderRow): boolean => status === 0 || status === 1
const shown: Record<OrderTab, (row: MyOrderRow) => boolean> = {
  all: () => true,
  processing: isRunning,
  completed: ({ status }) => status === 8,
  cancelled: ({ status }) => status === 7,
}
export const ofTab = (rows: readonly MyOrderRow[], tab: OrderTab): MyOrderRow[] => rows.filter(shown[tab])

/** What the order waits for, or how it ended. */
export function orderBadge(row: MyOrderRow, t: TFunction): { text: string; tone: NumTone } {
  const { status, isBuyer, hasOpenAppeal } = row
  if (hasOpenAppeal) return { text: t('p2p.orderDetail.underAppeal'), tone: 'down' }
  if (status === 0)
    return { text: t(isBuyer ? 'p2p.myOrders.badge.payNow' : 'p2p.status.awaitingPayment'), tone: 'gold' }
  if (status === 1)
    return isBuyer
      ? { text: t('p2p.status.awaitingRelease'), tone: 'gold' }
      : { text: t('p2p.orderDetail.releaseCrypto'), tone: 'down' }
  if (status === 7) return { text: t('p2p.myOrders.tab.cancelled'), tone: 'plain' }
  if (status === 8) return { text: t('p2p.myOrders.tab.completed'), tone: 'up' }
  return { text: t('earn.page.statusUnknown', { status: status ?? '--' }), tone: 'plain' }
}

const PAGE_SIZE = 20

/**
 * The exchange itself picks out the running orders. To find them among all of a merchant's, the app would read page after
 * page, and a list of ten pages isn't read again by itself: new orders would stay unseen.
 */
export const myOrdersQuery = (userId: string, orderStatus: 'running' | undefined) =>
  infiniteQueryOptions({
    queryKey: ['p2p', 'my-orders', userId, orderStatus],
    queryFn: async ({ pageParam }) => {
      const answer = await apiPost('/uc/p2p/order-list', {
        pageNo: pageParam,
        pageSize: PAGE_SIZE,
        orderStatus,
      })
      return needList(answer).map((row) => mapMyOrder(row, userId))
    },
    initialPageParam: 1,
    getNextPageParam: (last, pages) => (last.length >= PAGE_SIZE ? pages.length + 1 : undefined),
    meta: { money: true },
  })

/**
 * For the tab of running orders, until its own answer comes: those among the orders that another tab has read. Undefined
 * if there are none, since the exchange may know others.
 */
export function runningOf(orders: InfiniteData<MyOrderRow[], number> | undefined) {
  const running = orders?.pages.flat().filter(isRunning) ?? []
  return running.length > 0 ? { pages: [running], pageParams: [1] } : undefined
}

const MOST_COUNTED = 25
/** The orders whose unread messages are counted: the first that still run, since each takes a request. */
export const countedIds = (rows: readonly MyOrderRow[]): string[] =>
  rows
    .filter(isRunning)
    .slice(0, MOST_COUNTED)
    .map(({ id }) => id)

/** The number of unread messages in each of these orders; 0 where the chat could not be read. */
export const unreadQuery = (ids: readonly string[]) =>
  queryOptions({
    queryKey: ['p2p', 'unread-messages', ids],
    queryFn: async () =>
      Object.fromEntries(
        await Promise.all(
          ids.map(async (id) => [id, await fetchChat(id).then(countUnread, () => 0)] as const),
        ),
      ),
    staleTime: 30_000,
    refetchInterval: 45_000,
  })
