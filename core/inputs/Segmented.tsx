/*
 * Draws a row of options and highlights the one that equals `value`. It keeps no state: a press
 * passes the option's value to `onChange`, and the highlight moves once the caller hands back a
 * new `value`. Colours come from two tables below the styles, one for fills and one for tints, and
 * are put only on the chosen option.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { colors, radius } from '#/core/theme/theme'
import { Text } from '#/core/ui/text'

type SegmentTone = 'up' | 'down' | 'blue' | 'plain'

interface SegmentedProps<Value extends string | number> {
  /**
   * Each value is also the React key of its option, so no two may be the same.
   */
  options: readonly { value: Value; label: string }[]
  value: Value
  onChange: (value: Value) => void
  /**
   * Asked for every option at each render, chosen or not, so it should be cheap and free of side
   * effects.
   */
  toneFor?: (value: Value) => SegmentTone | undefined
  /**
   * Options are 36 high instead of 44; a `hitSlop` of 4 above and 4 below asks for the missing 8.
   */
  compact?: boolean
  /** Marks the choice with a tint of its colour instead of a fill. */
  tinted?: boolean
  /** Longer labels get more room than short ones. */
  fitted?: boolean
}

export function Segmented<Value extends string | number>({
  options,
  value,
  onChange,
  toneFor,
  compact,
  tinted = false,
  fitted = false,
}: SegmentedProps<Value>) {
  return (
    <View role="tablist" style={[styles.track, tinted && styles.frame]}>
      {options.map((option) => {
        // Compared strictly: the number 1 doesn't match the string "1", and a `value` that is not
        // among the options leaves none highlighted.
        const selected = option.value === value
        const tone = toneFor?.(option.value)
        // Without a tone the default depends on the look: tinted options fall back to green,
        // filled ones to the plain card.
        const { fill, ink } = tinted ? tints[tone ?? 'up'] : tones[tone ?? 'plain']
        return (
          <Pressable
            key={option.value}
            role="tab"
            aria-label={option.label}
            aria-selected={selected}
            hitSlop={compact ? { top: 4, bottom: 4 } : undefined}
            onPress={() => onChange(option.value)}
            style={[
              styles.option,
              compact && styles.compactOption,
              fitted && styles.fittedOption,
              selected && fill,
            ]}
          >
            <Text
              tight
              fits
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

const styles = StyleSheet.create({
  track: {
    flexDirection: 'row',
    gap: 3,
    padding: 3,
    backgroundColor: colors.surface,
    borderRadius: radius.md,
  },
  frame: { padding: 2, backgroundColor: 'transparent', borderWidth: 1, borderColor: colors.border },
  // Not `flex: 1`: on Android that would keep `fittedOption` from having a basis of its own.
  option: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 0,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.sm,
  },
  compactOption: { height: 36 },
  fittedOption: { flexBasis: 'auto', paddingHorizontal: 4 },
  label: { color: colors.textSecondary, fontSize: 13, fontWeight: '700', textAlign: 'center' },
  compactLabel: { fontSize: 12 },
  up: { backgroundColor: colors.green },
  down: { backgroundColor: colors.red },
  blue: { backgroundColor: colors.blue },
  plain: { backgroundColor: colors.card, boxShadow: '0 1px 3px rgba(0, 0, 0, 0.12)' },
})
/**
 * Reads `styles` while the module loads, so it has to stay below it, as `tints` has to stay below
 * this.
 */
const tones = {
  up: { fill: styles.up, ink: colors.onBrand },
  down: { fill: styles.down, ink: colors.onBrand },
  blue: { fill: styles.blue, ink: colors.onBrand },
  plain: { fill: styles.plain, ink: colors.text },
}
/**
 * Only green and red have a tint. Blue and plain look the same with `tinted` as without it.
 */
const tints = {
  up: { fill: { backgroundColor: colors.greenMuted }, ink: colors.green },
  down: { fill: { backgroundColor: colors.redMuted }, ink: colors.red },
  blue: tones.blue,
  plain: tones.plain,
}
