import { inLatin } from '#/core/format/text'
import type { StockListItem, StockQuote } from './stockRecords'

const NYSE = 'ORCL V JPM WMT JNJ PG UNH HD MA DIS KO BAC PFE XOM CVX NKE MCD IBM BA GS CRM'.split(' ')

/** What the hosted chart calls a stock: NYSE:ORCL. */
export function stockChartSymbol(code: string | undefined): string {
  const ticker = code?.toUpperCase() || 'AAPL'
  return `${NYSE.includes(ticker) ? 'NYSE' : 'NASDAQ'}:${ticker}`
}

export interface StockMarket {
  /** 0 while there is none to go by. */
  price: number
  change: number
  high: number
  low: number
  volume: number
}

/** A stock's own quote counts before its row in the list, also when it says that there is no price. */
export const marketOf = (
  stock: StockListItem | undefined,
  quote: StockQuote | null | undefined,
): StockMarket => ({
  price: quote?.close ?? stock?.close ?? 0,
  change: quote?.change ?? stock?.chg ?? 0,
  high: quote?.high ?? stock?.high ?? 0,
  low: quote?.low ?? stock?.low ?? 0,
  volume: stock?.volume ?? 0,
})

export function matchingStocks(stocks: readonly StockListItem[], search: string): StockListItem[] {
  const wanted = inLatin(search).trim().toUpperCase()
  return stocks.filter(({ code }) => code.toUpperCase().includes(wanted))
}
