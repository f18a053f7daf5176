/*
 * Turns a margin record into the common order row, with the margin mode and OCO group as its own
 * part. Sides, modes and statuses are compared regardless of case.
 */
import { entryOf, firstPresent, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { pairLabel } from '#/core/format/text'
import { fmtOrderTime } from '#/features/orders/orderTime'
import type { OrderRow, StatusKey } from './orderRow'

/**
 * Brings several spellings down to one key, and shows a rejected order as cancelled. A status that
 * isn't listed, or is missing, counts as open.
 */
const statuses: Record<string, StatusKey> = {
  filled: 'filled',
  cancelled: 'cancelled',
  canceled: 'cancelled',
  rejected: 'cancelled',
  partial: 'partial',
  partially_filled: 'partial',
}

export function mapMarginOrderRow(record: ServerRecord): OrderRow {
  // Only the two known modes are passed on; any other wallet type becomes undefined and the entry
  // shows no mode.
  const mode = readText(record.walletType).toLowerCase()
  return {
    id: readText(record.id),
    pair: pairLabel(readText(record.pairSymbol)) || '--/--',
    side: readText(record.side).toUpperCase() === 'BUY' ? 'buy' : 'sell',
    type: readText(record.orderType ?? 'limit'),
    // Stops wait for their trigger: their `price` is empty, or the limit that counts from then on.
    price: readNumber(record.stopPrice) || readNumber(record.price),
    amount: readNumber(record.amount),
    filled: readNumber(record.filledAmount),
    time: fmtOrderTime(firstPresent(record, 'createdAt', 'createTime')),
    statusKey: entryOf(statuses, readText(record.status).toLowerCase()) ?? 'open',
    margin: {
      marginMode: mode === 'isolated' || mode === 'cross' ? mode : undefined,
      ocoGroupId: readText(firstPresent(record, 'ocoGroupId', 'oco_group_id')),
    },
  }
}
