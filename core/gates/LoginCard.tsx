/*
 * Shows the given text centred above a log-in button. The button pushes the log-in route on top of
 * the current page, so going back returns here. Whether the card is needed at all is left to the
 * caller.
 */
import { router } from 'expo-router'
import { StyleSheet } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card } from '#/core/ui/layout'
import { Body } from '#/core/ui/text'

/** In place of the part of a page that needs an account. */
export function LoginCard({ text }: { text: string }) {
  const { t } = useTranslation()
  return (
    <Card style={styles.card}>
      <Body style={styles.text}>{text}</Body>
      <Button title={t('common.login')} onPress={() => router.push('/(auth)/login')} />
    </Card>
  )
}

const styles = StyleSheet.create({ card: { gap: spacing.md }, text: { textAlign: 'center' } })
