/*
 * Draws the closing page of the password reset: a tick, a title, a text and a button. It holds no
 * state and leaves the way to the log-in screen to its caller through `onLogIn`.
 */
import { StyleSheet } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Announced } from '#/core/ui/Announced'
import { Button } from '#/core/ui/Button'
import { Disc } from '#/core/ui/layout'
import { Body, Text, Title } from '#/core/ui/text'

export function ResetDone({ onLogIn }: { onLogIn: () => void }) {
  const { t } = useTranslation()
  return (
    <Announced role="status" style={styles.done}>
      <Disc aria-hidden size={88} style={styles.circle}>
        <Text style={styles.tick}>✓</Text>
      </Disc>
      <Title style={styles.title}>{t('auth.forgotPassword.step4Title')}</Title>
      <Body style={styles.text}>{t('auth.forgotPassword.step4Subtitle')}</Body>
      <Button title={t('auth.forgotPassword.goToLogin')} onPress={onLogIn} style={styles.button} />
    </Announced>
  )
}

/**
 * `done` centres its children, so the button needs `stretch` to span the full width. The margin of
 * `circle` adds to the gap, which puts the title two spacing.md below the disc.
 */
const styles = StyleSheet.create({
  done: { alignItems: 'center', gap: spacing.md, paddingTop: spacing.xxl * 2 },
  circle: { marginBottom: spacing.md },
  tick: { color: colors.green, fontSize: 40, fontWeight: '700' },
  title: { fontSize: 22, textAlign: 'center' },
  text: { maxWidth: 300, color: colors.textSecondary, lineHeight: 20, textAlign: 'center' },
  button: { alignSelf: 'stretch', marginTop: spacing.lg },
})
