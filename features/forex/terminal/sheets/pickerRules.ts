/*
 * Narrows the list of markets to those that belong to a category and also match the search text.
 */
import { pairFilter } from '#/core/format/text'
import type { ForexSymbol } from '#/features/forex/forexRecords'

export const CATEGORIES = ['all', 'forex', 'metals', 'crypto'] as const
export type Category = (typeof CATEGORIES)[number]

/**
 * Looks for the code anywhere in the symbol, so XAUEUR counts as well as XAUUSD.
 */
const isMetal = ({ symbol }: ForexSymbol) => /XAU|XAG/.test(symbol)

/** The instrument GOLD stands with the currencies as well as the metals, unlike XAUUSD. */
const belongs: Record<Category, (market: ForexSymbol) => boolean> = {
  all: () => true,
  forex: (market) => !isMetal(market) && market.category !== 'crypto',
  metals: (market) => isMetal(market) || /^metals?$/.test(market.category),
  crypto: ({ category }) => category === 'crypto',
}

export function matchingInstruments(markets: readonly ForexSymbol[], search: string, category: Category) {
  // The filter reads a `symbol`, so the description is handed to it under that name for a second
  // try.
  const isWanted = pairFilter(search)
  return markets.filter(
    (market) => belongs[category](market) && (isWanted(market) || isWanted({ symbol: market.description })),
  )
}
