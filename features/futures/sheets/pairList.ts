import { pairFilter } from '#/core/format/text'
import type { Contracts } from '#/features/futures/futuresQueries'
import { isInverse } from '#/features/futures/rules/contracts'
import type { SpotPair } from '#/market-data/spotPrices'

export type PairOrder = 'all' | 'volume' | 'gainers' | 'losers'

/** The pair whose price a contract is listed with: for a coin-margined one, its coin against USDT. */
export function quoteSymbolOf(symbol: string, contracts: Contracts): string {
  const contract = contracts[symbol]
  return isInverse(contract) ? `${contract!.coinSymbol || symbol}/USDT` : symbol
}

/** The day's volume as a row shows it, in the quote coin where that is known. */
export const turnoverOf = ({ turnover, volume, close }: SpotPair): number =>
  turnover || (volume > 0 && close > 0 ? volume * close : volume)

const traded = ({ turnover, volume }: SpotPair) => turnover || volume
const orders: Record<Exclude<PairOrder, 'all'>, (one: SpotPair, other: SpotPair) => number> = {
  volume: (one, other) => traded(other) - traded(one),
  gainers: (one, other) => other.chg - one.chg,
  losers: (one, other) => one.chg - other.chg,
}

interface Choice {
  /** Lists the contracts of the Coin-M tab. */
  coinM: boolean
  search: string
  order: PairOrder
}

/** The contracts to choose from, each with its quote under the contract's own name. */
export function arrangePairs(
  pairs: readonly SpotPair[],
  contracts: Contracts,
  { coinM, search, order }: Choice,
): SpotPair[] {
  const rows = coinM ? inverseRows(pairs, contracts) : linearRows(pairs, contracts)
  const found = rows.filter(pairFilter(search))
  return order === 'all' ? found : found.sort(orders[order])
}

function linearRows(pairs: readonly SpotPair[], contracts: Contracts): SpotPair[] {
  // Until the contracts are known every pair may be one.
  const all = Object.keys(contracts).length === 0
  return pairs.filter(({ symbol }) => all || contracts[symbol]).sort(orders.volume)
}

function inverseRows(pairs: readonly SpotPair[], contracts: Contracts): SpotPair[] {
  const quotes = new Map(pairs.map((pair) => [pair.symbol, pair]))
  return Object.keys(contracts)
    .filter((symbol) => isInverse(contracts[symbol]))
    .sort((one, other) => one.localeCompare(other))
    .map((symbol) => ({ ...(quotes.get(quoteSymbolOf(symbol, contracts)) ?? blank), symbol }))
}
const blank = { close: 0, chg: 0, high: 0, low: 0, volume: 0, turnover: 0 }
