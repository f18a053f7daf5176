/*
 * Draws a row of tabs of equal width, of which the one matching `value` is filled and bold. It
 * keeps no state: a press only reports the option's value, and the highlight moves once the caller
 * passes that value back.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { colors, radius, type } from '#/core/theme/theme'

/**
 * `Value` ties the options, the choice and the callback to one set of strings, so a caller's union
 * type reaches `onChange` unwidened.
 */
interface Props<Value extends string> {
  options: { value: Value; label: string }[]
  value: Value
  onChange: (value: Value) => void
  /** Draws "BELOW" as the way down. */
  tone?: boolean
}

export function Seg<Value extends string>({ options, value, onChange, tone = false }: Props<Value>) {
  return (
    <View role="tablist" style={styles.track}>
      {options.map((option) => {
        const chosen = option.value === value
        // Both conditions are needed: without `tone`, a chosen "BELOW" is green like the rest. The
        // colours show on the chosen tab only.
        const down = tone && option.value === 'BELOW'
        const fill = down ? colors.redMuted : colors.greenMuted
        const ink = down ? colors.red : colors.green
        return (
          <Pressable
            key={option.value}
            role="tab"
            aria-selected={chosen}
            onPress={() => onChange(option.value)}
            style={[styles.option, chosen && { backgroundColor: fill }]}
          >
            <Text
              numberOfLines={1}
              maxFontSizeMultiplier={1.2}
              style={[styles.label, chosen && { color: ink, fontFamily: type.sansBold }]}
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
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  option: { flex: 1, minHeight: 40, borderRadius: radius.sm, alignItems: 'center', justifyContent: 'center' },
  label: { color: colors.textSecondary, fontFamily: type.sans, fontSize: 13 },
})
