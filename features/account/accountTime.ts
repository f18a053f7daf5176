import { exactNumber, readText } from '#/core/answers/readAnswer'
import { formatTime, hasZone, parseUtcMs, phoneDay, writeMoment } from '#/core/format/time'
import type { UserInfo } from '#/core/session/session'

const DAY_MS = 86_400_000

/**
 * A time of the user record or the wallet log, as epoch milliseconds; NaN when it can't be read. One without a zone is
 * the exchange's own local time, UTC+08:00.
 */
export function parseServerTimeMs(value: unknown): number {
  if (typeof value === 'number') return value
  const text = readText(value).trim()
  if (/^\d+$/.test(text)) return Number(text)
  return parseUtcMs(hasZone(text) ? text : `${text}+08:00`)
}

/** Whole days since the account was opened, 1 from the first moment on. */
export function accountAgeDays(user: UserInfo | null | undefined): number | undefined {
  const opened = parseServerTimeMs(user?.registrationTime)
  return Number.isFinite(opened) ? Math.max(1, Math.floor((Date.now() - opened) / DAY_MS)) : undefined
}

export const moment = { month: 'short', day: 'numeric', hour: '2-digit', minute: '2-digit' } as const

/** A time of the user record or the wallet log, in the phone's own format and time zone. */
export function fmtServerDate(value: unknown, withTime = false): string | undefined {
  const time = parseServerTimeMs(value)
  return Number.isFinite(time) ? formatTime(time, withTime ? moment : phoneDay) : undefined
}

/**
 * When something happened to the account, in the phone's time zone. Unlike in the user record, a time without a zone
 * is the phone's own. What can't be read is shown as it came.
 */
export function fmtMoment(value: unknown, style: Intl.DateTimeFormatOptions): string {
  const text = readText(value).trim()
  return text === '' ? '--' : writeMoment(exactNumber(value) ?? text, style)
}
