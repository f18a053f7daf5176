/*
 * Picks the ended orders that match the filters and writes a list of orders as plain text. Both
 * are pure: the current time and the translator are passed in, so the same input gives the same
 * result.
 */
import { plain } from '#/core/format/amount'
import type { TFunction } from '#/core/texts/i18n'
import {
  ACTIVE,
  CANCELLED,
  COMPLETED,
  DAY,
  earnedOf,
  statusText,
  timeOf,
} from '#/features/earn/earnOrderRules'
import type { EarnOrder, PlanType } from '#/features/earn/earnRecords'

export const EARN_HISTORY_PAGE_SIZE = 20

export interface PastFilters {
  plan: PlanType
  status: 'all' | 'completed' | 'cancelled'
  /** In days; 0 is all time. */
  period: number
}

export function pastOrders(orders: readonly EarnOrder[], filters: PastFilters, now: number): EarnOrder[] {
  const { plan, status: wanted, period } = filters
  // For 30 days this is now minus 2,592,000,000 ms; an order created exactly then still counts.
  const since = now - period * DAY
  // Anything but active is past, so an order with an unknown status appears under 'all' and under
  // neither of the other two.
  return orders.filter(
    ({ status, planType, createDate }) =>
      status !== ACTIVE &&
      planType === plan &&
      (wanted === 'all' || status === (wanted === 'completed' ? COMPLETED : CANCELLED)) &&
      // An order without a readable date stays in the list.
      (period === 0 || (timeOf(createDate) ?? since) >= since),
  )
}

/** The list as a text for other apps. */
export function exportText(orders: readonly EarnOrder[], t: TFunction): string {
  const lines = orders.map((order) => {
    const { createDate, coin, amount, lockDays, rewardCoin } = order
    // For a reward in the stake's own coin rewardCoin is empty, and trim removes the space left
    // behind.
    return [
      createDate,
      `${coin} ${plain(amount)}`,
      statusText(order, t),
      t('common.duration.days', { days: lockDays }),
      `+${plain(earnedOf(order))} ${rewardCoin}`.trim(),
    ].join('  ')
  })
  return [`${t('earn.historyExportTitle')} (${orders.length})`, '', ...lines].join('\n')
}
