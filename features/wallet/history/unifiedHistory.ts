/*
 * Turns one page of the exchange's combined history into rows for the screen. `readUnifiedPage`
 * brings an untyped answer into shape, and `buildUnifiedRows` maps its four lists to rows and
 * sorts them. What ties the parts together is `key`: a row finds its place and its time by having
 * the same key as an item. Ledger lines get theirs from `groupLedgerByItems`, while the other
 * records build it from a letter and their id, as in `d|5`, so both sides must keep to the same
 * spelling.
 */
import Big from 'big.js'
import {
  asRecord,
  exactNumber,
  firstPresent,
  readNumber,
  readText,
  type ServerRecord,
} from '#/core/answers/readAnswer'
import { readDecimal } from '#/core/format/amount'
import { depositStatus, withdrawStatus, type UnifiedStatus } from '#/features/wallet/recordStatus'
import { changeOf, routeOf, textOf, type HistoryRow, type LedgerEntry, type RouteLabel } from './historyRows'

/** One place in the exchange's order of the history; `key` tells which row belongs there. */
export interface UnifiedItem extends ServerRecord {
  key: string
}
export type UnifiedDeposit = ServerRecord
export type UnifiedWithdrawal = ServerRecord
export type P2pLedgerOrder = ServerRecord

/** The wallet log together with deposits, withdrawals and P2P orders, and the order in which they belong. */
export interface UnifiedPage {
  items: UnifiedItem[]
  /** The number of items in the whole history. */
  total: number
  ledger: LedgerEntry[]
  deposits: UnifiedDeposit[]
  withdrawals: UnifiedWithdrawal[]
  p2p: P2pLedgerOrder[]
}

/** Undefined when the answer is no unified page. */
export function readUnifiedPage(data: unknown): UnifiedPage | undefined {
  const page = asRecord(data)
  if (!Array.isArray(page.items)) return undefined
  // Anything but an array counts as an empty list, so a page that lacks, say, `p2p` still shows
  // its other records.
  const list = (value: unknown) => (Array.isArray(value) ? value.map(asRecord) : [])
  // An item without a key could place no row, so it is dropped before places are counted.
  const isItem = (item: ServerRecord): item is UnifiedItem => typeof item.key === 'string' && item.key !== ''
  return {
    items: list(page.items).filter(isItem),
    total: Math.max(0, exactNumber(page.total) ?? 0),
    ledger: list(page.ledger),
    deposits: list(page.deposits),
    withdrawals: list(page.withdrawals),
    p2p: list(page.p2p),
  }
}

interface LedgerPair {
  key: string
  bt: string
  orderNo: string
  parts: LedgerEntry[]
}
interface LedgerSingle {
  key: string
  row: LedgerEntry
}

/** An item stands for the one line that it names, or for all lines of one operation; each line is taken once. */
export function groupLedgerByItems(
  items: UnifiedItem[],
  ledger: LedgerEntry[],
): { pairs: LedgerPair[]; singles: LedgerSingle[] } {
  // Holds the ledger lines that no item has taken yet, by identity. Each match removes its lines,
  // so a line can't be shown twice even when two items name it.
  const free = new Set(ledger)
  const pairs: LedgerPair[] = []
  const singles: LedgerSingle[] = []
  for (const { key, source, id, businessType, orderNo } of items) {
    if (source !== 'LEDGER') continue
    if (id !== undefined && id !== null) {
      // An item with an id is matched by that alone: if no free line has it, the item is skipped
      // and its order number isn't tried.
      const row = [...free].find((entry) => textOf(entry, 'id') === readText(id))
      if (row && free.delete(row)) singles.push({ key, row })
      continue
    }
    const [bt, number] = [readText(businessType), readText(orderNo)]
    // Without both values, lines that merely lack the same fields would be grouped as one
    // operation.
    if (!bt || !number) continue
    const parts = [...free].filter(
      (entry) =>
        textOf(entry, 'business_type', 'businessType') === bt &&
        textOf(entry, 'order_no', 'orderNo') === number,
    )
    parts.forEach((entry) => free.delete(entry))
    // Keeps `parts` from ever being empty, which `buildUnifiedRows` and `eventRow` rely on when
    // they read the first element.
    if (parts.length > 0) pairs.push({ key, bt, orderNo: number, parts })
  }
  // Lines that no item claimed are still shown, each by itself under a key made from its id.
  for (const row of free) singles.push({ key: `l|${textOf(row, 'id')}`, row })
  return { pairs, singles }
}

