import { formatTime, numericDay, readLocalTime } from '#/core/format/time'
import type { TFunction } from './i18n'

const MINUTE = 60_000

/** How long ago something happened: "5 min ago". From `dateAfter` days on the date says more. */
export function timeAgo(time: string, now: number, t: TFunction, dateAfter = Infinity): string {
  const at = readLocalTime(time)?.getTime()
  if (at === undefined) return ''
  // A phone's clock that is behind must not put anything into the future.
  const mins = Math.max(0, Math.floor((now - at) / MINUTE))
  const hours = Math.floor(mins / 60)
  const days = Math.floor(hours / 24)
  if (mins < 1) return t('account.notifications.justNow')
  if (hours < 1) return t('account.notifications.minAgo', { mins })
  if (days < 1) return t('account.notifications.hoursAgo', { hours })
  return days < dateAfter ? t('account.notifications.daysAgo', { days }) : formatTime(at, numericDay)
}
