/*
 * Turns the records of five different markets into one row shape that a single component can draw.
 * `readExtraRows` is the way in: it drops records that belong to another list and hands the rest
 * to the mapper of their market. The mappers read fields under the several names that services use
 * and write "--" for many values that are missing. Status tables translate numeric codes into a
 * text key and a colour.
 */
import { exactNumber, firstPresent, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { fmtAmount, fmtExactPrice, fmtPrice, fmtSignedPnl, pnlTone } from '#/core/format/numbers'
import type { TextIn } from '#/core/texts/i18n'
import type { colors } from '#/core/theme/theme'
import { mapOrder } from '#/features/options/optionRecords'
import type { ExtraMarket, OrderScope } from '#/features/orders/orderMarkets'
import { fmtTime } from '#/features/orders/orderTime'
import { isPurchase } from '#/features/p2p/readRecord'
import { orderAddress, orderReference } from '#/features/p2p/room/orderKey'

/**
 * `label` is a translation key and also the React key of the cell, so it must not occur twice in
 * one row.
 */
interface ExtraCell {
  label: TextIn<'wallet.orders.col'>
  value: string
  tone?: 'up' | 'down' | undefined
}

/** An order, position or conversion of a market outside `CORE_ORDER_MARKETS`. */
export interface ExtraRow {
  /**
   * Must be unique within a list, because repeated keys are dropped when pages are joined. The
   * mappers put a prefix per kind before the id, such as "fx-" or "cv-".
   */
  key: string
  title: string
  side?: { text: 'buy' | 'sell' | 'call' | 'put' | 'up' | 'down'; up: boolean }
  status?: { text: TextIn<'wallet.orders.status'>; color: keyof typeof colors } | undefined
  cells: ExtraCell[]
  time: string
  /** Address of the record's own screen, if it has one. */
  href?: ReturnType<typeof orderAddress>
}

/**
 * The tone comes from the sign that the formatter reports, not from the raw value, so colour and
 * text go together.
 */
const signed = (value: unknown): Pick<ExtraCell, 'value' | 'tone'> => {
  const profit = fmtSignedPnl(readNumber(value), 2)
  return { value: profit.text, tone: pnlTone(profit.sign) }
}
const nothing = { value: '--' }

/**
 * The part that open and closed positions share. "buy" in any case counts as a buy; everything
 * else, a missing side included, becomes a sell.
 */
function forexRow(record: ServerRecord) {
  const isBuy = readText(record.side).toUpperCase() === 'BUY'
  return {
    title: readText(record.symbol).toUpperCase() || '--',
    side: { text: isBuy ? 'buy' : 'sell', up: isBuy } as const,
    lots: { label: 'lots', value: fmtAmount(readNumber(record.volume), 2) } as const,
  }
}

export function mapForexOpenRow(record: ServerRecord): ExtraRow {
  const { title, side, lots } = forexRow(record)
  // Kept apart from zero: a position without this field shows "--", while a profit of 0 is
  // formatted as a number.
  const pnl = firstPresent(record, 'unrealizedPnl')
  return {
    key: `fx-${readText(record.id)}`,
    title,
    side,
    status: { text: 'open', color: 'gold' },
    cells: [
      lots,
      { label: 'openPrice', value: fmtPrice(readNumber(record.openPrice), 5) },
      { label: 'pnl', ...(pnl === undefined ? nothing : signed(pnl)) },
    ],
    time: fmtTime(record.openedAt),
  }
}

/**
 * Like the open row, but with the closing price and the realized profit. The time falls back to
 * the opening when `closedAt` is missing, empty or 0.
 */
export function mapForexClosedRow(record: ServerRecord): ExtraRow {
  const { title, side, lots } = forexRow(record)
  // A price of 0 is shown as "--".
  const close = readNumber(record.closePrice)
  return {
    key: `fxh-${readText(record.id)}`,
    title,
    side,
    status: { text: 'closed', color: 'textMuted' },
    cells: [
      lots,
      { label: 'closeNow', value: close > 0 ? fmtPrice(close, 5) : '--' },
      { label: 'pnl', ...signed(record.realizedPnl) },
    ],
    time: fmtTime(record.closedAt || record.openedAt),
  }
}

const optionStatuses: Record<number, ExtraRow['status']> = {
  0: { text: 'open', color: 'gold' },
  1: { text: 'settled', color: 'green' },
  2: { text: 'lost', color: 'red' },
}

/** Options and stocks come in one list: only the latter have a category. */
export const isStock = (record: ServerRecord): boolean => readNumber(record.category) > 0
/**
 * Together with `isStock` this splits the shared list without overlap: category 0 is an option, 3
 * a stock, and a negative one is in neither list.
 */
const isOption = (record: ServerRecord): boolean => readNumber(record.category) === 0

/**
 * Options and stocks have the same record, and `market` changes only the words for the direction.
 */
export function mapOptionOrderRow(record: ServerRecord, market: 'options' | 'stocks'): ExtraRow {
  const up = exactNumber(record.type) === 1
  // Status 0 is an order still running, so its payout stays "--". A tie is shown as settled
  // whatever the code: status 2 with the result "TIE" reads "settled", not "lost". Without a
  // status, or with a code outside the table, the row has none.
  const status = exactNumber(record.status)
  const seconds = readNumber(record.seconds)
  // Shared with the options' own lists: a loss may come without its minus, and a time without a zone means UTC.
  const { result, pnl, createTime } = mapOrder(record, '', status !== 0)
  // The first word goes with type 1. Type 1 is "up" for stocks and "call" for options; any other
  // type takes the second word.
  const texts = market === 'stocks' ? (['up', 'down'] as const) : (['call', 'put'] as const)
  return {
    key: `op-${readText(record.id)}`,
    title: readText(record.symbol) || readText(record.originalSymbol) || '--',
    side: { text: up ? texts[0] : texts[1], up },
    status: status === undefined ? undefined : optionStatuses[result === 'TIE' ? 1 : status],
    cells: [
      { label: 'dur', value: seconds > 0 ? String(seconds) : '--' },
      { label: 'stake', value: fmtAmount(readNumber(firstPresent(record, 'quantity', 'amount')), 2) },
      { label: 'payout', ...(status === 0 ? nothing : signed(pnl)) },
    ],
    time: fmtTime(createTime),
  }
}

/** One of the two movements of a conversion. `place` identifies a record that has no id. */
export function mapConvertRow(record: ServerRecord, place: string): ExtraRow {
  // The sign gives the direction of the movement: 0.5 gets a plus in front and 0 gets none.
  const change = readNumber(firstPresent(record, 'changeVal', 'change_val'))
  const memo = readText(record.enMemo) || readText(record.en_memo) || readText(record.memo)
  return {
    key: `cv-${readText(record.id ?? place)}`,
    title: readText(firstPresent(record, 'coin', 'coinName', 'coin_name')) || '--',
    cells: [
      { label: 'amount', value: (change > 0 ? '+' : '') + fmtAmount(change, 6), tone: pnlTone(change) },
      { label: 'memo', value: memo || '--' },
    ],
    time: fmtTime(firstPresent(record, 'createTime', 'create_time')),
  }
}

/** A row of the P2P order list, as the exchange sends it. */
export type P2POrderListRow = ServerRecord

/**
 * Codes that aren't listed leave the row without a status text.
 */
const p2pStatuses: Record<number, ExtraRow['status']> = {
  0: { text: 'pending', color: 'gold' },
  1: { text: 'paid', color: 'gold' },
  7: { text: 'cancelled', color: 'red' },
  8: { text: 'completed', color: 'green' },
}
/**
 * NaN stands in for a missing status and matches neither code, so such an order counts as not
 * running and stays in the history.
 */
const isRunning = (row: P2POrderListRow) => [0, 1].includes(exactNumber(row.status) ?? NaN)

export function mapP2POrderRow(row: P2POrderListRow, userId: number): ExtraRow {
  // The side is the user's own, not the advertiser's, which is why the mapper needs `userId`.
  const buys = isPurchase(row, userId)
  // Serves twice: as the key when the record has no id, and as the address of the order's screen.
  // Without a reference the row gets no `href` and can't be pressed.
  const reference = orderReference(row)
  const uid = readText(row.merchantUid)
  // The name comes first, then the uid as "#1024". An empty uid stays empty instead of becoming a
  // lone "#", so the cell falls through to "--".
  const merchant = readText(row.merchantName) || readText(row.merchant) || (uid && `#${uid}`)
  return {
    key: `p2p-${readText(row.id) || reference}`,
    title: readText(row.currencyName) || readText(row.coin) || '--',
    side: { text: buys ? 'buy' : 'sell', up: buys },
    status: p2pStatuses[exactNumber(row.status) ?? NaN],
    cells: [
      { label: 'price', value: fmtExactPrice(readNumber(row.price)) },
      { label: 'amount', value: fmtAmount(readNumber(row.amount), 6) },
      { label: 'merchant', value: merchant || '--' },
    ],
    time: fmtTime(firstPresent(row, 'createDate', 'createTime')),
    ...(reference && { href: orderAddress(reference) }),
  }
}

/** The rows for a page of records. Some services also send records that don't belong to the list. */
export function readExtraRows(
  market: ExtraMarket,
  scope: OrderScope,
  records: ServerRecord[],
  { page, userId }: { page: number; userId: number },
): ExtraRow[] {
  switch (market) {
    case 'forex':
      return records.map(scope === 'open' ? mapForexOpenRow : mapForexClosedRow)
    case 'options':
      return records.filter(isOption).map((record) => mapOptionOrderRow(record, market))
    case 'stocks':
      return records.filter(isStock).map((record) => mapOptionOrderRow(record, market))
    case 'convert':
      // Page and index keep records without an id apart across pages: the fourth record of page 2
      // gets "2-3".
      return records.map((record, index) => mapConvertRow(record, `${page}-${index}`))
    case 'p2p':
      // The request for open orders already asks for running ones and is taken as it comes. The
      // history request names no status, so running orders are removed here.
      return records
        .filter((row) => scope === 'open' || !isRunning(row))
        .map((row) => mapP2POrderRow(row, userId))
  }
}
