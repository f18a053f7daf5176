/*
 * Turns raw rows of the order history into entries with one fixed shape. Each function wraps the
 * row in a reader, which accepts several spellings of a field. Whether a row is coin-margined is
 * decided in one place, and both the contract type and the pair label rest on it.
 */
import type { ServerRecord } from '#/core/answers/readAnswer'
import { reader } from '#/core/answers/rowReader'
import { writeMinute } from '#/core/format/time'
import { isCoinMargined } from '#/features/futures/rules/contracts'
import {
  futuresClosePrice,
  futuresHistoryStatusKey,
  type FuturesHistoryStatus,
} from '#/features/futures/rules/orderHistory'

/** A row of the order history, as the exchange sends it. */
export type FuturesHistoryRow = ServerRecord

export interface HistoryEntry {
  id: string
  coin: string
  pair: string
  direction: number
  contractType: 0 | 1
  settleCoin: string
  profit: number
  openPrice: number
  closePrice: number
  amount: number
  leverage: number
  isolated: boolean
  date: string
  status: FuturesHistoryStatus
}

/**
 * A row without an id gets one from its index, such as `at 3`, so that entries without one still
 * differ. The amounts are chained with ||, so zero counts as absent: volume 0 with tradedVolume
 * '0.5' gives 0.5.
 */
export function readHistoryEntry(row: FuturesHistoryRow, index: number): HistoryEntry {
  const { number, text, coin } = reader(row)
  return {
    id: text(['id'], `at ${index}`),
    coin: coin('symbol').split('/', 1)[0]!,
    pair: histPairLabel(row),
    direction: number(['direction']),
    contractType: isCoinMRow(row) ? 1 : 0,
    settleCoin: coin('settleCoin', 'settle_coin').trim(),
    profit: number(['profitAndLoss']),
    openPrice: number(['openPrice']),
    closePrice: futuresClosePrice(row),
    amount: number(['originalVolume']) || number(['volume']) || number(['tradedVolume']),
    leverage: number(['leverage'], 1),
    isolated: number(['patterns']) === 1,
    date: writeMinute(text(['createDate'])),
    status: futuresHistoryStatusKey(row),
  }
}

function isCoinMRow(row: FuturesHistoryRow): boolean {
  const { value } = reader(row)
  // A row that names its contract's type uses `type` for that of the order: 1 is a limit order then.
  return isCoinMargined(value('settleCoin', 'settle_coin'), value('contractType', 'contract_type', 'type'))
}

/**
 * An explicit pair wins over the symbol. A symbol that already holds USD just loses its slash,
 * while a bare coin gets USD or USDT by its margin type. USD by itself is treated as a coin.
 */
export function histPairLabel(row: FuturesHistoryRow): string {
  const { coin } = reader(row)
  const pair = coin('pairSymbol', 'pair_symbol').replace('/', '')
  if (pair) return pair
  const symbol = coin('symbol')
  if (!symbol) return '--'
  if (symbol !== 'USD' && symbol.includes('USD')) return symbol.replace('/', '')
  return symbol + (isCoinMRow(row) ? 'USD' : 'USDT')
}
