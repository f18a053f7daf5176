import { exactNumber } from '#/core/answers/readAnswer'
import { phoneDate, readLocalTime } from '#/core/format/time'
import type { TFunction, TextKey } from '#/core/texts/i18n'
import type { EarnOrder } from './earnRecords'

export const DAY = 86_400_000

/** In milliseconds. A time without a zone is read in the phone's zone. */
export const timeOf = (text: string): number | undefined =>
  readLocalTime(exactNumber(text) ?? text)?.getTime()

/** When the term ends, in milliseconds; undefined when that is not known. */
export function endOf({ completeAt, createDate, lockDays }: EarnOrder): number | undefined {
  const created = timeOf(createDate)
  return timeOf(completeAt) ?? (created !== undefined && lockDays > 0 ? created + lockDays * DAY : undefined)
}

/** Days until the term ends, rounded up; 0 or less once it has. Undefined without a known end. */
export function daysLeft(order: EarnOrder, now: number): number | undefined {
  const end = endOf(order)
  return end === undefined ? undefined : Math.ceil((end - now) / DAY)
}

export function createdText({ createDate }: EarnOrder): string {
  const created = timeOf(createDate)
  return created === undefined ? createDate || '--' : phoneDate(created)
}

export const ACTIVE = 0
export const COMPLETED = 2
export const CANCELLED = 3

/** What a stake has brought. In another coin: what waits to be claimed, or, once it has ended, what was claimed. */
export function earnedOf({ status, rewardCoin, earned, rewardAccrued, rewardClaimed }: EarnOrder): number {
  if (rewardCoin === '') return earned
  return status === ACTIVE ? rewardAccrued : rewardClaimed
}

const statusKeys = new Map<number, TextKey>([
  [ACTIVE, 'earn.page.statusActive'],
  [COMPLETED, 'earn.page.statusCompleted'],
  [CANCELLED, 'earn.page.statusCancelled'],
])
export const statusText = ({ status }: EarnOrder, t: TFunction): string =>
  t(statusKeys.get(status) ?? 'earn.page.statusUnknown', {
    status: Number.isSafeInteger(status) ? status : '--',
  })
