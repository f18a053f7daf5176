import { asRecord, firstPresent, readText } from '#/core/answers/readAnswer'

/** Orders that the exchange ended by itself, and what it says about them. */
export const SYSTEM_CANCEL_LINE_KEY = {
  STOP_NOT_FILLABLE: 'orderExpiredNotFillable',
  INSUFFICIENT_BALANCE: 'orderExpiredInsufficient',
  SYSTEM_ENDED: 'orderExpiredUnfilled',
  SYSTEM_ENDED_PARTIAL: 'orderExpiredPartial',
} as const
export type SystemCancelCode = keyof typeof SYSTEM_CANCEL_LINE_KEY

export type OrderStatusKey = 'cancelled' | 'partialCancelled' | 'partialThenCancel' | (string & {})

const endings = ['cancelled', 'partialCancelled', 'partialThenCancel']
const isCode = (text: string): text is SystemCancelCode => Object.hasOwn(SYSTEM_CANCEL_LINE_KEY, text)

export function systemCancelReason(record: unknown, statusKey: OrderStatusKey): SystemCancelCode | undefined {
  if (!endings.includes(statusKey)) return undefined
  const reason = readText(firstPresent(asRecord(record), 'cancelReason', 'cancel_reason'))
    .trim()
    .toUpperCase()
  if (reason === 'SYSTEM_ENDED' && statusKey !== 'cancelled') return 'SYSTEM_ENDED_PARTIAL'
  return isCode(reason) ? reason : undefined
}

/** The reasons that notifications about expired stop orders give. */
export const ORDER_EXPIRY_REASON: Record<string, 'STOP_NOT_FILLABLE' | 'INSUFFICIENT_BALANCE'> = {
  'order.expired.stop_not_fillable': 'STOP_NOT_FILLABLE',
  'order.expired.insufficient_balance': 'INSUFFICIENT_BALANCE',
}
const expiryLines = {
  STOP_NOT_FILLABLE: 'Could not be filled at trigger. Funds returned.',
  INSUFFICIENT_BALANCE: 'Insufficient balance at trigger.',
}
const PAIR = /^[A-Z0-9]{2,15}(?:\/[A-Z0-9]{2,10})?$/

/** Title and message of a notification about an expired stop order; nothing for any other notification. */
export function orderExpiryNotice(
  notification: { reasonCode?: unknown; symbol?: unknown },
  translate: (key: string, english: string) => string,
): { title: string; message: string } | undefined {
  const reason = readText(notification.reasonCode)
  const code = Object.hasOwn(ORDER_EXPIRY_REASON, reason) ? ORDER_EXPIRY_REASON[reason] : undefined
  if (!code) return undefined
  const pair = readText(notification.symbol).trim().toUpperCase()
  return {
    title: PAIR.test(pair)
      ? translate('common.stopOrderExpiredPair', '{pair} stop order expired').replaceAll('{pair}', pair)
      : translate('common.stopOrderExpired', 'Stop order expired'),
    message: translate(`common.${SYSTEM_CANCEL_LINE_KEY[code]}`, expiryLines[code]),
  }
}
