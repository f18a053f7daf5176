/*
 * Computes forex quotes and candles from a formula instead of a stored series. A price is the
 * instrument's listed price, scaled by how far its walk has moved since the market was opened and
 * by a factor that a push can set. Quotes put the spread around that middle price and stand still
 * over the weekend, while candles sample the same formula at past moments. Times are in seconds
 * throughout.
 */
import { walk } from '../../pastPrices.ts'

interface Instrument {
  symbol: string
  name: string
  category: 'forex' | 'metal' | 'index' | 'energy' | 'crypto'
  digits: number
  contractSize: number
  maxLeverage: number
  spreadPips: number
  price: number
  /** How far the price swings, compared with a coin's. */
  swing: number
}

/**
 * The symbol has to be two codes of three letters, because dollarsPerUnit cuts it after the third.
 */
const pair = (symbol: string, name: string, price: number, spreadPips: number, maxLeverage = 500) => ({
  ...{ symbol, name, price, spreadPips, maxLeverage },
  category: 'forex' as const,
  digits: symbol.endsWith('JPY') ? 3 : 5,
  contractSize: 100_000,
  swing: 0.1,
})

/**
 * A pair that isn't priced in dollars needs another one here that links its second currency to the
 * dollar: EURGBP relies on GBPUSD, GBPJPY on USDJPY. Without it, dollarsPerUnit has no rate to
 * use.
 */
export const instruments: readonly Instrument[] = [
  pair('EURUSD', 'Euro vs US Dollar', 1.0862, 0.8),
  pair('GBPUSD', 'British Pound vs US Dollar', 1.2704, 1.1),
  pair('USDJPY', 'US Dollar vs Japanese Yen', 156.42, 0.9),
  pair('AUDUSD', 'Australian Dollar vs US Dollar', 0.6618, 1),
  pair('USDCHF', 'US Dollar vs Swiss Franc', 0.8932, 1.3, 200),
  pair('USDCAD', 'US Dollar vs Canadian Dollar', 1.3688, 1.4, 200),
  pair('EURGBP', 'Euro vs British Pound', 0.855, 1.2, 200),
  pair('GBPJPY', 'British Pound vs Japanese Yen', 198.72, 2.1, 100),
  {
    ...{ symbol: 'GOLD', name: 'Gold vs US Dollar', category: 'metal', digits: 2, contractSize: 100 },
    ...{ maxLeverage: 200, spreadPips: 2.5, price: 2342.6, swing: 0.25 },
  },
  {
    ...{ symbol: 'XAGUSD', name: 'Silver vs US Dollar', category: 'metal', digits: 3, contractSize: 5000 },
    ...{ maxLeverage: 100, spreadPips: 2, price: 29.514, swing: 0.35 },
  },
  {
    ...{ symbol: 'US500', name: 'US 500 Index', category: 'index', digits: 1, contractSize: 10 },
    ...{ maxLeverage: 100, spreadPips: 0.5, price: 5308.4, swing: 0.2 },
  },
  {
    ...{ symbol: 'CRUDEOIL', name: 'WTI Crude Oil', category: 'energy', digits: 2, contractSize: 1000 },
    ...{ maxLeverage: 100, spreadPips: 0.4, price: 78.35, swing: 0.4 },
  },
  {
    ...{ symbol: 'BTCUSD', name: 'Bitcoin vs US Dollar', category: 'crypto', digits: 2, contractSize: 1 },
    ...{ maxLeverage: 30, spreadPips: 90, price: 64_210, swing: 1 },
  },
]

const HOUR = 3600
/**
 * The named time zone takes care of daylight saving, and h23 makes midnight 0 rather than 24.
 */
const newYork = new Intl.DateTimeFormat('en-US', {
  timeZone: 'America/New_York',
  weekday: 'short',
  hour: 'numeric',
  hourCycle: 'h23',
})

/** Open from Sunday to Friday, both at 17:00 in New York. */
export function isOpenAt(time: number): boolean {
  const parts = Object.fromEntries(newYork.formatToParts(time * 1000).map(({ type, value }) => [type, value]))
  const hour = Number(parts.hour)
  if (parts.weekday === 'Sat') return false
  // The hour is enough, since both limits fall on a full one: Sunday 16:59 is closed and 17:00
  // open, Friday 16:59 is open and 17:00 closed.
  return parts.weekday === 'Sun' ? hour >= 17 : parts.weekday !== 'Fri' || hour < 17
}

