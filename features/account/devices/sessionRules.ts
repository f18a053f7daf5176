import { exactNumber, readText } from '#/core/answers/readAnswer'

/** A log-in of the account, as the exchange sends it: any field may be missing. */
export interface DeviceSession {
  jti?: string
  /** True for the session of this phone. */
  current?: boolean
  device?: string
  os?: string
  browser?: string
  ip?: string
  country?: string
  lastSeen?: number
  /** Decided by the exchange. */
  inactive?: boolean
}

/** A session that was seen within this time counts as active now, unless the exchange calls it inactive. */
export const ACTIVE_NOW_MS = 5 * 60_000

const seenAt = ({ lastSeen }: DeviceSession): number => exactNumber(lastSeen) ?? 0

export function sessionActivity(session: DeviceSession, now: number): 'now' | 'inactive' | 'recent' {
  if (session.current === true) return 'now'
  if (session.inactive === true) return 'inactive'
  const seen = seenAt(session)
  return seen > 0 && now - seen < ACTIVE_NOW_MS ? 'now' : 'recent'
}

/** This phone first, then those that were seen last. */
export function splitSessions(
  sessions: readonly DeviceSession[],
  now: number,
): { active: DeviceSession[]; inactive: DeviceSession[] } {
  const isHere = ({ current }: DeviceSession) => Number(current === true)
  const sorted = [...sessions].sort(
    (one, other) => isHere(other) - isHere(one) || seenAt(other) - seenAt(one),
  )
  const isInactive = (session: DeviceSession) => sessionActivity(session, now) === 'inactive'
  return {
    active: sorted.filter((session) => !isInactive(session)),
    inactive: sorted.filter(isInactive),
  }
}

const joined = (parts: unknown[], between: string) => parts.map(readText).filter(Boolean).join(between)
export const sessionName = ({ device, os, browser }: DeviceSession) => joined([device, os, browser], ' · ')
export const sessionPlace = ({ ip, country }: DeviceSession) => joined([ip, country], '  ·  ')
