import Big from 'big.js'
import {
  exactNumber,
  firstPresent,
  isSound,
  readNumber,
  readText,
  type ServerRecord,
} from '#/core/answers/readAnswer'
import { readUtcMs } from '#/core/format/time'
import { mapOrder } from '#/features/options/optionRecords'

export interface StockListItem {
  id: number
  /** The ticker: AAPL. */
  code: string
  close: number
  /** 0 when the exchange sends none. */
  open: number
  high: number
  low: number
  volume: number
  /** Percent since the opening. */
  chg: number
  logoUrl?: string
}

/** The change in percent; 0 unless both prices are known. */
function changeSince(open: number, close: number): number {
  const percent = ((close - open) / open) * 100
  return open > 0 && close > 0 && isSound(percent) ? new Big(percent).round(2, Big.roundHalfUp).toNumber() : 0
}

export function readStock(row: ServerRecord): StockListItem {
  const [open, close] = [readNumber(row.open), readNumber(row.close)]
  return {
    id: readNumber(row.id),
    code: readText(firstPresent(row, 'code', 'currencyName')),
    close,
    open,
    high: readNumber(row.high),
    low: readNumber(row.low),
    volume: readNumber(row.volume),
    chg: changeSince(open, close),
    ...(typeof row.logoUrl === 'string' && { logoUrl: row.logoUrl }),
  }
}

export interface StockQuote {
  close: number
  high: number
  low: number
  change: number
}

export function readQuote(row: ServerRecord): StockQuote {
  const { close, high, low, chg } = readStock(row)
  return { close, high, low, change: chg }
}

export interface StockOrder {
  id: string
  code: string
  /** 1 is up, everything else down. */
  type: number
  /** In USDT. */
  stake: number
  openPrice: number
  endPrice: number
  seconds: number
  /** Milliseconds since 1970. */
  createdAt: number
  /** In USDT. Its sign says nothing. */
  factProfits: number
  /** 1 won, -1 lost, 11 tied; 0 while the order runs. */
  profitResult: number
  completed: boolean
}

const profitResults = { WIN: 1, LOSE: -1, TIE: 11 }

export function mapStockOrder(row: ServerRecord, code: string, settled: boolean): StockOrder {
  // Not every settled row has a `profitResult`: then its status or profit tells, as for coins.
  const { result } = mapOrder(row, code, settled)
  return {
    id: readText(firstPresent(row, 'id', 'orderId')),
    code: readText(firstPresent(row, 'symbol', 'coinId')) || code,
    type: exactNumber(row.type) ?? 1,
    stake: readNumber(firstPresent(row, 'quantity', 'u', 'amount')),
    openPrice: readNumber(row.openPrice),
    endPrice: readNumber(firstPresent(row, 'endPrice', 'closePrice')),
    seconds: readNumber(row.seconds),
    createdAt: readUtcMs(firstPresent(row, 'createdAt', 'createTime')),
    factProfits: readNumber(row.factProfits),
    profitResult: result ? profitResults[result] : 0,
    completed: settled,
  }
}
