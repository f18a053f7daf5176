import { readText } from '#/core/format/lenient'
import { formatTime, readLocalTime } from '#/core/format/time'

const minute = {
  month: '2-digit',
  day: '2-digit',
  hour: '2-digit',
  minute: '2-digit',
  hourCycle: 'h23',
} as const

/** 03/07, 09:05 on this phone's clock and in its way of writing. A text that is no time is shown as it came. */
export function fmtOrderTime(value: unknown): string {
  if (value === undefined || value === null || value === '' || value === 0) return '--'
  const date = readLocalTime(typeof value === 'number' ? value : readText(value))
  return date ? formatTime(date.getTime(), minute) : readText(value)
}

/** For services that also write milliseconds as text. */
export function fmtTime(value: unknown): string {
  return fmtOrderTime(typeof value === 'string' && /^\d+$/.test(value) ? Number(value) : value)
}
