/*
 * The cross that closes an overlay or a picture; it only reports the press, and its owner does the
 * closing.
 */
import { Pressable, StyleSheet, type StyleProp, type ViewStyle } from 'react-native'
import { IconClose } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'

interface CloseButtonProps {
  onPress: () => void
  /** Puts a disc under the cross; one for pictures looks the same in both palettes. */
  disc?: 'surface' | 'picture'
  /**
   * Applied last, so it wins over the button's own styles, the pressed one included.
   */
  style?: StyleProp<ViewStyle>
}

/**
 * The slop widens the 36 point button to 36 + 2 × 6 = 48 to the touch, and to 60 with a disc.
 */
export function CloseButton({ onPress, disc, style }: CloseButtonProps) {
  const { t } = useTranslation()
  return (
    <Pressable
      role="button"
      aria-label={t('common.close')}
      hitSlop={disc ? 12 : 6}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        disc && styles[disc],
        pressed && (disc ? styles.faded : styles.pressed),
        style,
      ]}
    >
      <IconClose size={18} color={disc ? inks[disc] : colors.textSecondary} />
    </Pressable>
  )
}

/**
 * Has the same keys as `disc`, as do two of the styles below: a new kind of disc needs an entry in
 * both.
 */
const inks = { surface: colors.text, picture: colors.white }

const styles = StyleSheet.create({
  button: { width: 36, height: 36, borderRadius: 18, alignItems: 'center', justifyContent: 'center' },
  pressed: { backgroundColor: colors.hover },
  faded: { opacity: 0.7 },
  surface: { backgroundColor: colors.surface },
  picture: { backgroundColor: 'rgba(40, 44, 52, 0.85)' },
})
