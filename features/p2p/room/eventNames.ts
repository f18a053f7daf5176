import { entryOf } from '#/core/answers/readAnswer'
import { fmtAmount } from '#/core/format/numbers'
import type { TFunction, TextIn } from '#/core/texts/i18n'
import { codeInWords } from '#/features/p2p/readRecord'
import type { OrderEvent } from './orderQueries'
import type { P2POrder } from './orderRecord'

const ORDER_EVENT_KEYS: Record<string, TextIn<'p2p.orderDetail.event'>> = {
  CREATED: 'created',
  PAID: 'paid',
  PAYMENT_IN_PROGRESS: 'paymentInProgress',
  RELEASED: 'released',
  COMPLETED: 'completed',
  REFUND_REQUEST: 'refundRequest',
  REFUND_ACCEPTED: 'refundAccepted',
  CANCEL_REQUEST: 'cancelRequest',
  CANCEL_ACCEPTED: 'cancelAccepted',
  CANCEL_REJECTED: 'cancelRejected',
  CANCEL_WITHDRAWN: 'cancelWithdrawn',
  CANCEL: 'cancel',
  DISPUTE_OPENED: 'disputeOpened',
  DISPUTE_RESOLVED: 'disputeResolved',
  ADMIN_FREEZE: 'adminFreeze',
  ADMIN_UNFREEZE: 'adminUnfreeze',
  AMOUNT_MISMATCH_FLAGGED: 'mismatchFlagged',
  AMOUNT_MISMATCH_CLEARED: 'mismatchCleared',
}

/** Events that this app doesn't know still read as words: SELLER_CHANGED is "Seller Changed". */
export function eventName(type: string, t: TFunction): string {
  const known = entryOf(ORDER_EVENT_KEYS, type)
  return known ? t(`p2p.orderDetail.event.${known}`) : codeInWords(type)
}

/** For somebody who has left the order's screen: "Crypto Released: 100 USDT · P2P-20864". */
export const newsOf = ({ amount, coin, number }: P2POrder, event: string, t: TFunction): string =>
  `${eventName(event, t)}: ${fmtAmount(amount)} ${coin} · ${number}`

interface Parties {
  myUid: string
  counterparty: { uid: string; name: string }
}

/** Staff stay unnamed, and so does everybody who is neither buyer nor seller. */
export function eventActor(
  { type, actorUid }: Pick<OrderEvent, 'type' | 'actorUid'>,
  { myUid, counterparty }: Parties,
  t: TFunction,
): string {
  if (type.startsWith('ADMIN_') || type === 'DISPUTE_RESOLVED' || actorUid === '') return ''
  if (actorUid === myUid) return t('content.fees.you')
  return actorUid === counterparty.uid ? counterparty.name || t('p2p.myOrders.trader') : ''
}
