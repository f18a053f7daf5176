import { pairFilter } from '#/core/format/text'
import type { Contracts } from '#/features/futures/futuresQueries'
import { isInverse } from '#/features/futures/rules/contracts'
import { pairOrders, type SpotPair } from '#/market-data/spotPairs'

export type PairOrder = 'all' | keyof typeof pairOrders

/** The pair whose price a contract is listed with: for a coin-margined one, its coin against USDT. */
export function quoteSymbolOf(symbol: string, contracts: Contracts): string {
  const contract = contracts[symbol]
  return isInverse(contract) ? `${contract!.coinSymbol || symbol}/USDT` : symbol
}

/** The day's volume as a row shows it, in the quote coin where that is known. */
export const turnoverOf = ({ turnover, volume, close }: SpotPair): number =>
  turnover || (volume > 0 && close > 0 ? volume * close : volume)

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
  return order === 'all' ? found : found.sort(pairOrders[order])
}

function linearRows(pairs: readonly SpotPair[], contracts: Contracts): SpotPair[] {
  // Until the contracts are known every pair may be one.
  const all = Object.keys(contracts).length === 0
  return pairs.filter(({ symbol }) => all || contracts[symbol]).sort(pairOrders.volume)
}

function inverseRows(pairs: readonly SpotPair[], contracts: Contracts): SpotPair[] {
  const quotes = new Map(pairs.map((pair) => [pair.symbol, pair]))
  return Object.keys(contracts)
    .filter((symbol) => isInverse(contracts[symbol]))
    .sort((one, other) => one.localeCompare(other))
    .map((symbol) => ({ ...(quotes.get(quoteSymbolOf(symbol, contracts)) ?? blank), symbol }))
}
const blank = { close: 0, chg: 0, high: 0, low: 0, volume: 0, turnover: 0 }
