import { Pressable, StyleSheet, Text, type StyleProp, type ViewStyle } from 'react-native'
import { colors } from '#/core/theme/theme'

interface TextLinkProps {
  title: string
  onPress: () => void
  /** Words before the link that belong to it: "Don't have an account?" */
  lead?: string
  /** A link leads to another page; what acts on this one is a button. */
  role?: 'link' | 'button'
  'aria-expanded'?: boolean
  disabled?: boolean
  style?: StyleProp<ViewStyle>
}

export function TextLink({
  title,
  onPress,
  lead,
  role = 'link',
  disabled = false,
  style,
  ...states
}: TextLinkProps) {
  return (
    <Pressable
      {...states}
      role={role}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.link, pressed && styles.pressed, style]}
    >
      <Text maxFontSizeMultiplier={1.3} style={styles.lead}>
        {lead ? `${lead} ` : ''}
        <Text style={[styles.title, disabled && styles.disabled]}>{title}</Text>
      </Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  link: { minHeight: 44, justifyContent: 'center' },
  pressed: { opacity: 0.7 },
  lead: { color: colors.textSecondary, fontSize: 14 },
  title: { color: colors.green, fontWeight: '700' },
  disabled: { color: colors.textMuted },
})
