/*
 * Draws a row of tabs and, under it, the one list that is chosen. The choice lives in the margin
 * store: a press writes it through changeMargin, and useMargin brings it back here, which swaps
 * the list. Two of the tabs also carry a count, taken from the open orders query and from the
 * wallets, whichever list is on show.
 */
import type { ComponentType } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Pill, Text } from '#/core/ui/text'
import { LoansTab } from '#/features/margin/borrow/LoansTab'
import { openOrdersQuery } from '#/features/margin/marginQueries'
import { changeMargin, useMargin, type ListTab } from '#/features/margin/marginState'
import { HoldingsList } from '#/features/margin/positions/HoldingsList'
import { PositionList } from '#/features/margin/positions/PositionList'
import { positionsIn } from '#/features/margin/rules/wallets'
import { useWallets } from '#/features/margin/selection'
import { Liquidations } from './Liquidations'
import { OpenOrders, OrderHistory } from './OrderLists'

/**
 * Tabs appear in this order. Each ListTab needs an entry: the type checker does not demand it, and
 * the lookup in MarginLists would fail on a value without one. The components are rendered without
 * props, so they have to get their data themselves.
 */
const tabs: { value: ListTab; label: TextKey; List: ComponentType }[] = [
  { value: 'open', label: 'trading.orders.tabs.open', List: OpenOrders },
  { value: 'positions', label: 'markets.forex.positionsWord', List: PositionList },
  { value: 'holdings', label: 'margin.holdingsTab', List: HoldingsList },
  { value: 'orders', label: 'p2p.nav.orders', List: OrderHistory },
  { value: 'loans', label: 'nav.dashboard.items.loans', List: LoansTab },
  { value: 'liquidations', label: 'markets.margin.tabs.liquidations', List: Liquidations },
]

/** The tabs below the order form: orders, positions, holdings, loans and liquidations. */
export function MarginLists() {
  const { t } = useTranslation()
  const chosen = useMargin((margin) => margin.tab)
  // Only the chosen list is mounted, so going to another tab drops whatever local state the
  // previous list had.
  const { List } = tabs.find(({ value }) => value === chosen)!
  // Until the wallets have loaded, the empty list stands in for them and no positions are counted.
  const wallets = useWallets().data ?? []
  // Tabs left out here count as 0 and show no pill. The query hook inside runs on every render, as
  // hooks must, so it cannot be made to depend on the chosen tab.
  const counts: Partial<Record<ListTab, number>> = {
    open: useAccountQuery(openOrdersQuery).data?.length ?? 0,
    positions: positionsIn(wallets).length,
  }
  return (
    <View style={styles.lists}>
      <View role="tablist" style={styles.tabs}>
        {tabs.map(({ value, label }) => {
          const selected = value === chosen
          const count = counts[value] ?? 0
          return (
            <Pressable
              key={value}
              role="tab"
              aria-selected={selected}
              onPress={() => changeMargin({ tab: value })}
              style={[styles.tab, selected && styles.marked]}
            >
              <Text style={[styles.label, selected && styles.selected]}>{t(label)}</Text>
              {count > 0 && <Pill text={String(count)} style={styles.count} />}
            </Pressable>
          )
        })}
      </View>
      <List />
    </View>
  )
}

/**
 * An unselected tab keeps a transparent border of the same width, 2, so selecting it changes a
 * colour and moves nothing.
 */
const styles = StyleSheet.create({
  lists: { gap: spacing.md, paddingHorizontal: spacing.md, paddingTop: spacing.sm },
  // Wraps onto a second line, so that every tab is in sight.
  tabs: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: spacing.lg,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  tab: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    minHeight: 44,
    borderBottomWidth: 2,
    borderBottomColor: 'transparent',
  },
  marked: { borderBottomColor: colors.gold },
  label: { color: colors.textMuted, fontSize: 13, fontFamily: type.displayMedium },
  selected: { color: colors.text },
  count: { alignSelf: 'center', paddingHorizontal: 6, paddingVertical: 1 },
})
