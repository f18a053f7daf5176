import { readNumber } from '#/core/answers/readAnswer'
import { inOwnDirection } from './text'

const DATE_TIME =
  /^(\d{4})-(\d\d)-(\d\d)(?:[T ](\d\d):(\d\d)(?::(\d\d)(?:\.(\d+))?)?)? ?(?:Z|([+-])(\d\d):?(\d\d))?$/i

/**
 * A time the server wrote as text, as epoch milliseconds. Without a zone it means UTC. Read by hand, because
 * engines disagree about everything but the strictest form.
 */
export function parseUtcMs(value: unknown): number {
  const match = DATE_TIME.exec(typeof value === 'string' ? value.trim() : '')
  if (!match) return NaN
  const [, year, month, day, hour, minute, second, fraction = '', sign, zoneHours, zoneMinutes] = match
  const parts = [year, month, day, hour, minute, second].map((part) => Number(part ?? 0))
  const [y = 0, mo = 0, d = 0, h = 0, mi = 0, s = 0] = parts
  const ms = Date.UTC(y, mo - 1, d, h, mi, s, Number(fraction.slice(0, 3).padEnd(3, '0')))
  // The 31st of April would silently become the 1st of May.
  if (new Date(ms).getUTCDate() !== d || mo < 1 || mo > 12 || h > 23 || mi > 59 || s > 59) return NaN
  const offset = (Number(zoneHours ?? 0) * 60 + Number(zoneMinutes ?? 0)) * 60_000
  return sign === '-' ? ms + offset : ms - offset
}

/** For times that come as milliseconds since 1970 or as text, without a zone in UTC; 0 for what can't be read. */
export const readUtcMs = (value: unknown): number =>
  typeof value === 'number' ? readNumber(value) : parseUtcMs(value) || 0

/** Whether a text names the zone of its time. */
export const hasZone = (time: string): boolean => /(?:z|[+-]\d\d:?\d\d)$/i.test(time)

/** Milliseconds since 1970, as some services write their times. */
const MILLISECONDS = /^\d{12,}$/

/** Reads a time. One that names no zone is taken to be on this phone's clock. */
export function readLocalTime(time: string | number): Date | undefined {
  const date = new Date(typeof time === 'number' ? time : localMs(time.trim()))
  return Number.isNaN(date.getTime()) ? undefined : date
}

/**
 * Other forms than the exchange's usual ones are left to the engine. A usual one that `parseUtcMs` refuses is not: the
 * phone's engine makes a day in February of "2026-13-45".
 */
export const parseOtherMs = (text: string): number => (DATE_TIME.test(text) ? NaN : Date.parse(text))

function localMs(text: string): number {
  if (MILLISECONDS.test(text)) return Number(text)
  const ms = parseUtcMs(text)
  if (Number.isNaN(ms)) return parseOtherMs(text)
  if (hasZone(text)) return ms
  const utc = new Date(ms)
  return new Date(
    utc.getUTCFullYear(),
    utc.getUTCMonth(),
    utc.getUTCDate(),
    utc.getUTCHours(),
    utc.getUTCMinutes(),
    utc.getUTCSeconds(),
    utc.getUTCMilliseconds(),
  ).getTime()
}

/** 9 is 09, as clocks and calendars write it. */
export const twoDigits = (value: number): string => String(value).padStart(2, '0')

// Making a formatter takes milliseconds on a phone, so each is made once, when first needed. It keeps the time zone that
// the phone had then: after a flight all are made anew.
const formatters = new Map<string, Intl.DateTimeFormat>()
let zoneOffset = 0
let asked = 0

/**
 * Notices that the phone is in another time zone. Hermes remembers the zone of each day that it was asked about, and looks
 * at the phone's again only for a day that it hasn't met yet: then it forgets all others.
 */
export function followTimeZone(): void {
  asked = (asked + 1) % 100
  new Date(Date.now() + asked * 30 * 86_400_000).getTimezoneOffset()
  const offset = new Date().getTimezoneOffset()
  if (offset !== zoneOffset) formatters.clear()
  zoneOffset = offset
}

