import { againstUsdc, coins as listed } from './coins.ts'
import { walk } from './pastPrices.ts'

/** What a coin is worth in USDT at this moment, for everything that the exchange works out. */
export interface Prices {
  /** 0 for a coin that is not traded. */
  of(coin: string): number
  coins(): string[]
  /** One step of the market. Returns the coins that were traded in it. */
  drift(): string[]
  /** A jump of the market, to where a test needs it. */
  set(coin: string, price: number): void
  /** The spot pairs, largest turnover first. */
  markets(): Market[]
  /** A pair by its name, BTC/USDT or BTCUSDT. */
  market(symbol: string): Market | undefined
}

/** A spot pair with its last 24 hours. */
export interface Market {
  pair: string
  base: string
  quote: string
  price: number
  open: number
  high: number
  low: number
  /** In the base coin. */
  volume: number
  /** In the quote coin. */
  turnover: number
  /** One price an hour, oldest first. */
  trend: number[]
}

interface Day {
  trend: number[]
  high: number
  low: number
}

export function openPrices(random: () => number, openedAt: number): Prices {
  const prices = new Map([['USDT', 1], ...listed.map(({ coin, price }) => [coin, price] as const)])
  const turnovers = new Map(listed.map(({ coin, turnover }) => [coin, turnover]))
  const days = new Map<string, Day>()
  const pairs = [
    ...listed.map(({ coin }) => ({ base: coin, quote: 'USDT', share: 1 })),
    ...againstUsdc.map((coin) => ({ base: coin, quote: 'USDC', share: 0.07 })),
    { base: 'ETH', quote: 'BTC', share: 0.02 },
  ].sort((one, other) => turnovers.get(other.base)! * other.share - turnovers.get(one.base)! * one.share)
  const byName = new Map(pairs.map((pair) => [pair.base + pair.quote, pair]))

  const of = (coin: string) => rounded(prices.get(coin) ?? 0)
  const bell = () => random() + random() + random() - 1.5

  /** Worked out when somebody asks: most tests never look at the market. */
  function dayOf(coin: string): Day {
    const known = days.get(coin)
    if (known) return known
    const price = of(coin)
    const now = walk(coin, openedAt)
    const trend = Array.from({ length: 24 }, (_, hour) =>
      rounded(price * Math.exp(walk(coin, openedAt - (24 - hour) * 3600) - now)),
    )
    const day = { trend, high: Math.max(price, ...trend), low: Math.min(price, ...trend) }
    days.set(coin, day)
    return day
  }

  function show({ base, quote, share }: (typeof pairs)[number]): Market {
    const inQuote = (price: number) => rounded(price / of(quote))
    const price = inQuote(of(base))
    const day = dayOf(base)
    const turnover = Math.round((turnovers.get(base)! * share) / of(quote))
    return {
      pair: `${base}/${quote}`,
      base,
      quote,
      price,
      open: inQuote(day.trend[0]!),
      high: inQuote(day.high),
      low: inQuote(day.low),
      volume: Number((turnover / price).toPrecision(8)),
      turnover,
      trend: [...day.trend.map(inQuote), price],
    }
  }

  return {
    of,
    coins: () => [...prices.keys()],
    drift() {
      const everyone = bell() * 0.00008
      return listed.flatMap(({ coin, turnover }) => {
        // Large coins trade in every step, small ones now and then.
        if (coin === 'USDC' || random() > 0.12 + turnover / 1e8) return []
        const price = prices.get(coin)! * (1 + everyone + bell() * 0.00035)
        prices.set(coin, price)
        turnovers.set(coin, turnovers.get(coin)! + turnover * random() * 0.00001)
        const day = days.get(coin)
        if (day) {
          day.high = Math.max(day.high, rounded(price))
          day.low = Math.min(day.low, rounded(price))
        }
        return coin
      })
    },
    set(coin, price) {
      prices.set(coin, price)
      const day = dayOf(coin)
      day.high = Math.max(day.high, price)
      day.low = Math.min(day.low, price)
    },
    markets: () => pairs.map(show),
    market(symbol) {
      const pair = byName.get(symbol.replace('/', '').toUpperCase())
      return pair && show(pair)
    },
  }
}

/** How many decimals a price of this size has: 64250.01, 148.02, 2.1235, 0.5213, 0.02154. */
export const stepDecimals = (price: number): number =>
  Math.max(2, (price >= 1 ? 4 : 3) - Math.floor(Math.log10(price)))

/** To the steps that a market's prices move in. */
export const rounded = (price: number): number => (price > 0 ? Number(price.toFixed(stepDecimals(price))) : 0)
