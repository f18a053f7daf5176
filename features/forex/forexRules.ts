import Big from 'big.js'
import { plain, readAmount } from '#/core/format/amount'
import { fmtPrice, fmtSignedPnl } from '#/core/format/numbers'
import { CURRENCIES } from './forexCandles'
import type { ForexAccount, ForexSymbol } from './forexRecords'

export const FOREX_LEVERAGE_OPTIONS = [1, 5, 10, 25, 50, 100, 200, 500] as const

const weekdays = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat']
let newYork: Intl.DateTimeFormat | undefined

function newYorkTime(now: Date): { day: number; hour: number } {
  try {
    newYork ??= new Intl.DateTimeFormat('en-US', {
      timeZone: 'America/New_York',
      weekday: 'short',
      hour: 'numeric',
      hourCycle: 'h23',
    })
    const parts = newYork.formatToParts(now)
    const part = (name: string) => parts.find(({ type }) => type === name)?.value ?? ''
    return { day: Math.max(0, weekdays.indexOf(part('weekday'))), hour: (Number(part('hour')) || 0) % 24 }
  } catch {
    // A phone without time zones: five hours behind Greenwich is right in winter, and one too many in summer.
    const there = new Date(now.getTime() - 5 * 3_600_000)
    return { day: there.getUTCDay(), hour: there.getUTCHours() }
  }
}

/** From Sunday 17:00 to Friday 17:00 in New York. Holidays are left to the exchange. */
export function isForexMarketOpen(now = new Date()): boolean {
  const { day, hour } = newYorkTime(now)
  if (day === 6) return false
  return day === 0 ? hour >= 17 : day !== 5 || hour < 17
}

/** A price with exactly `digits` decimals, and without commas between thousands. */
export function fmtFx(price: number | undefined, digits = 5): string {
  if (price === undefined || !Number.isFinite(price)) return '--'
  // Rounds the digits that people see: `toFixed` makes 1.00 of 1.005.
  return new Big(price).round(digits, Big.roundHalfUp).toFixed(digits)
}

/** +$12.30, or "--" while the profit is not known. */
export const fmtProfit = (profit: number | undefined): ReturnType<typeof fmtSignedPnl> =>
  profit === undefined ? { text: '--', sign: 0 } : fmtSignedPnl(profit, 2, { prefix: '$' })

/** Names of instruments are compared without regard to capitals and the slash. */
export const plainName = (symbol: string): string => symbol.replace('/', '').toUpperCase()

export const middleOf = ({ bid, ask }: Pick<ForexSymbol, 'bid' | 'ask'>): number | undefined =>
  bid !== undefined && ask !== undefined ? (bid + ask) / 2 : (ask ?? bid)

/**
 * Dollars for one unit of the currency that an instrument is priced in, such as the yen for USDJPY. Undefined while
 * that currency has no price.
 */
export function dollarsPerUnit(symbol: string, markets: readonly ForexSymbol[]): number | undefined {
  const [base, quote] = [symbol.slice(0, 3), symbol.slice(3)]
  if (quote === 'USD' || !CURRENCIES.has(base) || !CURRENCIES.has(quote)) return 1
  const priceOf = (name: string) => {
    const market = markets.find((one) => one.symbol === name)
    return market && middleOf(market)
  }
  const direct = priceOf(`${quote}USD`)
  if (direct) return direct
  const reverse = priceOf(`USD${quote}`)
  return reverse && 1 / reverse
}

export interface Levels {
  sl?: string
  tp?: string
}
/** Unlike other amounts, 0 is sent: it may be how the exchange takes a level away. */
function readLevel(typed: string): string | undefined {
  const price = typed.trim() === '' ? '' : readAmount(typed)
  return price && plain(price)
}
/** Both levels as they are sent, or the typed text that is no price. */
export function readLevels(stopLoss: string, takeProfit: string): Levels | string {
  const [sl, tp] = [readLevel(stopLoss), readLevel(takeProfit)]
  if (sl === undefined) return stopLoss
  if (tp === undefined) return takeProfit
  return { ...(sl && { sl }), ...(tp && { tp }) }
}

/** Lots with two decimals or more, as they are usually written: 0.10. */
export function lotsText(lots: Big): string {
  const decimals = plain(lots).split('.')[1]?.length ?? 0
  return lots.toFixed(Math.max(2, decimals))
}

/** 66.7%, and `none` without a trade. */
export function winRateText(
  { totalTrades, winningTrades }: Pick<ForexAccount, 'totalTrades' | 'winningTrades'>,
  none: string,
): string {
  if (totalTrades === 0) return none
  if (totalTrades === undefined || winningTrades === undefined) return '--'
  return `${fmtPrice((winningTrades / totalTrades) * 100, 1)}%`
}
