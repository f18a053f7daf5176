import { queryOptions, useQuery } from '@tanstack/react-query'
import type Big from 'big.js'
import { useIsFocused } from 'expo-router'
import { accountList } from '#/core/api/accountQuery'
import { apiPost } from '#/core/api/client'
import { plain } from '#/core/format/amount'
import { usePricesOld } from '#/market-data/polledPrices'
import {
  latestPrice,
  readDualOrder,
  readDualPrices,
  readDualProducts,
  type DualPrices,
  type DualProduct,
} from './dualRecords'

const LIST = '/uc/dual/list'

export const dualProductsQuery = queryOptions({
  queryKey: ['earn', 'dual-products'],
  queryFn: async () => readDualProducts(await apiPost(LIST)),
  // A cached list would show old prices at the next visit.
  gcTime: 0,
  meta: { money: true },
})

export const dualOrdersQuery = accountList({
  queryKey: ['earn', 'dual-orders'],
  ask: () => apiPost('/uc/dual/my-orders', { pageSize: 100 }),
  read: readDualOrder,
})

const PRICES_MS = 5000
const noPrices: DualPrices = {}

/** Only the prices, so that a new one doesn't render the list. Until the first answer, products show their own. */
const dualPricesQuery = queryOptions({
  queryKey: ['earn', 'dual-prices'],
  queryFn: async ({ client, queryKey }) => {
    const answer = await apiPost(LIST)
    if (!Array.isArray(answer)) throw new Error('Request failed')
    // A product that has left the list keeps its last price, and doesn't go back to its first one.
    return { ...client.getQueryData<DualPrices>(queryKey), ...readDualPrices(answer) }
  },
  initialData: noPrices,
  staleTime: PRICES_MS,
  gcTime: 0,
})

/** Polls the prices while the screen is focused. The screen calls it once, for all its cards. */
export function useFreshPrices(): void {
  const subscribed = useIsFocused()
  useQuery({ ...dualPricesQuery, refetchInterval: PRICES_MS, notifyOnChangeProps: [], subscribed })
}

export function useDualPrice(product: DualProduct): number | undefined {
  const { data } = useQuery({ ...dualPricesQuery, select: (prices) => latestPrice(prices, product) })
  const isOld = usePricesOld(dualPricesQuery.queryKey)
  return isOld ? undefined : data
}

export const submitDualSubscription = (productId: unknown, amount: Big, reqId: string) =>
  apiPost('/uc/dual/subscribe', { productId, amount: plain(amount), reqId })
