import { queryOptions, useQuery } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { asRecord, readBareList, readText } from '#/core/answers/readAnswer'
import { apiGet } from '#/core/api/client'
import { emptyBook, parseLevels, sortBook, type OrderBook } from './orderBook'
import { BOOK_MAX_AGE_MS, bookRequest, followReferenceBook } from './referenceBook'

/** Where a pair is traded, which decides the book that is shown. */
export interface SpotPairConfig {
  matchingMode: string
  /** 0: `matchingMode` decides which book is shown. Otherwise it is the outside market's. */
  showExternalOrderbook: number | undefined
}

export const spotPairConfigQuery = queryOptions({
  queryKey: ['market', 'spot-pair-config'],
  queryFn: async () => {
    const rows = await apiGet('/tx/spot/symbol-thumb-v2', { skipAuth: true })
    const configs: Record<string, SpotPairConfig> = {}
    for (const row of readBareList(rows)) {
      const symbol = readText(row.symbol).trim().toUpperCase()
      const external = row.showExternalOrderbook ?? undefined
      if (symbol)
        configs[symbol] = {
          matchingMode: readText(row.matchingMode).trim().toUpperCase(),
          showExternalOrderbook: external === undefined ? undefined : Number(external),
        }
    }
    return configs
  },
  staleTime: 60_000,
})

const ownBookQuery = (symbol: string) =>
  queryOptions({
    queryKey: ['market', 'depth', symbol],
    queryFn: async ({ client, queryKey }): Promise<{ book: OrderBook; arrivedAt: number }> => {
      try {
        const path = `/tx/spot/clob-depth?symbol=${encodeURIComponent(symbol)}`
        const { bids, asks } = asRecord(await apiGet(path, bookRequest))
        return { book: { bids: parseLevels(bids), asks: parseLevels(asks) }, arrivedAt: Date.now() }
      } catch {
        // The last book stays until it is too old to trade by.
        const last = client.getQueryData<{ book: OrderBook; arrivedAt: number }>(queryKey)
        return last && Date.now() - last.arrivedAt < BOOK_MAX_AGE_MS
          ? last
          : { book: emptyBook, arrivedAt: 0 }
      }
    },
    staleTime: 2000,
    refetchInterval: 2500,
    // Somebody who comes back to a pair must not tap on the prices of minutes ago.
    gcTime: 0,
  })

/** given: the caller's. own: orders resting on our exchange. reference: an outside market's. none: no book. */
export type BookSource = 'given' | 'own' | 'reference' | 'none'

export function sourceOf(config: SpotPairConfig | undefined): BookSource {
  if (config?.showExternalOrderbook !== 0) return 'reference'
  if (config.matchingMode === 'OTC') return 'none'
  return ['ORDERBOOK', 'HYBRID'].includes(config.matchingMode) ? 'own' : 'reference'
}

/** Where the book comes from, and the book itself, but not the outside market's: `useReferenceBook` has that. */
export function useBookSource(
  symbol: string,
  given: OrderBook | null | undefined,
  forceReference: boolean,
): { source: BookSource; book: OrderBook } {
  const pair = symbol.toUpperCase()
  const { data: configs } = useQuery({
    ...spotPairConfigQuery,
    enabled: given === undefined,
    // A coin may be listed while people wait here for it.
    refetchInterval: ({ state }) => !state.data?.[pair] && 10_000,
  })
  const source = given !== undefined ? 'given' : forceReference ? 'reference' : sourceOf(configs?.[pair])
  const { data: own } = useQuery({ ...ownBookQuery(symbol), enabled: source === 'own' })
  const book = source === 'given' ? given && sortBook(given) : source === 'own' ? own?.book : undefined
  return { source, book: book ?? emptyBook }
}

export function useReferenceBook(symbol: string): OrderBook {
  const [book, setBook] = useState(emptyBook)
  useEffect(() => {
    const leave = followReferenceBook(symbol.replace('/', ''), setBook)
    return () => {
      leave()
      // Leaving the tab runs this, too: whoever comes back must not tap on the prices of minutes ago.
      setBook(emptyBook)
    }
  }, [symbol])
  return book
}
