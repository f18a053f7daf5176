import { formatTime, readLocalTime } from '#/core/format/time'

const day = { dateStyle: 'short' } as const

/** The day alone, on this phone's calendar and in its way of writing. */
export function rowDate(time: string): string {
  const date = time === '' ? undefined : readLocalTime(time)
  return date ? formatTime(date.getTime(), day) : '--'
}
