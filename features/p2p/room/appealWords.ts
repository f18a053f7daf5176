/*
 * Turns the appeal codes of the exchange into translated words and pill colours.
 */
import { entryOf } from '#/core/answers/readAnswer'
import type { TFunction, TextIn } from '#/core/texts/i18n'
import type { NumTone } from '#/core/ui/text'

/** For appeals in the order room. The form and the list of all appeals have other words: `reasonText`. */
const APPEAL_TYPE_LABELS: Record<string, TextIn<'p2p.appealSection.type'>> = {
  buyer_not_paid: 'buyerNotPaid',
  seller_not_released: 'sellerNotReleased',
  wrong_amount: 'wrongAmount',
  fraud: 'fraud',
  other: 'other',
}
/**
 * A known code such as wrong_amount gets its translation. An unknown one stays readable:
 * late_payment would become "late payment", untranslated.
 */
export function appealTypeText(code: string, t: TFunction): string {
  const name = entryOf(APPEAL_TYPE_LABELS, code)
  return name ? t(`p2p.appealSection.type.${name}`) : code.replaceAll('_', ' ')
}

/**
 * Keys are matched exactly, in capitals. The type accepts any string as a key, so a lookup must
 * allow for a status that isn't listed.
 */
export const APPEAL_STATUS_PILLS: Record<
  string,
  { name: TextIn<'p2p.appealSection.status'>; tone: NumTone }
> = {
  PENDING: { name: 'pending', tone: 'gold' },
  REVIEWING: { name: 'reviewing', tone: 'gold' },
  RESOLVED: { name: 'resolved', tone: 'up' },
  REJECTED: { name: 'rejected', tone: 'down' },
  CLOSED: { name: 'closed', tone: 'plain' },
}
