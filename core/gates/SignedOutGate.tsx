import { router, Stack } from 'expo-router'
import type { ComponentProps, ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Screen } from '#/core/ui/Screen'
import { Body, Title } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { GateIllustration, type GateVariant } from './GateIllustration'

interface SignedOutGateProps {
  title: string
  message?: string
  variant?: GateVariant
  /** Names the screen in its navigation bar, also for those who are signed in. Left out in a tab, which has no such bar. */
  headerTitle?: string
  edges?: ComponentProps<typeof Screen>['edges']
  /** Stands below the ways to log in, for those who can't. */
  help?: ReactNode
  /** The screen itself, for those who are signed in. */
  children?: ReactNode
}

/** Stands in place of a screen that needs an account, until there is one. */
export function SignedOutGate({
  title,
  message,
  variant = 'secure',
  headerTitle,
  edges = ['bottom'],
  help,
  children,
}: SignedOutGateProps) {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  const name = headerTitle !== undefined && <Stack.Screen options={{ title: headerTitle }} />
  if (signedIn && children)
    return (
      <>
        {name}
        {children}
      </>
    )
  return (
    <Screen edges={edges} style={styles.screen}>
      {name}
      {/* The navigation bar would keep the buttons of a screen that is gone. */}
      <Stack.Screen options={{ headerRight: undefined }} />
      <GateIllustration variant={variant} />
      <View style={styles.words}>
        <Title style={styles.centred}>{title}</Title>
        {message ? <Body style={[styles.centred, styles.message]}>{message}</Body> : null}
      </View>
      <View style={styles.actions}>
        <Button title={t('common.login')} onPress={() => router.push('/(auth)/login')} />
        <TextLink
          role="button"
          lead={t('auth.login.noAccount')}
          title={t('auth.login.signUp')}
          onPress={() => router.push('/(auth)/register')}
          style={styles.signUp}
        />
        {help}
      </View>
    </Screen>
  )
}

const styles = StyleSheet.create({
  screen: { alignItems: 'center', justifyContent: 'center', gap: spacing.xl, padding: spacing.xl },
  words: { alignItems: 'center', gap: spacing.sm },
  centred: { textAlign: 'center' },
  message: { maxWidth: 300, color: colors.textSecondary, lineHeight: 20 },
  actions: { width: '100%', maxWidth: 420, gap: spacing.xs },
  // No higher: its touch area is larger than its words, and must not reach into the button.
  signUp: { alignSelf: 'center', marginVertical: 13.5 },
})
