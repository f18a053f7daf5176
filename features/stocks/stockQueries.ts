import { queryOptions } from '@tanstack/react-query'
import { needList, needRecord, readBareList } from '#/core/answers/readAnswer'
import { apiGet } from '#/core/api/client'
import { durationsQuery, optionOrdersQuery } from '#/features/options/optionQueries'
import { readDurations } from '#/features/options/optionRecords'
import { latestPrices, usePolledPrices } from '#/market-data/polledPrices'
import { mapStockOrder, readQuote, readStock, type StockListItem, type StockQuote } from './stockRecords'
import { marketOf, type StockMarket } from './stockRules'

export const stocksQuery = queryOptions({
  queryKey: ['stocks', 'list'],
  queryFn: async () =>
    needList(await apiGet('/market/stock/getInitStockListData', { skipAuth: true }))
      .map(readStock)
      .filter(({ code }) => code !== ''),
  refetchInterval: 10_000,
})

/** Null when the exchange has none of its own: then the list's price counts. */
const quoteQuery = (code: string) =>
  queryOptions({
    queryKey: ['stocks', 'quote', code],
    async queryFn() {
      const path = `/market/stock/one-forex?code=${encodeURIComponent(code)}`
      const answer = await apiGet<object | null>(path, { skipAuth: true })
      return answer && readQuote(needRecord(answer))
    },
    refetchInterval: 5000,
  })

/** One stock's figures now; those that are too old are 0. */
export function useStockMarket(code: string): StockMarket {
  const list = usePolledPrices(stocksQuery)
  const { query, old } = usePolledPrices(quoteQuery(code))
  const stock = list.query.data?.find((one) => one.code === code)
  return marketOf(list.old ? undefined : stock, old ? undefined : query.data)
}

/** For what a press does; 0 while there is none to go by. */
export function latestStockPrice(code: string): number {
  const list = latestPrices<StockListItem[]>(stocksQuery.queryKey)
  const quote = latestPrices<StockQuote | null>(quoteQuery(code).queryKey)
  const stock = list?.find((one) => one.code === code)
  return marketOf(stock, quote).price
}

/** Stocks take a duration only from a list that comes bare. */
export const stockDurationsQuery = queryOptions({
  ...durationsQuery,
  select: (answer) => readDurations(readBareList(answer)),
})

export const stockOrdersQuery = (code: string) => optionOrdersQuery('stock', code, mapStockOrder)
