/*
 * Words the notice of an expired stop order from its reason code. The code leads to a reason and
 * the reason to a text key with its English fallback; the symbol enters the title if it looks like
 * a pair.
 */
import { entryOf, readText } from '#/core/answers/readAnswer'

/** The reasons that notifications about expired stop orders give. */
export const ORDER_EXPIRY_REASON: Record<string, 'STOP_NOT_FILLABLE' | 'INSUFFICIENT_BALANCE'> = {
  'order.expired.stop_not_fillable': 'STOP_NOT_FILLABLE',
  'order.expired.insufficient_balance': 'INSUFFICIENT_BALANCE',
}
const expiryLines = {
  STOP_NOT_FILLABLE: ['common.orderExpiredNotFillable', 'Could not be filled at trigger. Funds returned.'],
  INSUFFICIENT_BALANCE: ['common.orderExpiredInsufficient', 'Insufficient balance at trigger.'],
} as const
/**
 * Tested after trimming and upper-casing: " btc/usdt " fits as BTC/USDT, and so does a lone BTC.
 * An empty or odd symbol gives the title without a pair.
 */
const PAIR = /^[A-Z0-9]{2,15}(?:\/[A-Z0-9]{2,10})?$/

/** Title and message of a notification about an expired stop order; nothing for any other notification. */
export function orderExpiryNotice(
  notification: { reasonCode?: unknown; symbol?: unknown },
  translate: (key: string, english: string) => string,
): { title: string; message: string } | undefined {
  const reason = readText(notification.reasonCode)
  const code = entryOf(ORDER_EXPIRY_REASON, reason)
  // Undefined tells `wordsOf` to go on with its other wordings.
  if (!code) return undefined
  const [line, words] = expiryLines[code]
  const pair = readText(notification.symbol).trim().toUpperCase()
  return {
    title: PAIR.test(pair)
      ? translate('common.stopOrderExpiredPair', '{pair} stop order expired').replaceAll('{pair}', pair)
      : translate('common.stopOrderExpired', 'Stop order expired'),
    message: translate(line, words),
  }
}