/** The last moment that JavaScript knows. For later ones a formatter throws, which would take the whole screen down. */
const LAST_MS = 8.64e15

/** A time on this phone's clock, as the phone writes it, or in another `language`. */
export function formatTime(ms: number, style: Intl.DateTimeFormatOptions, language?: string): string {
  if (!(Math.abs(ms) <= LAST_MS)) return '--'
  followTimeZone()
  const key = JSON.stringify([language, style])
  let formatter = formatters.get(key)
  if (!formatter) {
    // Thai and Iranian phones would write 2569 and 1405 for 2026.
    formatter = new Intl.DateTimeFormat(language, { ...style, calendar: 'gregory', numberingSystem: 'latn' })
    formatters.set(key, formatter)
  }
  // Arabic phones put right-to-left marks into every date. The digits get out of order by them: "142026/7/".
  return inOwnDirection(formatter.format(ms).replaceAll('\u200F', ''))
}

/** 03/07, 09:05 */
export const numericMoment = {
  month: '2-digit',
  day: '2-digit',
  hour: '2-digit',
  minute: '2-digit',
  hourCycle: 'h23',
} as const

/** What `readLocalTime` reads, as `formatTime` writes it; a text that is no time stands as it came. */
export function writeMoment(time: string | number, style: Intl.DateTimeFormatOptions): string {
  const date = readLocalTime(time)
  if (date) return formatTime(date.getTime(), style)
  return typeof time === 'string' ? time : '--'
}

export const phoneDay = { year: 'numeric', month: 'short', day: 'numeric' } as const
const phoneMoment = { ...phoneDay, hour: '2-digit', minute: '2-digit' } as const

/** Date and time the way this phone writes them. */
export const phoneTime = (time: string | number): string => writeMoment(time, phoneMoment)
export const phoneDate = (time: string | number): string => writeMoment(time, phoneDay)

export const shortDay = { dateStyle: 'short' } as const
export const shortMoment = { dateStyle: 'short', timeStyle: 'short' } as const
export const mediumMoment = { dateStyle: 'medium', timeStyle: 'short' } as const
export const numericDay = { year: 'numeric', month: 'numeric', day: 'numeric' } as const

/** The day alone of a time, on this phone's calendar and in its way of writing; "--" for what is no time. */
export function writeDay(time: string): string {
  // Engines find a date in many words that are none.
  const date = /^\s*\d{4}-/.test(time) || MILLISECONDS.test(time) ? readLocalTime(time) : undefined
  return date ? formatTime(date.getTime(), shortDay) : '--'
}

const months = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec']
const monthAndDay = (date: Date) => `${months[date.getMonth()]} ${date.getDate()}`
const clock = (date: Date) =>
  `${twoDigits(date.getHours() % 12 || 12)}:${twoDigits(date.getMinutes())} ${date.getHours() < 12 ? 'AM' : 'PM'}`

const isKnown = (date: Date) => !Number.isNaN(date.getTime())

/** Jan 5, 02:30 PM in every language, on this phone's clock. */
export const writeShortTime = (date: Date): string =>
  isKnown(date) ? `${monthAndDay(date)}, ${clock(date)}` : '--'
/** Jan 5, 2026, 02:30 PM */
export const writeLongTime = (date: Date): string =>
  isKnown(date) ? `${monthAndDay(date)}, ${date.getFullYear()}, ${clock(date)}` : '--'

/** A day of this phone's calendar: 2026-01-05. */
export const dayText = (date: Date): string =>
  [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())].join('-')

/** 2026-01-05 09:05, on the exchange's own clock. */
export const writeMinute = (time: string): string => time.replace('T', ' ').slice(0, 16)

/** The beginning of a day such as 2026-01-05 on this phone's clock; undefined for any other text. */
export function dayOf(text: string): Date | undefined {
  if (!isDay(text)) return undefined
  const [year = 0, month = 1, day = 1] = text.split('-').map(Number)
  return new Date(year, month - 1, day)
}

/** Whether a text is a real day, written YYYY-MM-DD. */
export const isDay = (text: string): boolean =>
  /^\d{4}-\d\d-\d\d$/.test(text) && !Number.isNaN(parseUtcMs(text))
