/*
 * Turns raw deposit and withdrawal records into one common row shape and holds the status filters
 * of both tabs. Field names vary between answers, so several spellings are passed for most fields,
 * some with a fallback. The coins offered as a filter come from the finished rows plus the chosen
 * coin, without repeats or blanks.
 */
import { firstPresent, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { reader } from '#/core/answers/rowReader'
import { depositStatus, withdrawStatus, type UnifiedStatus } from '#/features/wallet/recordStatus'

export type RecordTab = 'deposit' | 'withdraw'

/**
 * The value goes to the server as the status parameter; the key only picks the label.
 */
export interface StatusFilter {
  value: string
  key: UnifiedStatus['key']
}
export const DEPOSIT_STATUS_FILTERS: StatusFilter[] = [
  { value: '', key: 'all' },
  { value: 'pending', key: 'pending' },
  { value: 'confirming', key: 'confirming' },
  { value: 'credited', key: 'credited' },
]
/**
 * The codes are numbers sent as text, listed in the order of the chips and not by size.
 */
export const WITHDRAW_STATUS_FILTERS: StatusFilter[] = [
  { value: '', key: 'all' },
  { value: '0', key: 'pending' },
  { value: '1', key: 'processing' },
  { value: '3', key: 'completed' },
  { value: '2', key: 'rejected' },
  { value: '-1', key: 'failed' },
]

interface RecordStatus extends Omit<UnifiedStatus, 'key'> {
  /** Missing when the label is a count and no word. */
  key?: UnifiedStatus['key']
}
export interface RecordRow {
  id: string
  coin: string
  amount: number
  /**
   * The direction is kept here, apart from the amount.
   */
  sign: '+' | '-'
  time: string
  /**
   * The transaction hash of a deposit, but the address of a withdrawal.
   */
  ref: string
  network: string
  status: RecordStatus
  fee: number
}

/**
 * The index serves only as a stand-by id: a deposit at index 4 with neither id nor hash becomes
 * "dep-4".
 */
export function mapRecordRow(record: ServerRecord, index: number, tab: RecordTab): RecordRow {
  const { value, text } = reader(record)
  if (tab === 'deposit')
    return {
      id: text(['id', 'tx_hash'], `dep-${index}`),
      coin: text(['coin_name', 'coinName'], 'USDT'),
      amount: readNumber(record.amount),
      sign: '+',
      time: text(['created_at', 'detected_at', 'createdAt']),
      ref: text(['tx_hash', 'txHash']),
      network: text(['networkName', 'network_name']),
      status: countedStatus(record),
      fee: 0,
    }
  return {
    id: text(['id', 'order_no'], `wd-${index}`),
    coin: text(['coin_name', 'coinName', 'currency'], 'USDT'),
    amount: readNumber(value('total_amount', 'totalAmount', 'arrived_amount')),
    sign: '-',
    time: text(['create_time', 'createTime', 'deal_time']),
    ref: readText(record.address),
    network: text(['networkName', 'chain_name', 'chainName']),
    status: withdrawStatus(readNumber(record.status)),
    fee: readNumber(record.fee),
  }
}

/** A deposit that is being confirmed shows the count of its confirmations, if the exchange says how many it needs. */
function countedStatus(deposit: ServerRecord): RecordStatus {
  // With 3 confirmations and "12" required the label is "3/12" and the key is left out. A deposit
  // in another state, or one without a required count, keeps its usual status.
  const status = depositStatus(deposit)
  const required = readNumber(firstPresent(deposit, 'required_confirmations', 'requiredConfirmations'))
  return status.key === 'confirming' && required > 0
    ? { label: `${readNumber(deposit.confirmations)}/${required}`, tone: 'gold' }
    : status
}

/** Coins to filter by: those on the list and the one that is chosen already. */
export const coinsOf = (rows: RecordRow[], chosen: string): string[] =>
  [...new Set([...rows.map((row) => row.coin), chosen])].filter((coin) => coin !== '').sort()