export interface Quote {
  bid: number
  ask: number
}

/** Prices follow a made-up walk, in which every moment has its price: the past needs no store. */
export function openForexMarket(now: () => number) {
  // At this moment the walk's difference is zero, so each instrument starts at its listed price.
  const anchor = now() / 1000
  const pushes = new Map<string, number>()

  const find = (symbol: string) => instruments.find((one) => one.symbol === symbol)

  /** Over the weekend the last price of Friday stands. */
  function lastTraded(time: number): number {
    if (isOpenAt(time)) return time
    let hour = Math.floor(time / HOUR) * HOUR
    // Goes back hour by hour until the second before is a trading one. From Saturday 10:30 in New
    // York it stops at Friday 17:00 and returns 16:59:59. Full hours suffice because New York is
    // whole hours away from UTC.
    while (!isOpenAt(hour - 1)) hour -= HOUR
    return hour - 1
  }
  function priceAt({ symbol, price, swing }: Instrument, time: number): number {
    const height = walk(`forex ${symbol}`, time) - walk(`forex ${symbol}`, anchor)
    // The exponential keeps prices above zero whatever the walk does. A height of 0.02 with a
    // swing of 0.1 raises the price by about 0.2 percent.
    return price * Math.exp(height * swing) * (pushes.get(symbol) ?? 1)
  }
  const middle = (one: Instrument) => priceAt(one, lastTraded(now() / 1000))
  // Ten times the last quoted digit: 0.0001 for 5 digits, 0.01 for 3.
  const pip = ({ digits }: Instrument) => 10 ** (1 - digits)

  function quote(symbol: string): Quote | undefined {
    const one = find(symbol)
    if (!one) return undefined
    // Half the spread goes to each side. EURUSD at 1.0862 with 0.8 pips has a bid of 1.08616 and
    // an ask of 1.08624.
    const half = (one.spreadPips * pip(one)) / 2
    const price = middle(one)
    return {
      bid: Number((price - half).toFixed(one.digits)),
      ask: Number((price + half).toFixed(one.digits)),
    }
  }

  /** Dollars for one unit of what an instrument is priced in. */
  function dollarsPerUnit(symbol: string): number {
    const one = find(symbol)
    const currency = symbol.slice(3)
    // The category is tested because other symbols, such as GOLD, don't split into two currencies.
    // USDJPY has no JPYUSD to look up, so at 156.42 a yen counts as 1 / 156.42, about 0.0064
    // dollars.
    if (one?.category !== 'forex' || currency === 'USD') return 1
    const [direct, reverse] = [find(`${currency}USD`), find(`USD${currency}`)]
    return direct ? middle(direct) : 1 / middle(reverse!)
  }

  function candles(symbol: string, size: number, limit: number) {
    const one = find(symbol)
    if (!one) return []
    const until = now() / 1000
    const made: { time: number; open: number; high: number; low: number; close: number }[] = []
    // Runs from the newest candle backwards, so the list is newest first. Skipped candles don't
    // count towards the limit.
    for (let time = Math.floor(until / size) * size; made.length < limit; time -= size) {
      // A candle that begins before the market opens on Sunday evening has prices, too.
      if (!isOpenAt(time) && !isOpenAt(time + size - 1)) continue
      // The newest candle ends now and not at its full length, so it shows nothing of the future.
      // High and low come from nine evenly spaced samples, both ends included.
      const end = Math.min(time + size, until)
      const path = Array.from({ length: 9 }, (_, step) => priceAt(one, time + ((end - time) * step) / 8))
      const rounded = (price: number) => Number(price.toFixed(one.digits))
      made.push({
        time,
        open: rounded(path[0]!),
        high: rounded(Math.max(...path)),
        low: rounded(Math.min(...path)),
        close: rounded(path.at(-1)!),
      })
    }
    return made
  }

  return {
    find,
    quote,
    dollarsPerUnit,
    candles,
    isOpen: () => isOpenAt(now() / 1000),
    /** Scales an instrument's prices, those of the past included, so that it costs this much now. */
    push(symbol: string, price: number) {
      const one = find(symbol)
      // The middle price already contains the old factor, so multiplying by that factor sets the
      // new price instead of adding to earlier pushes. GOLD at 2342.6 pushed to 2400 gets about
      // 1.0245. An unknown symbol is ignored.
      if (one) pushes.set(symbol, ((pushes.get(symbol) ?? 1) * price) / middle(one))
    },
  }
}
