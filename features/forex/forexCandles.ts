import { queryOptions } from '@tanstack/react-query'
import { entryOf, exactNumber, readBareList } from '#/core/answers/readAnswer'
import { apiFetch } from '#/core/api/client'
import { untilFinal } from '#/market-data/candles'
import type { Candle } from '#/market-data/chart-page/types'

/** `kline` is the candle service's number for the interval, `hosted` the outside chart's name for it. */
export const FOREX_INTERVALS = [
  { key: '1m', kline: 1, seconds: 60, hosted: '1' },
  { key: '5m', kline: 2, seconds: 300, hosted: '5' },
  { key: '15m', kline: 3, seconds: 900, hosted: '15' },
  { key: '1H', kline: 5, seconds: 3600, hosted: '60' },
  { key: '4H', kline: 7, seconds: 14_400, hosted: '240' },
  { key: '1D', kline: 8, seconds: 86_400, hosted: 'D' },
] as const
type Interval = (typeof FOREX_INTERVALS)[number]
export type ForexInterval = Interval['key']

/** Rows come in any order, and some services count in milliseconds. Of two rows for one time the later counts. */
export function readForexCandles(rows: unknown): Candle[] {
  const byTime = new Map<number, Candle>()
  for (const row of readBareList(rows)) {
    const stamp = exactNumber(row.time) ?? 0
    const time = Math.floor(stamp > 1e12 ? stamp / 1000 : stamp)
    const [open, high, low, close] = [row.open, row.high, row.low, row.close].map(exactNumber)
    if (time <= 0 || open === undefined || high === undefined || low === undefined || close === undefined)
      continue
    byTime.set(time, { time, open, high, low, close })
  }
  return [...byTime.values()].sort((one, other) => one.time - other.time)
}

const RETRY_MS = 60_000

export const forexCandlesQuery = (code: string, { kline, seconds }: Interval) =>
  queryOptions({
    queryKey: ['market', 'forex-candles', code, kline],
    async queryFn() {
      const path = `/market/forex/v3/kline?symbol=${encodeURIComponent(code)}&interval=${kline}&limit=400`
      const candles = readForexCandles((await apiFetch(path, { skipAuth: true })).data)
      if (candles.length === 0) throw new Error('No candles')
      return candles
    },
    // Live prices draw the last candle, but miss some trades: it is read again once it is final.
    refetchInterval: ({ state }) => (state.data ? untilFinal(seconds, state.dataUpdatedAt) : RETRY_MS),
  })

const hostedNames: Record<string, string> = {
  XAUUSD: 'TVC:GOLD',
  GOLD: 'TVC:GOLD',
  XAGUSD: 'TVC:SILVER',
  SILVER: 'TVC:SILVER',
  WTIUSD: 'TVC:USOIL',
  CRUDEOIL: 'TVC:USOIL',
  BRENTUSD: 'TVC:UKOIL',
  NGAS: 'TVC:NGAS',
  NATGAS: 'TVC:NGAS',
  US30: 'TVC:DJI',
  DJI: 'TVC:DJI',
  US500: 'TVC:SPX',
  SPX500: 'TVC:SPX',
  NAS100: 'TVC:NDQ',
  USTEC: 'TVC:NDQ',
  UK100: 'TVC:UKX',
  DE40: 'TVC:DEU40',
  GER40: 'TVC:DEU40',
  JP225: 'TVC:NI225',
  JPN225: 'TVC:NI225',
}
/** Tells currencies from coins, metals and oil, in names such as EURUSD, BTCUSD and WTIUSD. */
export const CURRENCIES: ReadonlySet<string> = new Set(
  'EUR GBP AUD NZD USD CAD CHF JPY SGD HKD NOK SEK MXN ZAR TRY CNH PLN DKK'.split(' '),
)

/** What the outside chart calls an instrument. */
export function toForexTVSymbol(instrument: string): string {
  const code = instrument.toUpperCase().replace(/[^A-Z0-9]/g, '')
  const known = entryOf(hostedNames, code)
  if (known) return known
  if (/USD[TC]$/.test(code)) return `BINANCE:${code}`
  const isCoin = code.length > 3 && code.endsWith('USD') && !CURRENCIES.has(code.slice(0, -3))
  return isCoin ? `BINANCE:${code}T` : `FX:${code}`
}
