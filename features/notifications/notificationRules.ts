import { entryOf } from '#/core/answers/readAnswer'
import { capitalized } from '#/core/format/text'
import type { TFunction } from '#/core/texts/i18n'
import type { NumTone } from '#/core/ui/text'
import type { NotificationItem } from './notificationRecords'
import { orderExpiryNotice } from './orderExpiry'

const tones: Record<string, NumTone> = {
  trading: 'up',
  security: 'down',
  account: 'gold',
  PRICE_ALERT: 'gold',
  price_alert: 'gold',
}
export const toneOf = (type: string): NumTone => entryOf(tones, type) ?? 'plain'

export const typeLabel = (type: string, t: TFunction): string =>
  type === ''
    ? t('account.notifications.tabs.system')
    : t(`account.notifications.tabs.${type}`, capitalized(type))

// The states of a withdrawal's compliance review.
const reviews: Record<string, string> = {
  'aml.passed': 'passed',
  'aml.cancelled': 'cancelled',
  'aml.screening_unavailable': 'screeningUnavailable',
  'aml.under_review': 'underReview',
}

/**
 * The server writes in English; for the codes that the app knows there are texts in every language. The server's own
 * stands below that of a review, since it alone names the withdrawal and the reason.
 */
export function wordsOf(item: NotificationItem, t: TFunction): { title: string; message: string } {
  const expiry = orderExpiryNotice(item, t)
  if (expiry) return expiry
  const { title, message, reasonCode = '' } = item
  const review = entryOf(reviews, reasonCode)
  const general = review ? t(`account.notifications.aml.${review}`, message) : ''
  return { title, message: message === general ? message : `${general}\n${message}`.trim() }
}
