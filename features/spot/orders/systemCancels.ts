/*
 * Turns the cancel reason in an order record into one of the known codes, or undefined. The
 * caller's status key decides first whether the reason is read at all, and then which form of
 * SYSTEM_ENDED comes out.
 */
import { asRecord, firstPresent, readText } from '#/core/answers/readAnswer'

/** Why the exchange itself ended an order: its codes, and their text keys below `common`. */
export const SYSTEM_CANCEL_LINE_KEY = {
  STOP_NOT_FILLABLE: 'orderExpiredNotFillable',
  INSUFFICIENT_BALANCE: 'orderExpiredInsufficient',
  SYSTEM_ENDED: 'orderExpiredUnfilled',
  SYSTEM_ENDED_PARTIAL: 'orderExpiredPartial',
} as const
export type SystemCancelCode = keyof typeof SYSTEM_CANCEL_LINE_KEY

/**
 * `string & {}` accepts any text while editors still suggest the three literals.
 */
export type OrderStatusKey = 'cancelled' | 'partialCancelled' | 'partialThenCancel' | (string & {})

const endings = ['cancelled', 'partialCancelled', 'partialThenCancel']
const isCode = (text: string): text is SystemCancelCode => Object.hasOwn(SYSTEM_CANCEL_LINE_KEY, text)

export function systemCancelReason(record: unknown, statusKey: OrderStatusKey): SystemCancelCode | undefined {
  if (!endings.includes(statusKey)) return undefined
  const reason = readText(firstPresent(asRecord(record), 'cancelReason', 'cancel_reason'))
    .trim()
    .toUpperCase()
  // `partialCancelled` gives SYSTEM_ENDED_PARTIAL here; `cancelled` falls through and keeps
  // SYSTEM_ENDED.
  if (reason === 'SYSTEM_ENDED' && statusKey !== 'cancelled') return 'SYSTEM_ENDED_PARTIAL'
  return isCode(reason) ? reason : undefined
}
