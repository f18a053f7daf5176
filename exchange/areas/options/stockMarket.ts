/*
 * Keeps one list of stock quotes for each exchange and lets the prices drift every two seconds.
 * All callers get the same array and objects, so a price changed in one place is seen by the
 * others.
 */
import type { Exchange } from '../../exchange.ts'

const listed = {
  AAPL: 181.5,
  TSLA: 242.1,
  NVDA: 131.42,
  MSFT: 428.6,
  AMZN: 186.05,
  GOOGL: 171.9,
  META: 512.35,
  ORCL: 139.8,
  SHOP: 68.25,
}

export interface Stock {
  id: number
  code: string
  open: number
  close: number
  high: number
  low: number
  volume: number
}

const markets = new WeakMap<Exchange, Stock[]>()

/** The stocks that the exchange quotes in USDT. */
export function stocksOf(exchange: Exchange): Stock[] {
  const known = markets.get(exchange)
  if (known) return known
  const stocks = Object.entries(listed).map(([code, close], index) => {
    // The opening price lies up to 0.8 percent from the close, depending on the place in the list:
    // AAPL, at index 0, gets 181.5 × 1.008, or 182.95.
    const open = Number((close * (1 - 0.004 * ((index % 5) - 2))).toFixed(2))
    const [high, low] = [Math.max(open, close) * 1.006, Math.min(open, close) * 0.994]
    return { id: 501 + index, code, open, close, high, low, volume: 1_200_000 + index * 84_310 }
  })
  markets.set(exchange, stocks)
  exchange.every(2000, () => {
    for (const stock of stocks) {
      // A stock at 0 is left as it is; going on would pull its low down to 0 too.
      if (stock.close === 0) continue
      stock.close = Number((stock.close * (1 + (exchange.random() - 0.5) * 0.0008)).toFixed(2))
      // High and low only ever widen, so they keep enclosing the close after each step.
      stock.high = Math.max(stock.high, stock.close)
      stock.low = Math.min(stock.low, stock.close)
    }
  })
  return stocks
}
