import type { ReactNode } from 'react'
import { I18nManager, StyleSheet, View } from 'react-native'
import { colors, spacing } from '#/core/theme/theme'
import { BrandLogo } from '#/core/ui/BrandMark'
import { Body, Title } from '#/core/ui/text'

interface PageHeadingProps {
  title: string
  withLogo?: boolean
  children: ReactNode
}

export function PageHeading({ title, withLogo, children }: PageHeadingProps) {
  return (
    <View style={styles.heading}>
      {withLogo && <BrandLogo size={LOGO_SIZE} style={styles.logo} />}
      <Title style={styles.title}>{title}</Title>
      <Body style={styles.text}>{children}</Body>
    </View>
  )
}

const LOGO_SIZE = 34

const styles = StyleSheet.create({
  heading: { gap: spacing.xs },
  // The logo's drawing has a margin of a fifth of its size: moved by that, its frame lines up with the text.
  logo: {
    alignSelf: 'flex-start',
    marginStart: I18nManager.isRTL ? 0 : -LOGO_SIZE / 5,
    marginBottom: spacing.md,
  },
  title: { fontSize: 26, lineHeight: 32, letterSpacing: -0.2 },
  text: { color: colors.textSecondary, lineHeight: 20 },
})
