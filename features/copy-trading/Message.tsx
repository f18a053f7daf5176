/*
 * Shows a title, a text and some buttons in the middle of an otherwise empty screen. The caller
 * supplies the buttons as children, so the component holds no state or actions.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { colors, spacing } from '#/core/theme/theme'
import { Body, Title } from '#/core/ui/text'

interface MessageProps {
  title: string
  text: string
  /** Buttons, below the text. */
  children: ReactNode
}

/** Stands alone on a screen that has nothing else to show. */
export const Message = ({ title, text, children }: MessageProps) => (
  <View style={styles.page}>
    <Title style={styles.centred}>{title}</Title>
    <Body style={styles.text}>{text}</Body>
    <View style={styles.actions}>{children}</View>
  </View>
)

/**
 * `page` needs a parent with a height to centre in, because it fills it with `flex`. The width
 * limits keep text and buttons from stretching on wide screens.
 */
const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: spacing.md, padding: spacing.xl },
  centred: { textAlign: 'center' },
  text: { maxWidth: 320, color: colors.textSecondary, lineHeight: 20, textAlign: 'center' },
  actions: { width: '100%', maxWidth: 420, gap: spacing.md, marginTop: spacing.md },
})
