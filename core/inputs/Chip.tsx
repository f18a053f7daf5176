/*
 * Draws a rounded button with one line of text and, if given, an icon before it. It holds no
 * state: the caller keeps the choice, passes it in as `active` and changes it in `onPress`. One
 * ink colour follows from `active` and goes to both icon and text, while rim and background come
 * from the styles.
 */
import type { ReactNode } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Text } from '#/core/ui/text'
import { pressedState } from './ToggleButton'

interface ChipProps {
  label: string
  /** For screen readers, when the label alone says too little. */
  name?: string
  active?: boolean
  /** For several in a line. */
  narrow?: boolean
  /** 44 high, for several lines of them. */
  tall?: boolean
  /**
   * Called with the ink of the label, so that the icon changes colour together with it.
   */
  icon?: (color: string) => ReactNode
  onPress: () => void
}

/** A rounded button that is highlighted while its choice applies. */
export function Chip(props: ChipProps) {
  // The default of `name` reads `label`, so `label` has to stand before it here.
  const { label, name = label, active = false, narrow = false, tall = false, icon, onPress } = props
  const ink = active ? colors.green : colors.textSecondary
  return (
    <Pressable
      role="button"
      aria-label={name}
      {...pressedState(active)}
      hitSlop={4}
      onPress={onPress}
      style={fades([styles.chip, narrow && styles.narrow, tall && styles.tall, active && styles.active])}
    >
      {icon?.(ink)}
      <Text numberOfLines={1} style={[styles.label, { color: ink }]}>
        {label}
      </Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    flexShrink: 1,
    minHeight: 38,
    paddingHorizontal: spacing.md,
    borderRadius: radius.full,
    borderWidth: 1,
    borderColor: colors.border,
  },
  narrow: { paddingHorizontal: spacing.sm },
  tall: { minHeight: 44 },
  active: { borderColor: colors.green, backgroundColor: colors.greenMuted },
  label: { flexShrink: 1, fontFamily: type.displayMedium, fontSize: 13 },
})
