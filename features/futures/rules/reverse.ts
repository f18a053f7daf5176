import { asRecord, readText } from '#/core/answers/readAnswer'
import { isSuccess } from '#/core/api/client'
import { isNetted, type FuturesPosition } from './positions'

export const REVERSE_PATH = '/tx/futures/reverse'

/** The form fields that name the position to reverse. */
export const reverseParams = (position: FuturesPosition): Record<string, string> =>
  isNetted(position)
    ? { contractId: String(position.contractId), direction: String(position.direction) }
    : { orderId: position.id }

/** Closing can succeed and the opposite order still be refused: then there is no position any more. */
export type ReverseOutcome =
  | { kind: 'reversed'; newOrderId: string | undefined }
  | { kind: 'closedOnly'; message: string }
  | { kind: 'refused'; message: string }

export function reverseOutcome(envelope: unknown): ReverseOutcome {
  const answer = asRecord(envelope)
  const { message: said, data } = answer
  const message = typeof said === 'string' ? said : ''
  if (!isSuccess(answer)) return { kind: 'refused', message }
  const { opened, newOrderId, reason } = asRecord(data)
  if (opened !== false) return { kind: 'reversed', newOrderId: readText(newOrderId) || undefined }
  const isPlainSuccess = /^(success)?$/i.test(message)
  return {
    kind: 'closedOnly',
    message: isPlainSuccess ? (typeof reason === 'string' ? reason : '') : message,
  }
}
