/*
 * Draws a small square button that shows just an icon, so its name has to come by other ways:
 * screen readers get it together with the thing it acts on, and a long press shows it as a notice.
 * Both `busy` and `disabled` block presses, long ones included, but only `disabled` fades the
 * button.
 */
import type { ComponentType } from 'react'
import { ActivityIndicator, Pressable, StyleSheet } from 'react-native'
import type { IconProps } from '#/core/icons/icons'
import { colors, radius } from '#/core/theme/theme'
import { notifyInfo } from '#/core/ui/toast'

interface IconActionProps {
  Icon: ComponentType<IconProps>
  /** Name of the button; a long press shows it. */
  label: string
  /** What the button acts on, for screen readers. */
  of: string
  color?: string
  disabled?: boolean
  /**
   * Puts a spinner of the same colour in place of the icon.
   */
  busy?: boolean
  onPress: () => void
}

/** One of the small buttons of a card. */
export function IconAction(props: IconActionProps) {
  const { Icon, label, of, color = colors.textSecondary, disabled = false, busy = false, onPress } = props
  return (
    <Pressable
      role="button"
      aria-label={`${label}: ${of}`}
      aria-busy={busy}
      disabled={disabled || busy}
      hitSlop={3}
      onPress={onPress}
      onLongPress={() => notifyInfo(label)}
      style={({ pressed }) => [styles.button, disabled && styles.disabled, pressed && styles.pressed]}
    >
      {busy ? <ActivityIndicator size="small" color={color} /> : <Icon size={18} color={color} />}
    </Pressable>
  )
}

/**
 * With the `hitSlop` of 3 on each side, the 40 by 40 square answers touches over 46 by 46.
 */
const styles = StyleSheet.create({
  button: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  disabled: { opacity: 0.5 },
  pressed: { backgroundColor: colors.hover },
})
