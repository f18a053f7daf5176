/*
 * Draws a button and decides when it can be pressed. The variant picks a fill, and the fill
 * decides the colour of title and spinner. `closed` stops presses, while `looksDisabled` governs
 * only the looks, so a loading button can't be pressed and still keeps its colour.
 */
import type { ReactNode } from 'react'
import { ActivityIndicator, Pressable, StyleSheet, type StyleProp, type ViewStyle } from 'react-native'
import { colors, radius } from '#/core/theme/theme'
import { fades } from './fades'
import { Text } from './text'
import { useAfterRender } from './useAfterRender'

export type ButtonVariant = 'primary' | 'success' | 'danger' | 'blue' | 'outline' | 'ghost'

interface ButtonProps {
  title: string
  /** The name for screen readers, where the title alone says too little: "Close BTC/USDT". */
  label?: string
  onPress?: () => void
  variant?: ButtonVariant
  size?: 'md' | 'sm'
  /** Stands before the title. */
  icon?: ReactNode
  disabled?: boolean
  loading?: boolean
  /** While `loading`, shows the title instead of a spinner: it then says what is being done. */
  inWords?: boolean
  style?: StyleProp<ViewStyle>
}

export function Button({
  title,
  label = title,
  onPress,
  variant = 'primary',
  size = 'md',
  icon,
  disabled = false,
  loading = false,
  inWords = false,
  style,
}: ButtonProps) {
  // Undefined for "outline" and "ghost", which then take the plain text colour.
  const fill = fills[variant]
  const ink = fill ? colors.onBrand : colors.text
  // Loading wins: with both set, the button keeps its fill at 0.7 opacity instead of turning grey.
  const looksDisabled = disabled && !loading
  const closed = disabled || loading
  // `useAfterRender` is a hook, so it is called on every render and only its argument changes. In
  // the style list later entries win: the disabled ground must follow the fill, and the caller's
  // `style` comes last. Without a fill, only the muted title shows that a button is disabled.
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={loading}
      disabled={closed}
      onPress={useAfterRender(closed ? undefined : onPress)}
      style={fades(
        [
          styles.base,
          size === 'sm' && styles.small,
          icon !== undefined && styles.withIcon,
          fill ? { backgroundColor: fill } : variant === 'outline' && styles.outline,
          looksDisabled && fill && styles.disabled,
          loading && styles.loading,
          style,
        ],
        0.75,
      )}
    >
      {loading && !inWords ? (
        <ActivityIndicator aria-hidden size="small" color={ink} />
      ) : (
        <>
          {icon}
          <Text
            style={[
              styles.title,
              size === 'sm' && styles.smallTitle,
              icon !== undefined && styles.besideIcon,
              { color: looksDisabled ? colors.textMuted : ink },
            ]}
          >
            {title}
          </Text>
        </>
      )}
    </Pressable>
  )
}

/**
 * A variant given a colour here also gets the `onBrand` ink and the grey ground when disabled;
 * "outline" would lose its border.
 */
const fills: Partial<Record<ButtonVariant, string>> = {
  primary: colors.brand,
  success: colors.green,
  danger: colors.red,
  blue: colors.blue,
}

/**
 * `small` overrides the height, padding and corners of `base`. Beside an icon the title may
 * shrink, so that a long one wraps instead of running out of the row.
 */
const styles = StyleSheet.create({
  base: {
    height: 48,
    paddingHorizontal: 6,
    borderRadius: radius.md,
    alignItems: 'center',
    justifyContent: 'center',
  },
  small: { height: 44, paddingHorizontal: 20, borderRadius: radius.sm },
  withIcon: { flexDirection: 'row', gap: 8 },
  outline: { borderWidth: 1, borderColor: colors.border },
  disabled: { backgroundColor: colors.surface },
  loading: { opacity: 0.7 },
  title: { fontSize: 15, fontWeight: '700', textAlign: 'center' },
  smallTitle: { fontSize: 13 },
  besideIcon: { flexShrink: 1 },
})
