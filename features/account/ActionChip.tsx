import { Pressable, StyleSheet } from 'react-native'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Text } from '#/core/ui/text'

interface ActionChipProps {
  text: string
  /** Name for screen readers, with the row it belongs to: other rows have the same button. */
  label: string
  tone: 'green' | 'red'
  disabled?: boolean
  onPress: () => void
}

/** A small tinted button at the end of a row. */
export function ActionChip({ text, label, tone, disabled = false, onPress }: ActionChipProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      hitSlop={6}
      onPress={onPress}
      style={fades(
        [
          styles.chip,
          { backgroundColor: tone === 'green' ? colors.greenMuted : colors.redMuted },
          disabled && styles.disabled,
        ],
        0.75,
      )}
    >
      <Text style={[styles.text, { color: colors[tone] }]}>{text}</Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  chip: { minHeight: 34, justifyContent: 'center', paddingHorizontal: spacing.md, borderRadius: radius.md },
  disabled: { opacity: 0.5 },
  text: { fontFamily: type.sansBold, fontSize: 13 },
})
