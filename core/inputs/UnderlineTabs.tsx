/*
 * Shows a row of tabs over a thin line and underlines the one whose value equals `value`. The
 * choice belongs to the caller: a press calls `onChange`, and the underline follows with the next
 * `value`. `useChosenInSight` gets the same value and supplies props for both the scrolling row
 * and each tab.
 */
import { Pressable, ScrollView, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'
import { colors, spacing, type } from '#/core/theme/theme'
import { Text } from '#/core/ui/text'
import { useChosenInSight } from '#/core/ui/useChosenInSight'

interface UnderlineTabsProps<Value extends string> {
  /**
   * Values have to differ, since they are the React keys and also what `inSight.item` is called
   * with.
   */
  tabs: readonly {
    value: Value
    label: string
    /** Stands behind the label while above 0. */
    count?: number
  }[]
  value: Value
  onChange: (value: Value) => void
  style?: StyleProp<ViewStyle>
}

/** Tabs above a list. They scroll sideways when not all fit. */
export function UnderlineTabs<Value extends string>({
  tabs,
  value,
  onChange,
  style,
}: UnderlineTabsProps<Value>) {
  // Its props are spread ahead of the others, so a prop of the same name written after them wins.
  const inSight = useChosenInSight(value)
  return (
    <View style={[styles.line, style]}>
      <ScrollView
        {...inSight.row}
        horizontal
        role="tablist"
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.tabs}
      >
        {tabs.map((tab) => {
          const selected = tab.value === value
          return (
            <Pressable
              key={tab.value}
              {...inSight.item(tab.value)}
              role="tab"
              aria-selected={selected}
              onPress={() => onChange(tab.value)}
              style={[styles.tab, selected && styles.marked]}
            >
              <Text style={[styles.text, selected && styles.selected]}>
                {tab.label}
                {tab.count ? `  ${tab.count}` : ''}
              </Text>
            </Pressable>
          )
        })}
      </ScrollView>
    </View>
  )
}

/**
 * Every tab has a border 2 thick, transparent until it is chosen. `marked` changes only its
 * colour, so labels don't shift.
 */
const styles = StyleSheet.create({
  line: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colors.border },
  tabs: { gap: spacing.lg },
  tab: { minHeight: 44, justifyContent: 'center', borderBottomWidth: 2, borderBottomColor: 'transparent' },
  marked: { borderBottomColor: colors.green },
  text: { color: colors.textMuted, fontSize: 14, fontFamily: type.displayMedium },
  selected: { color: colors.text },
})
