/*
 * Turns a row of the exchange's withdrawal records into the shape that the screen lists, accepting
 * several spellings of each field and putting a fallback where an id or a known status is missing.
 */
import { readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { reader } from '#/core/answers/rowReader'
import type { TextIn } from '#/core/texts/i18n'
import type { NumTone } from '#/core/ui/text'
import { withdrawStatus, withdrawStatuses } from '#/features/wallet/recordStatus'

export interface RecentWithdrawal {
  id: string
  amount: number
  coin: string
  address: string
  hash: string
  network: string
  status: { key: TextIn<'wallet.withdraw.status'>; tone: NumTone }
}

/**
 * The index serves as id for rows without one. A failed broadcast outranks the status number:
 * status 3 with `FAILED` reads as failed. Numbers that the table lacks become `unknown`.
 */
export function readWithdrawRecord(row: ServerRecord, index: number): RecentWithdrawal {
  const { value, text } = reader(row)
  return {
    id: text(['id', 'orderNo', 'order_no']) || `${index}`,
    amount: readNumber(value('total_amount', 'totalAmount', 'amount')),
    coin: text(['coin_name', 'coinName', 'coin']),
    address: readText(row.address),
    hash: text(['txHash', 'tx_hash']),
    network: text(['networkName', 'network_name']),
    status:
      text(['broadcastStatus', 'broadcast_status']).toLowerCase() === 'failed'
        ? withdrawStatus(-1)
        : (withdrawStatuses[readNumber(row.status)] ?? { key: 'unknown', tone: 'plain' }),
  }
}
