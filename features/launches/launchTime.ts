import { formatTime, parseUtcMs } from '#/core/format/time'

const day = { timeZone: 'UTC', year: 'numeric', month: 'short', day: 'numeric' } as const
const minute = { ...day, hour: '2-digit', minute: '2-digit', hourCycle: 'h23' } as const

function inUtc(value: unknown, style: Intl.DateTimeFormatOptions): string {
  const ms = parseUtcMs(value)
  return Number.isNaN(ms) ? '--' : `${formatTime(ms, style)} UTC`
}

/** A time of a launch in UTC, the way this phone writes dates. */
export const fmtLaunchpadDateTime = (value: unknown): string => inUtc(value, minute)
export const fmtLaunchpadDate = (value: unknown): string => inUtc(value, day)
