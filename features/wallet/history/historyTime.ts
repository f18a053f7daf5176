import { hasZone, parseOtherMs, parseUtcMs, writeLongTime } from '#/core/format/time'

const CLOCK = /^\d{4}-\d\d-\d\d[T ]\d\d:\d\d/
const HOUR = 3_600_000

/** Times of the wallet log without a zone are eight hours ahead of Greenwich; shown is this phone's clock. */
export function historyTime(time: string): string {
  if (time === '') return '—'
  const text = time.trim()
  const utc = parseUtcMs(text)
  const at = Number.isNaN(utc) ? parseOtherMs(text) : utc
  if (Number.isNaN(at)) return time
  const isFromTheLog = !hasZone(text) && CLOCK.test(text)
  return writeLongTime(new Date(isFromTheLog ? at - 8 * HOUR : at))
}
