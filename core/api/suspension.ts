/*
 * Recognizes the exchange's refusal of a suspended account and turns a user's record into what
 * that account may still do. `apiFetch` tests each envelope it has read and reports a match to the
 * one registered handler.
 */
import { asRecord } from '#/core/answers/readAnswer'

export const SUSPENDED_CODE = 4031

/** What a suspended account may still do, in the order shown. */
export const SUSPENSION_GROUPS = ['REPAY', 'REDEEM', 'SECURITY', 'P2P_FINISH'] as const
export type SuspensionGroup = (typeof SUSPENSION_GROUPS)[number]

export const SUSPENSION_GROUP_DEFAULTS: Record<SuspensionGroup, string> = {
  REPAY: 'repay margin and loans',
  REDEEM:
    'take your own funds back (Earn to Spot, Launchpool claim/unstake, own unclaimed gift card refund, own P2P ad delete)',
  SECURITY: 'security settings (password, 2FA, API keys, sessions)',
  P2P_FINISH: 'finish open P2P trades',
}

export interface SuspensionView {
  suspended: boolean
  allows: SuspensionGroup[]
}

/**
 * Only a literal true suspends. The result keeps the order of the groups and drops unknown names:
 * ['SECURITY', 'X', 'REPAY'] gives ['REPAY', 'SECURITY'].
 */
export function readSuspension(user: unknown): SuspensionView {
  const record = asRecord(user)
  if (record.suspended !== true) return { suspended: false, allows: [] }
  const allowed: unknown[] = Array.isArray(record.suspendedAllows) ? record.suspendedAllows : []
  return { suspended: true, allows: SUSPENSION_GROUPS.filter((group) => allowed.includes(group)) }
}

export const isSuspendedRefusal = (envelope: unknown): boolean =>
  Number(asRecord(envelope).code) === SUSPENDED_CODE

/**
 * A later handler replaces the earlier one; until one is set, a report does nothing.
 */
let handler: (() => void) | undefined

export const setSuspendedRefusalHandler = (next: () => void): void => void (handler = next)
export const reportSuspendedRefusal = (): void => handler?.()
