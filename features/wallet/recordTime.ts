import { readLocalTime, writeLongTime, writeMoment, writeShortTime } from '#/core/format/time'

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

const phoneDay = { year: 'numeric', month: 'short', day: 'numeric' } as const
const phoneMoment = { ...phoneDay, hour: '2-digit', minute: '2-digit' } as const

/** Date and time the way this phone writes them. */
export const phoneTime = (time: string | number): string => writeMoment(time, phoneMoment)
export const phoneDate = (time: string | number): string => writeMoment(time, phoneDay)
