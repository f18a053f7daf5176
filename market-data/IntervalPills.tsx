import { Pressable, StyleSheet, View } from 'react-native'
import { colors, radius, type } from '#/core/theme/theme'
import { Text } from '#/core/ui/text'

interface IntervalPillsProps<Value extends string> {
  options: readonly { value: Value; label: string }[]
  value: Value
  onChange: (value: Value) => void
}

/** The row above a chart for choosing how much time one candle covers. */
export function IntervalPills<Value extends string>({ options, value, onChange }: IntervalPillsProps<Value>) {
  return (
    <View role="tablist" style={styles.row}>
      {options.map((option) => {
        const selected = option.value === value
        return (
          <Pressable
            key={option.value}
            role="tab"
            aria-label={option.label}
            aria-selected={selected}
            hitSlop={{ top: 6, bottom: 6 }}
            onPress={() => !selected && onChange(option.value)}
            style={styles.touch}
          >
            <View style={[styles.pill, selected && styles.selected]}>
              <Text style={[styles.label, selected && styles.selectedLabel]}>{option.label}</Text>
            </View>
          </Pressable>
        )
      })}
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 2 },
  touch: { minWidth: 44, height: 36, justifyContent: 'center' },
  pill: { alignItems: 'center', paddingHorizontal: 10, paddingVertical: 5 },
  // The radius comes with the colour: Android loses one that was set before.
  selected: { borderRadius: radius.sm, backgroundColor: colors.surface },
  label: { color: colors.textMuted, fontFamily: type.displayMedium, fontSize: 12 },
  selectedLabel: { color: colors.text },
})
