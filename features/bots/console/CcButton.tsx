/*
 * Draws a button whose tone gives the color and whose variant decides where that color goes: into
 * the fill, into a tinted ground with a border, or into the label alone. Disabled and loading both
 * close it to taps but look different. A disabled solid button turns grey, while a loading one
 * keeps its color, fades and shows dots in place of its label.
 */
import { Pressable, StyleSheet, type StyleProp, type ViewStyle } from 'react-native'
import { useAfterRender } from '#/core/ui/useAfterRender'
import { cc, ccInk, ccRadius, ccSpace, ccToneColor, tint, type CcTone } from './palette'
import { Mono } from './texts'

interface CcButtonProps {
  label: string
  /** The name for screen readers, where the label alone says too little. */
  name?: string
  onPress: () => void
  tone?: CcTone
  variant?: 'solid' | 'outline' | 'ghost'
  loading?: boolean
  disabled?: boolean
  /** A glyph before the label. */
  icon?: string
  small?: boolean
  /**
   * Comes last in the list of styles, so it overrides the variant's look as well as the loading
   * and pressed styles.
   */
  style?: StyleProp<ViewStyle>
}

export function CcButton(props: CcButtonProps) {
  const { label, name = label, onPress, tone = 'lime', variant = 'solid', icon, small = false, style } = props
  const { loading = false, disabled = false } = props
  const color = ccToneColor(tone)
  // Loading wins over disabled: with both set, the button keeps its color and shows the dots.
  const grey = disabled && !loading
  const closed = disabled || loading
  // Only the solid variant puts its label on a full fill, so it needs its own ink. The others take
  // the ink of their tone.
  const ink = variant !== 'solid' ? ccInk(tone) : grey ? cc.faint : cc.onLime
  // The base style already has a transparent border 1 wide. The outline merely colors it, so
  // changing the variant doesn't change the button's size.
  const look = {
    solid: grey
      ? { backgroundColor: cc.raised }
      : { backgroundColor: color, boxShadow: `0 0 10px ${tint(color, 0x33)}` },
    outline: { backgroundColor: tint(color, 0x12), borderColor: tint(color, 0x55) },
    ghost: {},
  }[variant]
  // The spoken name stays the same while the dots are shown, and aria-busy tells that work is
  // going on.
  return (
    <Pressable
      role="button"
      aria-label={name}
      aria-busy={loading}
      disabled={closed}
      onPress={useAfterRender(closed ? undefined : onPress)}
      style={({ pressed }) => [
        styles.button,
        small && styles.small,
        look,
        loading && styles.loading,
        pressed && styles.pressed,
        style,
      ]}
    >
      {icon !== undefined && !loading && (
        <Mono size={small ? 12 : 14} weight="bold" color={ink}>
          {icon}
        </Mono>
      )}
      <Mono size={small ? 12 : 13} weight="bold" color={ink} numberOfLines={2} style={styles.label}>
        {loading ? '· · ·' : label}
      </Mono>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  button: {
    minHeight: 46,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: ccSpace.sm,
    paddingHorizontal: ccSpace.md,
    borderRadius: ccRadius.md,
    borderWidth: 1,
    borderColor: 'transparent',
  },
  small: { minHeight: 44, gap: 6 },
  label: { flexShrink: 1, textAlign: 'center', textTransform: 'uppercase', letterSpacing: 0.4 },
  loading: { opacity: 0.7 },
  pressed: { opacity: 0.82, transform: [{ scale: 0.985 }] },
})
