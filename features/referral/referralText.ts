import { formatTime, readLocalTime } from '#/core/format/time'

const day = { year: 'numeric', month: 'short', day: 'numeric' } as const

/** A date in the phone's own format. What is no date is shown as it came. */
export function writeDate(text: string): string {
  const date = readLocalTime(text)
  return date ? formatTime(date.getTime(), day) : text || '—'
}

/** A share of a fee: 0.2 is 20%. */
export const writeShare = (share: number): string => `${Math.round(share * 100)}%`
