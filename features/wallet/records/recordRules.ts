import { firstPresent, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import type { NumTone } from '#/core/ui/text'

export type RecordTab = 'deposit' | 'withdraw'

export interface StatusFilter {
  value: string
  key: string
}
export const DEPOSIT_STATUS_FILTERS: StatusFilter[] = [
  { value: '', key: 'all' },
  { value: 'pending', key: 'pending' },
  { value: 'confirming', key: 'confirming' },
  { value: 'credited', key: 'credited' },
]
export const WITHDRAW_STATUS_FILTERS: StatusFilter[] = [
  { value: '', key: 'all' },
  { value: '0', key: 'pending' },
  { value: '1', key: 'processing' },
  { value: '3', key: 'completed' },
  { value: '2', key: 'rejected' },
  { value: '-1', key: 'failed' },
]

interface RecordStatus {
  text: string
  /** Missing when the text is a count and no word. */
  key?: string
  tone: NumTone
}
export interface RecordRow {
  id: string
  coin: string
  amount: number
  sign: '+' | '-'
  time: string
  ref: string
  network: string
  status: RecordStatus
  fee: number
}

export function mapRecordRow(record: ServerRecord, index: number, tab: RecordTab): RecordRow {
  const present = (...names: string[]) => firstPresent(record, ...names)
  const text = (...names: string[]) => readText(present(...names))
  if (tab === 'deposit')
    return {
      id: readText(present('id', 'tx_hash') ?? `dep-${index}`),
      coin: readText(present('coin_name', 'coinName') ?? 'USDT'),
      amount: readNumber(record.amount),
      sign: '+',
      time: text('created_at', 'detected_at', 'createdAt'),
      ref: text('tx_hash', 'txHash'),
      network: text('networkName', 'network_name'),
      status: depositStatus(record),
      fee: 0,
    }
  return {
    id: readText(present('id', 'order_no') ?? `wd-${index}`),
    coin: readText(present('coin_name', 'coinName', 'currency') ?? 'USDT'),
    amount: readNumber(present('total_amount', 'totalAmount', 'arrived_amount')),
    sign: '-',
    time: text('create_time', 'createTime', 'deal_time'),
    ref: text('address'),
    network: text('networkName', 'chain_name', 'chainName'),
    status: withdrawStatus(readNumber(record.status)),
    fee: readNumber(record.fee),
  }
}

function depositStatus(record: ServerRecord): RecordStatus {
  const status = readText(record.status).toLowerCase()
  const state = readText(firstPresent(record, 'confirmation_state', 'confirmationState')).toUpperCase()
  if (status === 'credited' || state === 'CREDITED' || state === 'FINALIZED')
    return { key: 'credited', text: 'Credited', tone: 'up' }
  if (status !== 'confirming' && state !== 'CONFIRMING')
    return { key: 'pending', text: 'Pending', tone: 'plain' }
  const required = readNumber(firstPresent(record, 'required_confirmations', 'requiredConfirmations'))
  return required > 0
    ? { text: `${readNumber(record.confirmations)}/${required}`, tone: 'gold' }
    : { key: 'confirming', text: 'Confirming', tone: 'gold' }
}

function withdrawStatus(status: number): RecordStatus {
  if (status < 0) return { key: 'failed', text: 'Failed', tone: 'down' }
  return withdrawStatuses[status] ?? { key: 'unknown', text: 'Unknown', tone: 'plain' }
}
const withdrawStatuses: Record<number, RecordStatus> = {
  0: { key: 'pending', text: 'Pending', tone: 'gold' },
  1: { key: 'processing', text: 'Processing', tone: 'plain' },
  2: { key: 'rejected', text: 'Rejected', tone: 'down' },
  3: { key: 'completed', text: 'Completed', tone: 'up' },
  4: { key: 'broadcasting', text: 'Broadcasting', tone: 'plain' },
  5: { key: 'underReview', text: 'Under review', tone: 'gold' },
}

/** Coins to filter by: those on the list and the one that is chosen already. */
export const coinsOf = (rows: RecordRow[], chosen: string): string[] =>
  [...new Set([...rows.map((row) => row.coin), chosen])].filter((coin) => coin !== '').sort()
