import { firstPresent, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import type { NumTone } from '#/core/ui/text'

export interface RecentWithdrawal {
  id: string
  amount: number
  coin: string
  address: string
  hash: string
  network: string
  status: { key: string; tone: NumTone }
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
        ? failed
        : (statuses[readNumber(row.status)] ?? unknown),
  }
}

const failed = { key: 'failed', tone: 'down' } as const
const unknown = { key: 'unknown', tone: 'plain' } as const
const statuses: Record<number, RecentWithdrawal['status']> = {
  0: { key: 'pending', tone: 'gold' },
  1: { key: 'processing', tone: 'plain' },
  2: { key: 'rejected', tone: 'down' },
  3: { key: 'completed', tone: 'up' },
  4: { key: 'broadcasting', tone: 'plain' },
  5: { key: 'underReview', tone: 'gold' },
}
