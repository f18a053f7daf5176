import { queryOptions } from '@tanstack/react-query'
import {
  asRecord,
  exactNumber,
  firstPresent,
  needList,
  needRecord,
  readText,
} from '#/core/answers/readAnswer'
import { accountList, accountRecord } from '#/core/api/accountQuery'
import { apiGet, apiPost } from '#/core/api/client'
import { forexAccountQuery } from '#/core/balances/wallets'
import { latestPrices, usePolledPrices } from '#/market-data/polledPrices'
import {
  normalizeAccount,
  normalizeForexPosition,
  normalizeHistory,
  normalizeOrder,
  normalizeSymbol,
  type ForexSymbol,
} from './forexRecords'

export const marketsQuery = queryOptions({
  queryKey: ['forex', 'markets'],
  queryFn: async () =>
    needList(await apiGet('/uc/forex/markets', { skipAuth: true }))
      .map(normalizeSymbol)
      .filter(({ symbol }) => symbol !== ''),
  refetchInterval: 8000,
  staleTime: 4000,
})

const withoutQuote = (market: ForexSymbol): ForexSymbol => ({ ...market, bid: undefined, ask: undefined })

/** All instruments, also for guests. On a dead connection they stay, but their prices don't. */
export function useForexMarkets(): ForexSymbol[] | undefined {
  const { query, old } = usePolledPrices(marketsQuery)
  return old ? query.data?.map(withoutQuote) : query.data
}

/** For event handlers: the price at this moment, undefined while it is unknown or too old. */
export function latestQuote(symbol: string, side: string): number | undefined {
  const markets = latestPrices(marketsQuery)
  const market = markets?.find((one) => one.symbol === symbol)
  return side === 'BUY' ? market?.ask : market?.bid
}

/** Shares the answer that the wallet shows. Somebody who never had an account gets an empty one. */
export const accountQuery = queryOptions({
  ...forexAccountQuery,
  select: (answer) => normalizeAccount(needRecord(answer ?? {})),
  refetchInterval: 8000,
})

export const positionsQuery = accountList({
  queryKey: ['forex', 'positions'],
  ask: () => apiGet('/uc/forex/positions'),
  read: normalizeForexPosition,
  refetchInterval: 5000,
  // A position that comes or goes by itself has moved money: pending orders and balances are then read again, too.
  follows: (positions) => positions.map(({ id }) => id).join(),
})

export const pendingOrdersQuery = accountList({
  queryKey: ['forex', 'pending'],
  ask: () => apiGet('/uc/forex/orders/pending'),
  read: normalizeOrder,
  refetchInterval: 6000,
})

/** Closed trades, page by page, from 1. The answer may be a bare list, which `accountRecord` takes only wrapped. */
export const historyQuery = (page: number, size: number) =>
  accountRecord({
    queryKey: ['forex', 'history', { page, size }],
    ask: async () => ({ answer: await apiGet(`/uc/forex/positions/history?page=${page}&size=${size}`) }),
    read({ answer }) {
      const pages = exactNumber(firstPresent(asRecord(answer), 'totalPage', 'totalPages'))
      return { trades: needList(answer).map(normalizeHistory), pages: pages || 1 }
    },
  })

export interface ForexOrder {
  symbol: string
  side: 'BUY' | 'SELL'
  /** In lots. */
  volume: string
  leverage: number
  sl: string | undefined
  tp: string | undefined
}
export interface ForexPending extends ForexOrder {
  orderType: 'LIMIT' | 'STOP'
  targetPrice: string
}
export interface ForexTransfer {
  direction: 'TO_FOREX' | 'FROM_FOREX'
  coin: string
  amount: string
}

const put = (path: string, fields: Record<string, string>) =>
  apiGet(path, {
    method: 'PUT',
    headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
    body: new URLSearchParams(fields).toString(),
  })
const at = (path: string, id: string) => `/uc/forex/${path}/${encodeURIComponent(id)}`

export const forexApi = {
  marketOrder: (order: ForexOrder) => apiPost('/uc/forex/order/market', order),
  pendingOrder: (order: ForexPending) => apiPost('/uc/forex/order/pending', order),
  cancelOrder: (id: string) => apiGet(at('order/pending', id), { method: 'DELETE' }),
  closePosition: (id: string) => apiPost(at('position/close', id)),
  /** A level that isn't named stays as it is. */
  modifyPosition: (id: string, levels: { sl?: string; tp?: string }) =>
    put(at('position/modify', id), levels),
  setLeverage: (leverage: number) => put('/uc/forex/account/leverage', { leverage: String(leverage) }),
  /** True when somebody at the exchange reviews the transfer first. */
  transfer: async (transfer: ForexTransfer): Promise<boolean> =>
    readText(asRecord(await apiPost('/uc/forex/transfer', transfer)).status).toUpperCase() === 'PENDING',
}
