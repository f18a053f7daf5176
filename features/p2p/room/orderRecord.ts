import { asRecord, exactNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import type { Figure } from '#/core/format/numbers'
import { inLatin } from '#/core/format/text'
import { readLocalTime } from '#/core/format/time'
import { firstText, isSet, readOneLine } from '#/features/p2p/readRecord'
import { applyPayTo, payToNotice, type PayToNotice } from './payTo'

/** One order between two people, as the user sees it. */
export interface P2POrder {
  id: string
  number: string
  /** 0 to be paid, 1 paid, 7 cancelled, 8 completed. */
  status: number | undefined
  statusLabel: string
  isBuyer: boolean
  counterparty: {
    name: string
    /** Leads to the profile; empty when nobody knows. */
    reference: string
    /** The `actorUid` of the counterparty's events. */
    uid: string
  }
  coin: string
  fiat: string
  fiatAmount: Figure
  amount: Figure
  price: Figure
  /** When the time to pay is up, in milliseconds. */
  payUntil: number | undefined
  isFrozen: boolean
  frozenReason: string
  hasOpenAppeal: boolean
  cancelReason: string
  /** One party has asked to cancel, or for a refund, and the other has not answered yet. */
  request: { isOwn: boolean; canAnswer: boolean; reason: string } | undefined
  canMarkPaying: boolean
  /** Path of the buyer's picture of the payment. */
  proof: string
  isRated: boolean
  appeal: { status: string; type: string; content: string; adminNote: string } | undefined
  createdAt: string
  payTo: {
    notice: PayToNotice
    /** When the account was recorded for this order, if the exchange says so. */
    fixedAt: string | number | undefined
    method: string
    bank: string
    holder: string
    account: string
  }
}

/** Whether an id names a user: 0 stands for nobody. Public ids aren't numbers, so it is compared as text. */
const isSomebody = (id: unknown) => !['', '0'].includes(readText(id))
export const readFigure = (value: unknown): Figure =>
  typeof value === 'number' || typeof value === 'string' ? value : undefined
const readMoment = (value: unknown): string | number | undefined =>
  typeof value === 'number' || (typeof value === 'string' && value !== '') ? value : undefined

/** `now` is when the answer came: the seconds left count from then. */
export function readOrder(answer: ServerRecord, userId: string, now: number): P2POrder {
  const record = applyPayTo(answer)
  const status = exactNumber(record.status)
  const isBuyer =
    (record.isBuyer ?? null) === null
      ? isSomebody(userId) && userId === readText(record.buyerId)
      : isSet(record.isBuyer)
  const party = asRecord(record.counterpartyStats)
  const uid = readText(isBuyer ? record.sellerId : record.buyerId)
  const appeal = record.appeal ? asRecord(record.appeal) : undefined
  return {
    id: readText(record.id),
    number: firstText(record.orderId, record.id),
    status,
    statusLabel: readText(record.statusLabel),
    isBuyer,
    counterparty: {
      name: readOneLine(party.name, isBuyer ? record.sellerName : record.buyerName),
      reference: [party.publicId, party.uid, uid].map(readText).find(isSomebody) ?? '',
      uid,
    },
    coin: readText(record.coinUnit),
    fiat: readText(record.fiatCurrency),
    fiatAmount: readFigure(record.fiatAmount),
    amount: readFigure(record.amount),
    price: readFigure(record.price),
    payUntil: payUntil(record, now),
    isFrozen: isSet(record.frozen),
    frozenReason: readText(record.frozenReason),
    hasOpenAppeal: isSet(record.hasOpenAppeal),
    cancelReason: readOneLine(record.cancelReason),
    request:
      isSomebody(record.cancelRequestUid) && (status === 0 || status === 1)
        ? {
            isOwn: isSet(record.isCancelRequester),
            canAnswer: isSet(record.canRespondToCancelRequest),
            reason: readOneLine(record.cancelRequestReason),
          }
        : undefined,
    canMarkPaying: isSet(record.canMarkPaying),
    proof: readText(record.paymentProof),
    isRated: isSet(record.rated),
    appeal: appeal && {
      status: readText(appeal.status),
      type: readText(appeal.appealType),
      content: readText(appeal.content),
      adminNote: readText(appeal.adminNote),
    },
    createdAt: readText(record.createTime),
    payTo: {
      notice: payToNotice(answer),
      fixedAt: readMoment(record.payToCapturedAt),
      method: readOneLine(record.paymentMethod),
      bank: readOneLine(record.paymentBankName),
      holder: readOneLine(record.paymentAccountName),
      account: inLatin(readOneLine(record.paymentAccountNumber)),
    },
  }
}

function payUntil({ remainingSeconds, expireTime }: ServerRecord, now: number): number | undefined {
  if (typeof remainingSeconds === 'number') return now + remainingSeconds * 1000
  const end = readMoment(expireTime)
  return end === undefined ? undefined : readLocalTime(end)?.getTime()
}
