import Big from 'big.js'
import { fmtAmount } from '#/core/format/numbers'
import type { ForexAccount, ForexPosition, ForexSymbol } from '#/features/forex/forexRecords'
import { dollarsPerUnit, FOREX_LEVERAGE_OPTIONS, middleOf, plainName } from '#/features/forex/forexRules'

/** The chosen instrument; when the exchange doesn't list it, gold, else the first of the list. */
export function activeSymbolOf(markets: readonly ForexSymbol[], chosen: string): string {
  if (markets.length === 0 || markets.some(({ symbol }) => symbol === chosen)) return chosen
  const gold = markets.find(({ symbol }) => symbol === 'GOLD' || symbol === 'XAUUSD')
  return (gold ?? markets[0]!).symbol
}

/** The chosen leverage, or the highest choice that the instrument allows. */
export function effectiveLeverageOf(chosen: number, highest: number): number {
  if (chosen <= highest) return chosen
  return FOREX_LEVERAGE_OPTIONS.findLast((leverage) => leverage <= highest) ?? highest
}

export interface Instrument {
  symbol: string
  digits: number
  maxLeverage: number
  contractSize: number
  leverage: number
  bid: number | undefined
  ask: number | undefined
  spreadPips: number | undefined
  /** Dollars for one unit of the currency that the instrument is priced in. */
  rate: number | undefined
}

export function instrumentOf(markets: readonly ForexSymbol[], chosen: string, leverage: number): Instrument {
  const symbol = activeSymbolOf(markets, chosen)
  const market = markets.find((one) => one.symbol === symbol)
  const maxLeverage = market?.maxLeverage ?? 500
  return {
    symbol,
    digits: market?.digits ?? 5,
    maxLeverage,
    contractSize: market?.contractSize ?? 100_000,
    leverage: effectiveLeverageOf(leverage, maxLeverage),
    bid: market?.bid,
    ask: market?.ask,
    spreadPips: market?.spreadPips,
    rate: dollarsPerUnit(symbol, markets),
  }
}

type Priced = Pick<Instrument, 'contractSize' | 'leverage' | 'rate'>

/** Dollars that an order of so many lots puts aside, if that is known. */
export function marginAt(lots: number, price: number | undefined, { contractSize, leverage, rate }: Priced) {
  if (price === undefined || rate === undefined || !(leverage > 0)) return undefined
  return (lots * contractSize * price * rate) / leverage
}
export const estimatedMargin = (lots: number, instrument: Instrument) =>
  marginAt(lots, middleOf(instrument), instrument)

/** Up to which size a step counts. On the edge a size goes down by the smaller one and up by the larger. */
const steps = [
  { until: 0.05, step: 0.01 },
  { until: 0.2, step: 0.05 },
  { until: 1, step: 0.1 },
  { until: 5, step: 0.5 },
  { until: Infinity, step: 1 },
]
export function stepLots(lots: Big, direction: 1 | -1): string {
  const size = lots.toNumber()
  const { step } = steps.find(({ until }) => (direction === 1 ? size < until : size <= until))!
  const next = lots.plus(new Big(step).times(direction)).round(2, Big.roundHalfUp)
  return (next.lt(0.01) ? new Big(0.01) : next.gt(100) ? new Big(100) : next).toFixed(2)
}

/** What the open positions would bring if they were closed now; undefined when one profit isn't known. */
export const floatingProfit = (positions: readonly ForexPosition[]): number | undefined =>
  positions.reduce<number | undefined>(
    (sum, { unrealizedPnl }) =>
      sum === undefined || unrealizedPnl === undefined ? undefined : sum + unrealizedPnl,
    0,
  )

/** Undefined while no margin is used, or while the margin or its level is not known. */
export function marginTone({ usedMargin, marginLevel }: ForexAccount): 'up' | 'gold' | 'down' | undefined {
  if (usedMargin === undefined || usedMargin <= 0 || marginLevel === undefined) return undefined
  if (marginLevel < 100) return 'down'
  return marginLevel < 200 ? 'gold' : 'up'
}

export const positionsIn = (positions: readonly ForexPosition[], symbol: string): ForexPosition[] =>
  positions.filter((position) => plainName(position.symbol) === plainName(symbol))

export const dollars = (amount: number | undefined): string =>
  amount === undefined ? '--' : `$${fmtAmount(amount, 2)}`
