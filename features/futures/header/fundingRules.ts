import { twoDigits } from '#/core/format/time'

const HOUR = 3_600_000
const DAY = 24 * HOUR

/** Time until the next funding payment: "07:03:09". Payments are counted from midnight UTC. */
export function untilFunding(now: number, intervalHours: number): string {
  const dayStart = Math.floor(now / DAY) * DAY
  const step = intervalHours * HOUR
  const next = dayStart + (Math.floor((now - dayStart) / step) + 1) * step
  const seconds = Math.max(0, Math.floor((next - now) / 1000))
  return [seconds / 3600, (seconds / 60) % 60, seconds % 60]
    .map((part) => twoDigits(Math.floor(part)))
    .join(':')
}
