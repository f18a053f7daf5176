/*
 * Shows either the running or the settled orders of one query, with chips to switch between them.
 * Both lists arrive in the same answer, so switching only picks another part of it and asks the
 * exchange for nothing.
 */
import { useState, type ReactNode } from 'react'
import { View } from 'react-native'
import { Chips } from '#/core/inputs/Chips'
import { FirstRows } from '#/core/lists/FirstRows'
import { useTranslation } from '#/core/texts/i18n'
import { Divider } from '#/core/ui/layout'
import { QueryView, type Reading } from '#/core/ui/QueryView'
import type { OptionOrders } from '#/features/options/optionQueries'

/**
 * The lists themselves read only the `id` of an order; everything else is left to `renderOrder`,
 * so records of different shapes fit.
 */
interface OrderListsProps<Order> {
  query: Reading<OptionOrders<Order>>
  renderOrder: (order: Order) => ReactNode
}

/** Switches between the running and the settled orders. */
export function OrderLists<Order extends { id: string }>({ query, renderOrder }: OrderListsProps<Order>) {
  const { t } = useTranslation()
  // The state doubles as the key into the answer, which is why the chip values must be the names
  // of its two lists.
  const [list, setList] = useState<keyof OptionOrders<Order>>('active')
  // No count while the orders aren't known.
  const counted = (name: string, orders?: readonly Order[]) => (orders ? `${name} (${orders.length})` : name)
  // The chips stand outside QueryView and stay usable while the chosen list is empty or not
  // loaded. The key on FirstRows starts it afresh at each switch, and an order without an id falls
  // back to its position as key.
  return (
    <View>
      <Chips
        options={[
          { value: 'active', label: counted(t('markets.stocks.active'), query.data?.active) },
          { value: 'completed', label: counted(t('markets.forex.history'), query.data?.completed) },
        ]}
        value={list}
        onChange={setList}
      />
      <QueryView
        query={query}
        isEmpty={(orders) => orders[list].length === 0}
        empty={t(list === 'active' ? 'options.noActive' : 'options.noCompleted')}
      >
        {(orders) => (
          <FirstRows key={list} items={orders[list]}>
            {(order, index) => (
              <View key={order.id || index}>
                {index > 0 && <Divider />}
                {renderOrder(order)}
              </View>
            )}
          </FirstRows>
        )}
      </QueryView>
    </View>
  )
}
