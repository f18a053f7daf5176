import { exactNumber } from '#/core/answers/readAnswer'
import type { UserInfo } from '#/core/session/session'

/** How the exchange numbers the states of an application for a level. */
export const OPEN = 0
export const IN_REVIEW = 1
export const VERIFIED = 2
export const REJECTED = 3

export interface KycState {
  /** 0 to 3. */
  level: number
  /** An application for a higher level is in review. */
  pending: boolean
  verified: boolean
  full: boolean
  /** The level to show while in review. */
  pendingLevel: number
}

/** How far the identity of this person is verified. */
export function kycState(user: UserInfo | null | undefined): KycState {
  const level = exactNumber(user?.achievedLevel) ?? exactNumber(user?.kycLevel) ?? 0
  const inReview = [user?.auditStatus, user?.l3AuditStatus].some(
    (status) => exactNumber(status) === IN_REVIEW,
  )
  const pending = inReview && level < 3
  return {
    level,
    pending,
    verified: !pending && level >= 2,
    full: level >= 3,
    pendingLevel: exactNumber(user?.pendingKycLevel) || level || 1,
  }
}
