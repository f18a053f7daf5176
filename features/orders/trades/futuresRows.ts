/*
 * Turns a futures record into the common order row. The meaning of its volume and price fields
 * depends on how far the order has come, so status and close status are read first and the amounts
 * and the shown price are derived from them.
 */
import {
  entryOf,
  exactNumber,
  firstPresent,
  readNumber,
  readText,
  type ServerRecord,
} from '#/core/answers/readAnswer'
import { isCoinMargined } from '#/features/futures/rules/contracts'
import { futuresHistoryStatusKey, plausibleTradedPrice } from '#/features/futures/rules/orderHistory'
import type { OrderScope } from '#/features/orders/orderMarkets'
import { fmtOrderTime } from '#/features/orders/orderTime'
import type { OrderRow } from './orderRow'
import { coinMCoinQty } from './tradeFigures'

const STOP = 2

export function mapFuturesOrderRow(record: ServerRecord, scope: OrderScope): OrderRow {
  const number = (...names: string[]) => readNumber(firstPresent(record, ...names))
  const status = exactNumber(record.status)
  const isDone = status === 3 || status === 4
  const isClosed = status === 4 || number('closeStatus') !== 0
  const volume = number('volume')
  // Until something is closed, `volume` is what remains: 10 ordered with 4 left gives 6 filled.
  // Once closed, the whole amount counts as filled. Without an original volume both are equal and
  // the difference is 0, so `filled` falls back to `tradedVolume`, then to `volume` if the order
  // is done.
  const amount = number('originalVolume', 'original_volume') || volume
  const base = isClosed ? amount : amount - volume
  const profit = number('profitAndLoss', 'profit', 'realizedPnl')
  const price = shownPrice(record, status)
  const isInverse = isCoinMargined(
    firstPresent(record, 'settleCoin', 'settle_coin'),
    firstPresent(record, 'contractType', 'contract_type'),
  )
  const symbol = readText(record.symbol)
  // Cuts the quote off the end: "BTC/USDT" and "BTCUSD" both leave "BTC", from which the pair is
  // built again in one style.
  const coin = symbol.toUpperCase().replace(/\/?USDT?$/, '')
  return {
    id: readText(firstPresent(record, 'id', 'contractOrderEntrustId')),
    pair: symbol ? (isInverse ? `${coin}USD` : `${coin}/USDT`) : '--/--',
    side: readText(record.direction) === '0' ? 'long' : 'short',
    type: entryOf({ '0': 'market', '2': 'stop-market' }, readText(record.type)) ?? 'limit',
    price,
    amount,
    filled: base > 0 ? base : number('tradedVolume') || (isDone ? volume : 0),
    time: fmtOrderTime(record.createTime),
    statusKey: futuresHistoryStatusKey(record, scope === 'open'),
    futures: {
      pnl: isClosed || profit !== 0 ? profit : undefined,
      patterns: number('patterns'),
      isInverse,
      coinQty: isInverse ? coinMCoinQty(amount, record.shareNumber, price) : undefined,
      baseCoin: coin,
    },
  }
}

/** The price that says most about the order: its trigger, the price that it was filled at, or its limit. */
function shownPrice(record: ServerRecord, status: number | undefined): number {
  const order = readNumber(record.entrustPrice)
  const open = readNumber(record.openPrice)
  const trigger = readNumber(firstPresent(record, 'triggerPrice', 'trigger_price'))
  const traded = plausibleTradedPrice(record)
  // A stop that hasn't traded shows its trigger, whatever other prices it has.
  if (readNumber(record.type) === STOP && trigger > 0 && traded <= 0) return trigger
  if (status === 3 || status === 4) return open || traded || order
  // Returned even when 0, which the entry shows as a dash, so the open price can't pass for a
  // limit.
  if ((status === 1 || status === 2) && traded <= 0) return order
  return order || open || traded
}
