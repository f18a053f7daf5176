/*
 * Draws a button with the current choice and an arrow. It holds no state: the caller passes the
 * text and opens or closes the list in `onPress`.
 */
import { Pressable, StyleSheet, Text } from 'react-native'
import { colors, radius, spacing, type } from '#/core/theme/theme'

interface OrderTypeButtonProps {
  /** The kind that is chosen. */
  text: string
  label?: string
  /**
   * Told to screen readers only, since the arrow looks the same either way.
   */
  expanded?: boolean
  onPress: () => void
}

/** In an order form: opens the kinds of orders. */
export function OrderTypeButton({ text, label, expanded, onPress }: OrderTypeButtonProps) {
  // The button is 36 high, and 4 more above and below make 44 for the finger.
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-expanded={expanded}
      hitSlop={{ top: 4, bottom: 4 }}
      onPress={onPress}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <Text maxFontSizeMultiplier={1.2} style={styles.text}>
        {text}
      </Text>
      <Text style={styles.arrow}>▾</Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    height: 36,
    paddingHorizontal: spacing.md,
    borderRadius: radius.sm,
    backgroundColor: colors.surface,
  },
  pressed: { backgroundColor: colors.hover },
  text: { color: colors.text, fontFamily: type.displayMedium, fontSize: 13 },
  arrow: { color: colors.textSecondary, fontSize: 12 },
})
