import { pairFilter } from '#/core/format/text'
import type { ForexSymbol } from '#/features/forex/forexRecords'

export const CATEGORIES = ['all', 'forex', 'metals', 'crypto'] as const
export type Category = (typeof CATEGORIES)[number]

const isMetal = ({ symbol }: ForexSymbol) => /XAU|XAG/.test(symbol)

/** Gold by its English name stands with the currencies, too: that is where people look for it. */
const belongs: Record<Category, (market: ForexSymbol) => boolean> = {
  all: () => true,
  forex: (market) => !isMetal(market) && market.category !== 'crypto',
  metals: (market) => isMetal(market) || /^metals?$/.test(market.category),
  crypto: ({ category }) => category === 'crypto',
}

export function matchingInstruments(markets: readonly ForexSymbol[], search: string, category: Category) {
  const isWanted = pairFilter(search)
  return markets.filter(
    (market) => belongs[category](market) && (isWanted(market) || isWanted({ symbol: market.description })),
  )
}
