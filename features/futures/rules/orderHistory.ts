/*
 * Turns a row of the order history into the price and status to show. A closing price is
 * preferred, and the traded price stands in for it only after passing plausibility checks. The
 * status key found for a row leads, through one table of looks, to a translated word and a colour.
 */
import { entryOf, type ServerRecord } from '#/core/answers/readAnswer'
import { reader, toNumber } from '#/core/answers/rowReader'
import type { TextKey } from '#/core/texts/i18n'

/**
 * The price at which a past order traded; 0 when the row has none to believe. Some rows carry the opening fee in that
 * field, and a price far from the open price can't be right.
 */
export function plausibleTradedPrice(row: ServerRecord | null | undefined): number {
  const { number } = reader(row)
  const traded = number(['tradedPrice', 'traded_price'])
  const fee = number(['openFee', 'open_fee'])
  const open = number(['openPrice', 'open_price'])
  if (traded <= 0) return 0
  // The tolerance absorbs float noise: it is 1e-12 for fees up to 1 and grows with larger ones.
  if (fee > 0 && Math.abs(traded - fee) <= 1e-12 * Math.max(1, fee)) return 0
  // Without an open price there is nothing to compare with, so the traded price stands.
  return open > 0 && (traded < 0.2 * open || traded > 5 * open) ? 0 : traded
}

/**
 * Can still return 0, when neither price is usable.
 */
export function futuresClosePrice(row: ServerRecord | null | undefined): number {
  const close = reader(row).number(['closePrice', 'close_price'])
  return close > 0 ? close : plausibleTradedPrice(row)
}

export type FuturesHistoryStatus = 'open' | 'liquidated' | 'filled' | 'cancelled' | 'failed' | 'unknown'

const statuses: Record<number, FuturesHistoryStatus> = {
  0: 'open',
  1: 'cancelled',
  2: 'failed',
  3: 'filled',
  4: 'filled',
}

export function futuresHistoryStatusKey(
  row: ServerRecord | null | undefined,
  isOpen = false,
): FuturesHistoryStatus {
  const { value } = reader(row)
  // The caller's word comes first, so an order passed as open stays open whatever its row says.
  if (isOpen) return 'open'
  if (toNumber(value('isLiquidated', 'is_liquidated')) === 1) return 'liquidated'
  const status = value('status')
  // Missing and empty are caught before the conversion, so neither can pass for code 0, which
  // means open.
  return status === undefined || status === '' ? 'unknown' : (statuses[toNumber(status)] ?? 'unknown')
}

type StatusColors = Record<'red' | 'green' | 'gold' | 'textMuted', string>
/** The orders page shows the same words and colours. */
export const statusLooks: Record<
  Exclude<FuturesHistoryStatus, 'unknown'>,
  { key: TextKey; english: string; color: keyof StatusColors }
> = {
  liquidated: { key: 'markets.margin.liquidated', english: 'Liquidated', color: 'red' },
  filled: { key: 'markets.margin.filled', english: 'Filled', color: 'green' },
  cancelled: { key: 'common.cancelled', english: 'Cancelled', color: 'textMuted' },
  failed: { key: 'common.failed', english: 'Failed', color: 'red' },
  open: { key: 'wallet.orders.col.open', english: 'Open', color: 'gold' },
}

/**
 * Takes any string: a status without a look, such as "unknown", gives a muted "--".
 */
export function futuresHistoryStatusInfo(
  status: string,
  translate: (key: string, english: string) => string,
  colors: StatusColors,
): { text: string; color: string } {
  const look = entryOf(statusLooks, status)
  return look
    ? { text: translate(look.key, look.english), color: colors[look.color] }
    : { text: '--', color: colors.textMuted }
}
