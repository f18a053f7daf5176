import type { TFunction } from '#/core/texts/i18n'
import type { OrderPage } from '#/features/earn/earnQueries'
import type { EarnOrder, PlanType } from '#/features/earn/earnRecords'
import { ACTIVE, CANCELLED, COMPLETED, DAY, statusText, timeOf } from '#/features/earn/orderRules'

export const EARN_HISTORY_PAGE_SIZE = 20

/** The number of the next page; nothing after the last. */
export function nextPage(pages: readonly OrderPage[]): number | undefined {
  const { total, orders } = pages.at(-1)!
  const read = pages.reduce((sum, page) => sum + page.orders.length, 0)
  // A count that is wrong must not have empty pages read for ever.
  const hasMore = total > 0 ? orders.length > 0 && read < total : orders.length >= EARN_HISTORY_PAGE_SIZE
  return hasMore ? pages.length + 1 : undefined
}

export interface PastFilters {
  plan: PlanType
  status: 'all' | 'completed' | 'cancelled'
  /** In days; 0 is all time. */
  period: number
}

export function pastOrders(orders: readonly EarnOrder[], filters: PastFilters, now: number): EarnOrder[] {
  const { plan, status: wanted, period } = filters
  const since = now - period * DAY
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
    const { createDate, coin, amount, lockDays, earned } = order
    return [
      createDate,
      `${coin} ${amount}`,
      statusText(order, t),
      t('common.duration.days', { days: lockDays }),
      `+${earned}`,
    ].join('  ')
  })
  return [`${t('earn.historyExportTitle')} (${orders.length})`, '', ...lines].join('\n')
}
