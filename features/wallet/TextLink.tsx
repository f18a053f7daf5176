/*
 * Draws green text that can be pressed, announced as a link unless the caller says it is a button.
 * When disabled it turns muted and ignores presses. The touch area reaches 14 beyond the text on
 * each side.
 */
import { Pressable, StyleSheet, Text } from 'react-native'
import { colors, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'

interface TextLinkProps {
  title: string
  onPress: () => void
  /** A link leads to another page; what acts on this one is a button. */
  role?: 'link' | 'button'
  disabled?: boolean
}

export function TextLink({ title, onPress, role = 'link', disabled = false }: TextLinkProps) {
  return (
    <Pressable role={role} hitSlop={14} disabled={disabled} onPress={onPress} style={fades()}>
      <Text style={[styles.title, disabled && styles.disabled]}>{title}</Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  title: { color: colors.green, fontFamily: type.sansBold, fontSize: 13 },
  disabled: { color: colors.textMuted },
})
