/*
 * Lists the orders of one core market and scope. Loaded pages are joined, repeated ids dropped and
 * the rest filtered with `isShown`, and the list remembers which entry is unfolded.
 */
import { useState } from 'react'
import { PagedList } from '#/core/lists/PagedList'
import { useLongList } from '#/core/lists/useLongList'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { SkeletonList } from '#/core/ui/Skeleton'
import { NoOrders } from '#/features/orders/NoOrders'
import type { CoreMarket, OrderScope } from '#/features/orders/orderMarkets'
import { OrderEntry } from './OrderEntry'
import { ordersQuery } from './orderQueries'
import type { OrderRow } from './orderRow'

interface OrderListProps {
  market: CoreMarket
  scope: OrderScope
  /**
   * Applied to orders already loaded; it is not part of the query, so changing it fetches nothing
   * by itself.
   */
  isShown: (order: OrderRow) => boolean
}

export function OrderList({ market, scope, isShown }: OrderListProps) {
  const query = useLongList(ordersQuery(market, scope))
  // The id of the one unfolded order, so opening another closes the first. Empty means none, which
  // is why an order without an id never unfolds.
  const [expanded, setExpanded] = useState('')
  const orders = query.data && withoutRepeats(query.data.pages.flat(), ({ id }) => id).filter(isShown)
  return (
    <PagedList
      query={query}
      items={orders}
      keyOf={(order) => order.id || `${order.pair} ${order.time}`}
      renderItem={(order) => (
        <OrderEntry
          market={market}
          scope={scope}
          order={order}
          expanded={expanded !== '' && expanded === order.id}
          onToggle={() => setExpanded(expanded === order.id ? '' : order.id)}
        />
      )}
      rowHeight={118}
      loading={<SkeletonList avatar={false} rows={7} />}
      empty={<NoOrders market={market} scope={scope} />}
    />
  )
}
