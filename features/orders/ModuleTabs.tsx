/*
 * Draws a sideways scrolling row with one tab for each entry of `ORDER_MARKETS`, in that order.
 * The choice belongs to the caller: `value` says which tab is selected, and a press only reports
 * its market through `onChange`.
 */
import { Pressable, ScrollView, StyleSheet } from 'react-native'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Text } from '#/core/ui/text'
import { useChosenInSight } from '#/core/ui/useChosenInSight'
import { ORDER_MARKETS, type OrderMarket } from './orderMarkets'

interface ModuleTabsProps {
  value: OrderMarket
  onChange: (market: OrderMarket) => void
  label: (market: OrderMarket) => string
}

export function ModuleTabs({ value, onChange, label }: ModuleTabsProps) {
  // Its `row` props belong on the scroll view and `item` on each tab, under the same market names
  // as `value`.
  const inSight = useChosenInSight(value)
  return (
    <ScrollView
      {...inSight.row}
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      style={styles.scroll}
      contentContainerStyle={styles.tabs}
    >
      {ORDER_MARKETS.map((market) => {
        const selected = market === value
        return (
          <Pressable
            key={market}
            {...inSight.item(market)}
            role="tab"
            aria-selected={selected}
            hitSlop={{ top: 5, bottom: 5 }}
            onPress={() => onChange(market)}
            style={[styles.tab, selected && styles.selected]}
          >
            <Text style={[styles.label, selected && styles.selectedLabel]}>{label(market)}</Text>
          </Pressable>
        )
      })}
    </ScrollView>
  )
}

/**
 * The tabs are 36 high and the padding adds 5 above and below, which makes 46 and leaves room for
 * their `hitSlop`; the margins of -5 take it back, so the layout still counts 36. `flexGrow: 0`
 * keeps the scroll view from filling the height of the screen.
 */
const styles = StyleSheet.create({
  scroll: { flexGrow: 0, marginVertical: -5 },
  tabs: { gap: spacing.sm, paddingVertical: 5, paddingHorizontal: spacing.lg },
  tab: {
    height: 36,
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
    borderRadius: radius.full,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.card,
  },
  selected: { borderColor: colors.green, backgroundColor: colors.greenMuted },
  label: { color: colors.textSecondary, fontFamily: type.displayMedium, fontSize: 13 },
  selectedLabel: { color: colors.green },
})
