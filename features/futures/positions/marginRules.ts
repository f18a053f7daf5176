import Big from 'big.js'
import { forgetWithSession } from '#/core/api/token'
import { plain } from '#/core/format/amount'

export type MarginMode = 'add' | 'reduce'

export interface MarginChange {
  position: string
  mode: MarginMode
  amount: Big
}

/** What the margin is after the exchange has done it, until the list has been read again. */
export function marginAfter(added: number, { mode, amount }: MarginChange): number {
  const after = mode === 'add' ? amount.plus(added) : new Big(added).minus(amount)
  return after.gt(0) ? after.toNumber() : 0
}

/** By then people have looked whether it was done, and mean another one. */
const KEPT_MS = 10 * 60_000
/** The last try for each position that ended without an answer. */
const unanswered = new Map<string, { what: string; reqId: string; since: number }>()
forgetWithSession(() => unanswered.clear())
const whatIs = ({ mode, amount }: MarginChange) => `${mode} ${plain(amount)}`

/**
 * The exchange moves margin once per number. After a lost answer the same change keeps its number, so that pressing
 * again cannot move it twice.
 */
export function marginRequestId(change: MarginChange, now: number, dice: number): string {
  const open = unanswered.get(change.position)
  const isRetry = open?.what === whatIs(change) && now - open.since < KEPT_MS
  return isRetry ? open.reqId : `adj-${change.position}-${now}-${dice}`
}
export const keepForRetry = (change: MarginChange, reqId: string, now: number): void =>
  void unanswered.set(change.position, { what: whatIs(change), reqId, since: now })
export const forgetRetry = ({ position }: MarginChange): void => void unanswered.delete(position)
