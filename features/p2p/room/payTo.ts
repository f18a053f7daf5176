import { asRecord, isRecord, readText, type ServerRecord } from '#/core/answers/readAnswer'

/** How sure the buyer can be that the account is the one agreed upon. */
export type PayToNotice = 'none' | 'changed' | 'snapshot' | 'mayHaveChanged' | 'liveUnchanged'

const hasPayTo = ({ payTo }: ServerRecord) => isRecord(payTo) && !Array.isArray(payTo)

/** The account counts as unchanged only when the exchange says so explicitly. */
export function payToNotice(order: ServerRecord): PayToNotice {
  if (!hasPayTo(order)) return 'none'
  const { source } = asRecord(order.payTo)
  if (order.detailsChangedSinceOrder === true) return 'changed'
  if (source === 'snapshot') return 'snapshot'
  return source === 'live' && order.detailsChangedSinceOrder === false ? 'liveUnchanged' : 'mayHaveChanged'
}

/** Copies `payTo`, the account that the buyer pays to, into the fields that orders without it have. */
export function applyPayTo(order: ServerRecord): ServerRecord {
  const notice = payToNotice(order)
  if (notice === 'none') return { ...order, payToNotice: notice, payToCapturedAt: null }
  const payTo = asRecord(order.payTo)
  return {
    ...order,
    paymentMethod: readText(payTo.methodType),
    paymentAccountName: readText(payTo.accountName),
    paymentAccountNumber: readText(payTo.accountNumber),
    paymentBankName: readText(payTo.bankName),
    payToNotice: notice,
    payToCapturedAt: payTo.source === 'snapshot' ? (payTo.capturedAt ?? null) : null,
  }
}
