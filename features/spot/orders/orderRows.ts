import {
  asRecord,
  entryOf,
  firstPresent,
  readNumber,
  readText,
  type ServerRecord,
} from '#/core/answers/readAnswer'
import { percentOfWhole } from '#/core/format/numbers'
import { readLocalTime, twoDigits } from '#/core/format/time'
import { systemCancelReason, type SystemCancelCode } from './systemCancels'

/** A spot order as the exchange sends it: numbers partly as text, fields under one of several names. */
export type SpotOrderRecord = ServerRecord

export interface OpenOrderRow {
  id: string
  pair: string
  side: 'buy' | 'sell'
  type: 'market' | 'limit' | 'stop' | 'trailing'
  /**
   * For a stop order its trigger price. 0 for orders at market price, filled ones too: the Trade page says "Market" on
   * purpose, and the page of all orders what was paid.
   */
  price: number
  amount: number
  /** The amount is the money to spend, not the coins to get. */
  quoteAmount: boolean
  filled: number
  /** How much of it is done, in per cent. */
  pct: number
  time: string
  cancelRequested: boolean
}
export interface HistoryOrderRow extends OpenOrderRow {
  status: number
  traded: number
  systemCancelReason: SystemCancelCode | undefined
}

const typeNames: Record<string, OpenOrderRow['type']> = {
  '0': 'market',
  MARKET: 'market',
  MARKET_PRICE: 'market',
  '2': 'stop',
  STOP_MARKET: 'stop',
  '3': 'trailing',
  TRAILING_STOP: 'trailing',
}
const statusCodes: Record<string, number> = {
  TRADING: 0,
  COMPLETED: 1,
  CANCELED: 2,
  CANCELLED: 2,
  PARTIALLY_FILLED: 4,
}
const CANCELLED = 2
const EXPIRED = 3
const ENDED_IN_PART = 4

/** A cancel can be accepted first and done later. Until then the record carries the time of the request. */
export function isSpotCancelRequested(record: unknown): boolean {
  const at = asRecord(record).cancelRequestedAt
  if (typeof at === 'number') return Number.isFinite(at) && at > 0
  const text = readText(at).trim()
  return text !== '' && text !== '0' && text.toLowerCase() !== 'null'
}

export function isSpotCancelRequestResponse(envelope: unknown): boolean {
  const { message, data } = asRecord(envelope)
  return readText(message).trim().toLowerCase() === 'cancel requested' || isSpotCancelRequested(data)
}

export function mapOpenOrder(record: SpotOrderRecord): OpenOrderRow {
  const side = ['1', 'SELL'].includes(readText(record.direction)) ? 'sell' : 'buy'
  const type = entryOf(typeNames, readText(record.type)) ?? 'limit'
  const price = readNumber(record.price)
  // A purchase at market price has the money to spend as its `amount`, and the estimated coins as `amount2`.
  const spendsMoney = side === 'buy' && type !== 'limit'
  const coins = spendsMoney ? readNumber(record.amount2) : 0
  const amount = coins > 0 ? coins : readNumber(record.amount)
  const filled = readNumber(firstPresent(record, 'filledQuantity', 'tradedAmount', 'filled'))
  return {
    id: readText(firstPresent(record, 'id', 'orderId')),
    pair: readText(record.symbol) || readText(record.coinSymbol) || '--',
    side,
    type,
    price: price > 0 ? price : readNumber(record.stopPrice),
    amount,
    quoteAmount: spendsMoney && coins <= 0,
    filled,
    pct: percentOfWhole(filled, amount),
    time: readText(record.createDate) || readText(record.createTime),
    cancelRequested: isSpotCancelRequested(record),
  }
}

export function mapHistoryOrder(record: SpotOrderRecord): HistoryOrderRow {
  const named = statusCodes[readText(record.status).toUpperCase()]
  const status = named ?? readNumber(record.status)
  const traded = readNumber(firstPresent(record, 'tradedAmount', 'filledQuantity', 'filled'))
  const statusKey = !hasEndedEarly(status) ? 'filled' : traded > 0 ? 'partialCancelled' : 'cancelled'
  return {
    ...mapOpenOrder(record),
    status,
    traded,
    systemCancelReason: systemCancelReason(record, statusKey),
  }
}

export const hasEndedEarly = (status: number): boolean => [CANCELLED, EXPIRED, ENDED_IN_PART].includes(status)

export type HistoryStatus = 'partiallyFilledCancelled' | 'expired' | 'cancelled' | 'filled' | 'closed'

export function historyStatus({
  status,
  traded,
  systemCancelReason: reason,
}: HistoryOrderRow): HistoryStatus {
  if (!hasEndedEarly(status)) return traded > 0 ? 'filled' : 'closed'
  if (traded > 0) return 'partiallyFilledCancelled'
  return status === EXPIRED || reason ? 'expired' : 'cancelled'
}

/** Some records name only the base coin, or write the pair without its slash. */
export function isOfPair({ pair }: OpenOrderRow, symbol: string): boolean {
  return pair === symbol || pair === symbol.split('/')[0] || pair.replace('/', '') === symbol.replace('/', '')
}

/** 03/07 09:05 on this phone's clock. A text that is no time is shown as it came. */
export function orderTime(text: string): string {
  if (!text) return '--'
  const date = readLocalTime(text)
  if (!date) return text
  const day = `${twoDigits(date.getMonth() + 1)}/${twoDigits(date.getDate())}`
  return `${day} ${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`
}
