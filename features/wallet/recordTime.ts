import { readLocalTime, writeLongTime, writeShortTime } from '#/core/format/time'

/** Jan 5, 02:30 PM. A text that is no time is shown as it came. */
export function shortTime(text: string): string {
  const date = readLocalTime(text)
  return date ? writeShortTime(date) : text
}

/** Jan 5, 2026, 02:30 PM */
export function longTime(text: string): string {
  const date = readLocalTime(text)
  return date ? writeLongTime(date) : text
}
