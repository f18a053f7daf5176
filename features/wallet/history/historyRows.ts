import { firstPresent, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import type { NumTone } from '#/core/ui/text'
import { walletKeyForSegment, walletKeyForType, type WalletKey } from './walletLog'

/** A line of the wallet log as the exchange sends it, its fields under one of several names. */
export type LedgerEntry = ServerRecord

/** One line of the history on screen. */
export interface HistoryRow {
  id: string
  /** Finds the row's place in the exchange's order. */
  key?: string
  /** The exchange's code, or what the row is called where no code stands behind it. */
  type: string
  walletKey: WalletKey
  coin: string
  amount: number
  /** The change as the exchange sends it: undefined is not the same as 0. */
  rawChange: unknown
  memo: string
  createTime: string
  orderNo: string
  /** Shown without a sign: a transfer between the user's wallets, or a P2P trade whose side isn't known. */
  signless: boolean
  statusKey?: string
  statusLabel?: string
  statusTone?: NumTone
}

export const textOf = (record: ServerRecord, ...names: string[]): string =>
  readText(firstPresent(record, ...names))
export const changeOf = (entry: LedgerEntry): unknown =>
  firstPresent(entry, 'changeVal', 'change_val', 'amount')

const walletsByCategory: Record<number, WalletKey> = {
  1: 'funding',
  2: 'spot',
  3: 'contract',
  4: 'options',
  5: 'earn',
}
const loanTypes = new Set([
  'LOAN_BORROW',
  'LOAN_REPAY',
  'LOAN_REPAY_FULL',
  'LOAN_REPAY_PARTIAL',
  'COLLATERAL_LOCKED',
  'COLLATERAL_RELEASED',
  'LOAN_LIQUIDATION',
])

export function mapRow(entry: LedgerEntry, index: number): HistoryRow {
  const type = readText(firstPresent(entry, 'businessType', 'business_type') ?? 'Transfer')
  return {
    id: readText(entry.id ?? `row-${index}`),
    type,
    walletKey:
      walletKeyForSegment(readText(entry.wallet)) ||
      walletsByCategory[readNumber(entry.catid)] ||
      walletKeyForType(type),
    coin: readText(firstPresent(entry, 'coin', 'coinName', 'coin_name') ?? 'USDT'),
    amount: readNumber(changeOf(entry)),
    rawChange: firstPresent(entry, 'changeVal', 'change_val'),
    memo: textOf(entry, 'enMemo', 'en_memo', 'memo') || (loanTypes.has(type) ? loanMemo(entry) : ''),
    createTime: textOf(entry, 'createTime', 'create_time'),
    orderNo: textOf(entry, 'orderNo', 'order_no'),
    signless: false,
  }
}

function loanMemo(entry: LedgerEntry): string {
  const reference = textOf(entry, 'orderNo', 'order_no', 'orderId', 'order_id')
  return reference && `Loan ${reference.startsWith('#') ? '' : '#'}${reference}`
}

/** Names a wallet in the number of a transfer: "swap" is Futures. */
export type RouteLabel = (segment: string) => string

/** Spot → Futures, out of transfer:spot2swap:1001. Nothing for any other number. */
export function routeOf(orderNo: string, label: RouteLabel): string | undefined {
  const [, from, to] = /^transfer:([a-z0-9]+)2([a-z0-9]+):/i.exec(orderNo) ?? []
  return from && to && `${label(from.toLowerCase())} → ${label(to.toLowerCase())}`
}

const isTransfer = ({ type, orderNo }: HistoryRow) => type.toLowerCase() === 'transfer' && orderNo !== ''

/** A transfer is logged once for each wallet; both lines share its number and become one row. */
export function collapseTransfers(rows: HistoryRow[], label: RouteLabel): HistoryRow[] {
  const transfers = new Map<string, HistoryRow>()
  const shown: HistoryRow[] = []
  for (const row of rows) {
    const size = Math.abs(row.amount)
    const first = isTransfer(row) ? transfers.get(row.orderNo) : undefined
    if (first) {
      first.amount = Math.max(first.amount, size)
    } else if (isTransfer(row)) {
      const memo = routeOf(row.orderNo, label) ?? row.memo
      const transfer: HistoryRow = { ...row, memo, amount: size, signless: true, walletKey: '' }
      transfers.set(row.orderNo, transfer)
      shown.push(transfer)
    } else shown.push(row)
  }
  return shown
}