interface Options {
  mapLedger: (entry: LedgerEntry, index: number) => HistoryRow
  routeLabel: RouteLabel
}

/** The rows of a page, in the exchange's order; what it gave no place comes last. */
export function buildUnifiedRows(page: UnifiedPage, { mapLedger, routeLabel }: Options): HistoryRow[] {
  const { pairs, singles } = groupLedgerByItems(page.items, page.ledger)
  const rows = [
    ...singles.map(({ key, row }, index) => ({ ...mapLedger(row, index), key })),
    ...pairs.map((pair) => {
      // The first line supplies the fields that the group has in common. `key` comes after the
      // spread so that the item's key wins over one set by `mapLedger`.
      const base = { ...mapLedger(pair.parts[0]!, 0), key: pair.key }
      return pair.bt.toLowerCase() === 'transfer' ? transferRow(base, pair, routeLabel) : eventRow(base, pair)
    }),
    ...page.deposits.map(depositRow),
    ...page.withdrawals.map(withdrawalRow),
    ...page.p2p.flatMap(p2pRows),
  ]
  // A Map keeps the last value for a repeated key, so the reversal makes the first place win: keys
  // a, b, a give a place 0, not 2.
  const places = new Map(page.items.map(({ key }, place) => [key, place] as const).reverse())
  // An item's own time replaces that of its row; items with a missing or blank `ts` are left out,
  // and the row then keeps its own.
  const times = new Map(
    page.items.flatMap(({ key, ts }) => (typeof ts === 'string' && ts.trim() ? [[key, ts] as const] : [])),
  )
  // Unplaced rows all get the number just past the last place. The sort is stable, so they stay in
  // the order in which `rows` was put together, and a P2P refund stays behind the sale whose key
  // it shares.
  const placeOf = ({ key }: HistoryRow) => places.get(key!) ?? page.items.length
  return rows
    .map((row) => ({ ...row, createTime: times.get(row.key!) ?? row.createTime }))
    .sort((one, other) => placeOf(one) - placeOf(other))
}

/**
 * Joins the sides of a transfer into one row. Lines of -50 and +50 give 50, the largest size among
 * them; adding them up would give 0. The row has neither sign nor wallet, since it concerns both
 * sides.
 */
function transferRow(base: HistoryRow, { orderNo, parts }: LedgerPair, label: RouteLabel): HistoryRow {
  const amount = Math.max(...parts.map((entry) => Math.abs(readNumber(changeOf(entry)))))
  return {
    ...base,
    id: `transfer-${orderNo}`,
    type: 'Transfer',
    walletKey: '',
    amount,
    rawChange: amount,
    memo: routeOf(orderNo, label) ?? base.memo,
    signless: true,
  }
}

/** One operation that changed several balances, such as a conversion: shown by what came in, if anything did. */
function eventRow(base: HistoryRow, { bt, orderNo, parts }: LedgerPair): HistoryRow {
  // Adds up the changes by coin, in decimals so that small amounts don't pick up binary rounding
  // errors. For -0.1 BTC, +6000 USDT and -6 USDT the sums are -0.1 BTC and 5994 USDT.
  const sums = new Map<string, Big>()
  for (const entry of parts) {
    const coin = textOf(entry, 'coin', 'coinName', 'coin_name') || 'USDT'
    sums.set(coin, (sums.get(coin) ?? new Big(0)).plus(readDecimal(changeOf(entry))))
  }
  const changes = [...sums]
  // The first coin with a gain leads, here 5994 USDT; when nothing came in, it is the first coin
  // of the lines.
  const [coin, sum] = changes.find(([, change]) => change.gt(0)) ?? changes[0]!
  // Names every coin, as in "-0.1 BTC / +5994 USDT". Rounding to 8 places touches only this text,
  // not `amount`, and `toFixed` avoids exponents. It is used only if the base row has no memo.
  const summary = changes.map(
    ([name, change]) => `${change.gt(0) ? '+' : ''}${change.round(8).toFixed()} ${name}`,
  )
  const amount = sum.toNumber()
  return {
    ...base,
    id: `${bt}-${orderNo}`,
    coin,
    amount,
    rawChange: amount,
    memo: base.memo || summary.join(' / '),
  }
}

/**
 * The fields are renamed because a status has a `key` too: spread as it is, it would overwrite the
 * key that places the row.
 */
const statusFields = ({ key, label, tone }: UnifiedStatus) => ({
  statusKey: key,
  statusLabel: label,
  statusTone: tone,
})
const joined = (...parts: string[]) => parts.filter(Boolean).join(' · ')

