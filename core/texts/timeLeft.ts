import { twoDigits } from '#/core/format/time'
import type { TFunction } from './i18n'

/** What is left until something happens: 1d 02h 03m, then 2h 03m 04s, then 3m 04s. Plain, it is 1d 2h 3m. */
export function timeLeft(milliseconds: number, t: TFunction, plain = false): string {
  const total = Math.max(0, Math.floor(milliseconds / 1000))
  const write = plain ? String : twoDigits
  const [days, hours, minutes] = [
    Math.floor(total / 86_400),
    Math.floor(total / 3600) % 24,
    Math.floor(total / 60) % 60,
  ]
  const seconds = write(total % 60)
  if (days > 0) return t('common.duration.daysLeft', { days, hours: write(hours), minutes: write(minutes) })
  if (hours > 0) return t('common.duration.hoursLeft', { hours, minutes: write(minutes), seconds })
  return t('common.duration.minutesLeft', { minutes, seconds })
}
