import { firstPresent, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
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

export function readWithdrawRecord(row: ServerRecord, index: number): RecentWithdrawal {
  const text = (...names: string[]) => readText(firstPresent(row, ...names))
  return {
    id: text('id', 'orderNo', 'order_no') || `${index}`,
    amount: readNumber(firstPresent(row, 'total_amount', 'totalAmount', 'amount')),
    coin: text('coin_name', 'coinName', 'coin'),
    address: text('address'),
    hash: text('txHash', 'tx_hash'),
    network: text('networkName', 'network_name'),
    status:
      text('broadcastStatus', 'broadcast_status').toLowerCase() === 'failed'
        ? withdrawStatus(-1)
        : (withdrawStatuses[readNumber(row.status)] ?? { key: 'unknown', tone: 'plain' }),
  }
}
