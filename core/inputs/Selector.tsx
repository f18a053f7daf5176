import type { ReactNode } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { IconChevronRight } from '#/core/icons/icons'
import { colors, radius, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'

interface SelectorProps {
  /** What it chooses and what is chosen, for screen readers. */
  name: string
  framed?: boolean
  /** The choice can't be changed. */
  disabled?: boolean
  onPress: () => void
  children: ReactNode
}

/** Shows what is chosen; a press opens the sheet with the rest. */
export function Selector({ name, framed = false, disabled = false, onPress, children }: SelectorProps) {
  return (
    <Pressable
      role="button"
      aria-label={name}
      disabled={disabled}
      onPress={onPress}
      style={fades([styles.selector, framed && styles.framed])}
    >
      {children}
      <IconChevronRight />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  selector: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, minHeight: 48 },
  framed: {
    paddingHorizontal: spacing.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
})
