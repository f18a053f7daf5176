/*
 * Draws a row of options of which one is selected, and keeps no state of its own: a press hands
 * the option's value to `onChange`, and the mark moves only when the parent passes that value
 * back. The colours of the selected option come from `toneFor` by way of the `tones` table.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { colors, radius } from '#/core/theme/theme'

type SegmentTone = 'up' | 'down' | 'plain'

interface SegmentedProps<Value extends string | number> {
  /**
   * Values also serve as React keys, so each may appear only once.
   */
  options: readonly { value: Value; label: string }[]
  value: Value
  onChange: (value: Value) => void
  toneFor?: (value: Value) => SegmentTone | undefined
  compact?: boolean
}

export function Segmented<Value extends string | number>({
  options,
  value,
  onChange,
  toneFor,
  compact,
}: SegmentedProps<Value>) {
  return (
    <View role="tablist" style={styles.track}>
      {options.map((option) => {
        // When `value` matches none of the options, none is marked.
        const selected = option.value === value
        // Without `toneFor`, or when it returns undefined, the tone is 'plain'. It is looked up
        // for every option, but fill and ink are applied only to the selected one.
        const { fill, ink } = tones[toneFor?.(option.value) ?? 'plain']
        return (
          <Pressable
            key={option.value}
            role="tab"
            aria-label={option.label}
            aria-selected={selected}
            hitSlop={compact ? { top: 4, bottom: 4 } : undefined}
            onPress={() => onChange(option.value)}
            style={[styles.option, compact && styles.compactOption, selected && fill]}
          >
            <Text
              maxFontSizeMultiplier={1.2}
              numberOfLines={1}
              style={[styles.label, compact && styles.compactLabel, selected && { color: ink }]}
            >
              {option.label}
            </Text>
          </Pressable>
        )
      })}
    </View>
  )
}

/**
 * A compact option is 36 high, and its `hitSlop` adds 4 above and 4 below, which gives the same 44
 * to touch as the normal height.
 */
const styles = StyleSheet.create({
  track: {
    flexDirection: 'row',
    gap: 3,
    padding: 3,
    backgroundColor: colors.surface,
    borderRadius: radius.md,
  },
  option: { flex: 1, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: radius.sm },
  compactOption: { height: 36 },
  label: { color: colors.textSecondary, fontSize: 13, fontWeight: '700', textAlign: 'center' },
  compactLabel: { fontSize: 12 },
  up: { backgroundColor: colors.green },
  down: { backgroundColor: colors.red },
  plain: { backgroundColor: colors.card, boxShadow: '0 1px 3px rgba(0, 0, 0, 0.12)' },
})
/**
 * Has to stand below `styles`, which it reads while the module loads. `Segmented` reads it only
 * when rendering, so it may stand above.
 */
const tones = {
  up: { fill: styles.up, ink: colors.onBrand },
  down: { fill: styles.down, ink: colors.onBrand },
  plain: { fill: styles.plain, ink: colors.text },
}
