import { queryOptions } from '@tanstack/react-query'
import { needList, needRecord, readBareList } from '#/core/answers/readAnswer'
import { apiGet } from '#/core/api/client'
import { durationsQuery, optionOrdersQuery } from '#/features/options/optionQueries'
import { readDurations } from '#/features/options/optionRecords'
import { latestPrices, usePolledPrices } from '#/market-data/polledPrices'
import { mapStockOrder, readQuote, readStock } from './stockRecords'
import { marketOf, type StockMarket } from './stockRules'

export const stocksQuery = queryOptions({
  queryKey: ['stocks', 'list'],
  queryFn: async () =>
    needList(await apiGet('/market/stock/getInitStockListData', { skipAuth: true }))
      .map(readStock)
      .filter(({ code }) => code !== ''),
  refetchInterval: 10_000,
})

/** Null for a stock without a quote of its own: then its price in the list counts. */
const quoteQuery = (code: string) =>
  queryOptions({
    queryKey: ['stocks', 'quote', code],
    async queryFn() {
      const path = `/market/stock/one-forex?code=${encodeURIComponent(code)}`
      const answer = await apiGet(path, { skipAuth: true })
      return answer ? readQuote(needRecord(answer)) : null
    },
    refetchInterval: 5000,
  })

/** One stock's figures now; 0 where there is no recent one. */
export function useStockMarket(code: string): StockMarket {
  const list = usePolledPrices(stocksQuery)
  const { query, old } = usePolledPrices(quoteQuery(code))
  const stock = list.query.data?.find((one) => one.code === code)
  return marketOf(list.old ? undefined : stock, old ? undefined : query.data)
}

/** The price at the moment of a press; 0 while it isn't known. */
export function latestStockPrice(code: string): number {
  const list = latestPrices(stocksQuery)
  const quote = latestPrices(quoteQuery(code))
  const stock = list?.find((one) => one.code === code)
  return marketOf(stock, quote).price
}

/** Stocks take durations only from a bare list, not from one under `periods`. */
export const stockDurationsQuery = queryOptions({
  ...durationsQuery,
  select: (answer) => readDurations(readBareList(answer)),
})

export const stockOrdersQuery = (code: string) => optionOrdersQuery('stock', code, mapStockOrder)
