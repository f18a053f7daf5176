import { useTranslation } from 'react-i18next'
import { Pressable, StyleSheet, type StyleProp, type ViewStyle } from 'react-native'
import { IconClose } from '#/core/icons/icons'
import { colors } from '#/core/theme/theme'

interface CloseButtonProps {
  onPress: () => void
  /** Over a picture, whatever the palette. */
  onPicture?: boolean
  style?: StyleProp<ViewStyle>
}

export function CloseButton({ onPress, onPicture = false, style }: CloseButtonProps) {
  const { t } = useTranslation()
  return (
    <Pressable
      role="button"
      aria-label={t('mobile.attachment.close', 'Close')}
      hitSlop={12}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        onPicture && styles.onPicture,
        pressed && styles.pressed,
        style,
      ]}
    >
      <IconClose size={18} color={onPicture ? colors.white : colors.text} />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  button: {
    width: 36,
    height: 36,
    borderRadius: 18,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.surface,
  },
  onPicture: { backgroundColor: 'rgba(40, 44, 52, 0.85)' },
  pressed: { opacity: 0.7 },
})
