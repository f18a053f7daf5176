import {
  asRecord,
  exactNumber,
  firstPresent,
  readList,
  readNumber,
  readText,
  type ServerRecord,
} from '#/core/answers/readAnswer'
import { readUtcMs } from '#/core/format/time'

export interface OptionDuration {
  id: number
  /** How long the option runs. */
  seconds: number
  /** Percent of the stake that is won; 0 while that is not known. */
  profitRatio: number
}

export const readDurations = (rows: readonly ServerRecord[]): OptionDuration[] =>
  rows
    .map((row) => ({
      id: readNumber(firstPresent(row, 'id', 'seconds')),
      seconds: readNumber(firstPresent(row, 'seconds', 'period', 'time')),
      profitRatio: readNumber(row.profitRatio),
    }))
    .filter(({ seconds }) => seconds > 0)

/** The list of durations comes bare, or under a name of its own. */
export const durationRows = (answer: unknown): ServerRecord[] => readList(asRecord(answer).periods ?? answer)

export type OptionResult = 'WIN' | 'LOSE' | 'TIE'

/** What became of a settled order. The exchange says it in up to three ways, of which the first counts. */
export function optionsOutcome(profitResult: unknown, status: unknown, profit: number): OptionResult {
  const result = exactNumber(profitResult)
  if (result === 1) return 'WIN'
  if (result === -1) return 'LOSE'
  if (result === 11) return 'TIE'
  if (status === 2) return 'LOSE'
  if (status === 1) return 'WIN'
  return profit > 0 ? 'WIN' : 'LOSE'
}

export interface OptionOrder {
  id: string
  /** Normally the coin alone: BTC. */
  symbol: string
  /** BUY is up, SELL is down. */
  direction: 'BUY' | 'SELL'
  /** The stake in USDT. */
  amount: number
  openPrice: number
  closePrice: number
  seconds: number
  /** Milliseconds since 1970. */
  createTime: number
  /** Undefined while the order runs. */
  result?: OptionResult
  /** For a settled order: what was won, or the stake with a minus. */
  pnl: number
}

const settledProfit = (result: OptionResult, profit: number): number =>
  result === 'TIE' ? 0 : result === 'WIN' ? Math.abs(profit) : -Math.abs(profit)

export function mapOrder(row: ServerRecord, coin: string, settled: boolean): OptionOrder {
  const profit = readNumber(firstPresent(row, 'factProfits', 'pnl', 'profit'))
  const result = settled
    ? optionsOutcome(firstPresent(row, 'profitResult', 'profit_result'), row.status, profit)
    : undefined
  return {
    id: readText(firstPresent(row, 'id', 'orderId')),
    symbol: readText(firstPresent(row, 'symbol', 'coinUnit')) || coin,
    direction: exactNumber(firstPresent(row, 'type', 'direction')) === 0 ? 'SELL' : 'BUY',
    amount: readNumber(firstPresent(row, 'quantity', 'u', 'usdtAmount')) || readNumber(row.amount),
    openPrice: readNumber(firstPresent(row, 'openPrice', 'strikePrice', 'entryPrice')),
    closePrice: readNumber(firstPresent(row, 'closePrice', 'endPrice', 'settlePrice')),
    seconds: readNumber(firstPresent(row, 'seconds', 'period')),
    createTime: readUtcMs(firstPresent(row, 'createdAt', 'createTime', 'createDate', 'created_at')),
    ...(result && { result }),
    pnl: result ? settledProfit(result, profit) : profit,
  }
}
