/*
 * Shows up to ten orders, each as an OrderCard, by handing its query, filter and onViewAll
 * straight through to FilteredList together with the limit and the texts for an empty or failed
 * reading.
 */
import { useTranslation } from '#/core/texts/i18n'
import type { Reading } from '#/core/ui/QueryView'
import { FilteredList, type ListFilter } from '#/features/futures/positions/FilteredList'
import type { FuturesEntrust } from '#/features/futures/rules/entrusts'
import { OrderCard } from './OrderCard'

interface OrderListProps extends ListFilter {
  query: Reading<FuturesEntrust[]>
  onViewAll: () => void
}

export function OrderList(props: OrderListProps) {
  const { t } = useTranslation()
  return (
    <FilteredList
      {...props}
      limit={10}
      empty={t('markets.futures.positions.emptyOrders')}
      failedText={t('markets.futures.positions.failedOrders')}
    >
      {(order) => <OrderCard key={order.id} order={order} />}
    </FilteredList>
  )
}
