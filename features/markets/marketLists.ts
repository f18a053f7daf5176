import { pairFilter } from '#/core/format/text'
import { moved, pairOrders, type SpotPair } from '#/market-data/spotPairs'

export type MarketCategory = 'favorites' | 'hot' | 'gainers' | 'losers'

/** Favourites keep the market's order; every other category holds all pairs in an order of its own. */
export function arrangeMarkets(pairs: SpotPair[], category: MarketCategory, favorites: string[]): SpotPair[] {
  return category === 'favorites'
    ? pairs.filter((pair) => favorites.includes(pair.symbol))
    : [...pairs].sort(pairOrders[category === 'hot' ? 'volume' : category])
}

export const searchPairs = (pairs: SpotPair[], search: string): SpotPair[] => pairs.filter(pairFilter(search))

/** Bitcoin, ether, and whatever else moved most in 24 hours, up or down. */
export function overviewPairs(pairs: SpotPair[]): SpotPair[] {
  const leaders = ['BTC/', 'ETH/'].flatMap((base) => pairs.find((pair) => pair.symbol.startsWith(base)) ?? [])
  let mover: SpotPair | undefined
  for (const pair of pairs)
    if (!leaders.includes(pair) && (!mover || Math.abs(moved(pair)) > Math.abs(moved(mover)))) mover = pair
  return mover ? [...leaders, mover] : leaders
}
