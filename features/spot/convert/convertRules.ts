import Big from 'big.js'
import {
  exactNumber,
  firstPresent,
  readBareList,
  readText,
  type ServerRecord,
} from '#/core/answers/readAnswer'
import { exceeds, positive, readDecimal } from '#/core/format/amount'
import { priceDp } from '#/core/format/numbers'
import { readLocalTime } from '#/core/format/time'

export const FALLBACK_COINS = ['BTC', 'ETH', 'USDT', 'BNB', 'SOL', 'XRP']

/** What can be converted into: every coin of the home market, each once. */
export function readTargetCoins(quotations: unknown): string[] {
  const names = readBareList(quotations).map((row) =>
    (readText(row.currencyName) || readText(row.cloneName)).toUpperCase().trim(),
  )
  const coins = [...new Set([...names.filter(Boolean), 'USDT'])]
  return coins.length < 3 ? FALLBACK_COINS : coins
}

/** Throws for anything but a price, so that the query tries again. */
export function readRate(answer: unknown): Big {
  const rate = readDecimal(answer)
  if (!rate.gt(0)) throw new Error('Invalid rate')
  return rate
}

/** Eight decimals at most, without trailing zeros or thousands separators: 0.5, 60000. */
export const eightDecimals = (value: Big | number): string =>
  new Big(value).round(8, Big.roundHalfUp).toFixed()

/** Like `eightDecimals`, but with more of them where a cheap coin needs them: 1 PEPE is 0.00000000018 BTC. */
export const rateText = (rate: Big | number): string =>
  new Big(rate).round(Math.max(8, priceDp(Number(rate))), Big.roundHalfUp).toFixed()

/** A quote older than this says nothing about what the exchange will pay. */
const QUOTE_LASTS_MS = 60_000
/** How often a new quote is requested. */
export const QUOTE_EVERY_MS = 10_000

export interface Quote {
  rate: Big
  at: number
}
export const isQuoteGood = (quote: Quote | undefined, now: number): quote is Quote =>
  quote !== undefined && now - quote.at < QUOTE_LASTS_MS
export const secondsLeft = (quote: Quote, now: number): number =>
  Math.max(0, QUOTE_EVERY_MS / 1000 - Math.floor(Math.max(0, now - quote.at) / 1000))

export interface Conversion {
  from: string
  to: string
  amount: Big
  /** Roughly what the conversion will bring. */
  estimate: Big
}
type Problem = 'sameCoin' | 'overBalance' | 'invalid' | 'unknown'

interface ConvertForm {
  from: string
  to: string
  typed: string
  /** Undefined while it is not known. */
  available: Big | undefined
  rate: Big | undefined
}

/** `conversion` is there as soon as there is something to show; it may be sent only without a problem. */
export function checkConversion({ from, to, typed, available, rate }: ConvertForm): {
  problem: Problem | undefined
  conversion: Conversion | undefined
} {
  const amount = positive(typed)
  const conversion = amount && { from, to, amount, estimate: from === to ? amount : amount.times(rate ?? 0) }
  if (from === to) return { problem: 'sameCoin', conversion }
  if (!conversion) return { problem: 'invalid', conversion }
  if (exceeds(conversion.amount, available)) return { problem: 'overBalance', conversion }
  return { problem: available && rate ? undefined : 'unknown', conversion }
}

export interface ConvertHistoryRow {
  orderNo: string
  createTime: string
  fromCoin: string
  fromAmount: number
  toCoin: string
  toAmount: number
  /** 0 when one of the two movements is missing. */
  rate: number
}

const MINUTE = 60_000
const timeOf = (row: ServerRecord) => readText(firstPresent(row, 'createTime', 'create_time'))
const changeOf = (row: ServerRecord) => exactNumber(firstPresent(row, 'changeVal', 'change_val')) ?? 0
const coinOf = (row: ServerRecord | undefined) =>
  (row && readText(firstPresent(row, 'coin', 'coin_name'))) || '—'
const millisecondsOf = (time: string) => readLocalTime(time)?.getTime() ?? 0

/** A conversion comes as two rows, one for each coin. Without an order number, memo and minute pair them. */
export function pairConvertRows(rows: ServerRecord[]): ConvertHistoryRow[] {
  const groups = new Map<string, ServerRecord[]>()
  for (const row of rows) {
    const number = firstPresent(row, 'orderNo', 'order_no')
    const minute = Math.floor(millisecondsOf(timeOf(row)) / MINUTE)
    const key = number && number !== '0' ? `o:${readText(number)}` : `m:${readText(row.memo)}|${minute}`
    groups.set(key, [...(groups.get(key) ?? []), row])
  }
  return [...groups]
    .map(([orderNo, group]) => {
      const gone = group.find((row) => changeOf(row) < 0)
      const come = group.find((row) => changeOf(row) > 0)
      const fromAmount = gone ? -changeOf(gone) : 0
      const toAmount = come ? changeOf(come) : 0
      return {
        orderNo,
        createTime: timeOf(gone ?? come ?? group[0]!),
        fromCoin: coinOf(gone),
        fromAmount,
        toCoin: coinOf(come),
        toAmount,
        rate: gone && come ? toAmount / fromAmount : 0,
      }
    })
    .sort((one, other) => millisecondsOf(other.createTime) - millisecondsOf(one.createTime))
}