/**
 * Keeps the first 10 and last 6 characters, so an address of 42 becomes 19 long; up to 18
 * characters stay whole.
 */
export const shortLedgerAddr = (address: string) =>
  address.length > 18 ? `${address.slice(0, 10)}...${address.slice(-6)}` : address

function depositRow(deposit: UnifiedDeposit) {
  const id = textOf(deposit, 'id')
  return {
    id: `d-${id}`,
    key: `d|${id}`,
    type: 'Deposit',
    walletKey: 'spot' as const,
    coin: textOf(deposit, 'coin_name', 'coinName', 'coin') || 'USDT',
    amount: readNumber(deposit.amount),
    rawChange: deposit.amount,
    memo: joined(
      textOf(deposit, 'networkName', 'network_name'),
      shortLedgerAddr(textOf(deposit, 'to_address', 'toAddress')),
    ),
    createTime: textOf(deposit, 'created_at', 'createdAt', 'detected_at', 'detectedAt'),
    orderNo: '',
    signless: false,
    ...statusFields(depositStatus(deposit)),
  }
}

function withdrawalRow(withdrawal: UnifiedWithdrawal) {
  const id = textOf(withdrawal, 'id')
  // Made negative because the money leaves. The total is preferred to the bare `amount`, which is
  // only read when neither spelling of the total is present.
  const amount = -readNumber(firstPresent(withdrawal, 'totalAmount', 'total_amount', 'amount'))
  return {
    id: `w-${id}`,
    key: `w|${id}`,
    type: 'Withdrawal',
    walletKey: 'spot' as const,
    coin: textOf(withdrawal, 'coinName', 'coin_name', 'coin', 'unit') || 'USDT',
    amount,
    rawChange: amount,
    memo: joined(
      textOf(withdrawal, 'networkName', 'network_name'),
      shortLedgerAddr(textOf(withdrawal, 'address')),
    ),
    createTime: textOf(withdrawal, 'createTime', 'create_time'),
    orderNo: '',
    signless: false,
    ...statusFields(withdrawStatus(readNumber(withdrawal.status))),
  }
}

const P2P_COMPLETED = 8

/**
 * Gives no row for an order that isn't completed, two for a sale with a refund, and one otherwise.
 */
function p2pRows(order: P2pLedgerOrder) {
  if (exactNumber(order.status) !== P2P_COMPLETED) return []
  const settledAmount = readNumber(firstPresent(order, 'settledAmount', 'settled_amount'))
  const refund = readNumber(firstPresent(order, 'refundAmount', 'refund_amount'))
  // A refund alone also marks the order as settled; its size is then the settled amount, even if
  // that is 0, and not the amount ordered.
  const settled = settledAmount > 0 || refund > 0
  const size = settled ? settledAmount : readNumber(order.amount)
  const id = textOf(order, 'id')
  const orderNo = textOf(order, 'orderNo')
  const row = (type: string, amount: number) => ({
    id: `p-${id}`,
    key: `p|${id}`,
    type,
    walletKey: 'funding' as const,
    coin: textOf(order, 'currencyName', 'coin') || 'USDT',
    amount,
    rawChange: amount,
    memo: joined(textOf(order, 'merchantName', 'merchant'), orderNo),
    createTime: textOf(order, 'createDate', 'create_date', 'confirmReceiveTime'),
    orderNo,
    signless: false,
  })
  const isBuyer = p2pIsBuyer(order)
  const mark = settled ? ' (Settled)' : ''
  // With the side unknown, a plus or minus would be a guess, so the size is shown without a sign
  // and under a neutral type.
  if (isBuyer === undefined) return [{ ...row('P2P Trade', size), amount: Math.abs(size), signless: true }]
  if (isBuyer) return [row(`P2P Buy${mark}`, size)]
  const sale = row(`P2P Sell${mark}`, -size)
  // For a seller, 60 settled and 40 refunded give a sale of -60 and a refund of +40. Both keep the
  // order's key and so its place, but the refund needs an `id` of its own.
  return refund > 0 ? [sale, { ...row('P2P Refund', refund), id: `${sale.id}-refund` }] : [sale]
}

/** Undefined when the order does not say which side the user took. */
export function p2pIsBuyer({ isBuyer }: P2pLedgerOrder): boolean | undefined {
  // Only a boolean or the numbers 1 and 0 are taken as an answer; a text such as '1' leaves the
  // side unknown.
  if (typeof isBuyer === 'boolean') return isBuyer
  return isBuyer === 1 ? true : isBuyer === 0 ? false : undefined
}
