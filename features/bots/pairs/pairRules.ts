import { plain } from '#/core/format/amount'

const DOLLARS = ['USDT', 'USDC', 'BUSD', 'TUSD', 'USD']
const QUOTES = [...DOLLARS, 'BTC', 'ETH']

/** The coin that a pair trades: BTC of BTC/USDT, and ETH of ETHBTC. A name without a known end is a coin itself. */
export function baseCoinOf(symbol: string): string {
  const name = symbol.trim().toUpperCase().replaceAll('/', '')
  const quote = QUOTES.find((coin) => name.endsWith(coin) && name.length > coin.length)
  return quote ? name.slice(0, -quote.length) : name
}

export interface PairCoins {
  base: string
  quote: string
}
/** Both coins of a pair. A "/" in its name decides where the first one ends: the app doesn't know every coin. */
export function coinsOf(symbol: string): PairCoins {
  const [base = '', after] = symbol.split('/')
  if (after !== undefined) return { base, quote: after || 'USDT' }
  const known = baseCoinOf(symbol)
  return { base: known, quote: symbol.trim().toUpperCase().slice(known.length) || 'USDT' }
}

export const isInDollars = (symbol: string): boolean =>
  DOLLARS.includes(coinsOf(symbol.trim().toUpperCase()).quote)

/** How many decimals a price of this size is written with. */
export function priceDecimals(price: number): number {
  const size = Math.abs(price)
  return size >= 1 ? 2 : size >= 0.01 ? 4 : size >= 0.0001 ? 6 : 8
}

/** A figure as text, without zeros at the end; empty for what is no amount. */
export const seedNum = (value: number, decimals: number): string =>
  value > 0 && value < Infinity ? plain(value.toFixed(decimals)) : ''
