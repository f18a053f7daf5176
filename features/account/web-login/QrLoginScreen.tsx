/*
 * Lets a signed-in user scan the QR code of a web log-in and then decide on it. `useWebLogin`
 * holds the state: without a session id the page shows an instruction and a button for the
 * scanner, and with one it shows `Approval`. The scanner lies over both and hands its text to
 * `onScan`.
 */
import { Stack } from 'expo-router'
import { ScrollView, StyleSheet } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { QrScanner } from '#/core/scanner/QrScanner'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Screen } from '#/core/ui/Screen'
import { Body } from '#/core/ui/text'
import { Approval } from './Approval'
import { useWebLogin } from './useWebLogin'

/**
 * `WebLogin` is a component of its own so that its hook starts when the gate's content is mounted,
 * not together with this screen.
 */
export function QrLoginScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate headerTitle={t('scan.loginTitle')} title={t('scan.loginRequired')}>
      <WebLogin />
    </SignedOutGate>
  )
}

function WebLogin() {
  const { t } = useTranslation()
  // `scanning` starts as true, so the scanner opens first. Closing it before a code was found
  // leaves the screen, while an id already found keeps the page open.
  const { sessionId, scanning, onScan, openScanner, closeScanner, leave } = useWebLogin()
  return (
    <Screen edges={['bottom']}>
      <Stack.Screen options={{ title: t('scan.webLoginTitle') }} />
      <ScrollView contentContainerStyle={styles.content}>
        {sessionId === undefined ? (
          <>
            <Body style={styles.instruction}>{t('scan.webLoginInstruction')}</Body>
            <Button title={t('scan.openScanner')} onPress={openScanner} />
          </>
        ) : (
          <Approval sessionId={sessionId} leave={leave} />
        )}
      </ScrollView>
      <QrScanner
        visible={scanning}
        title={t('scan.webLoginTitle')}
        hint={t('scan.loginHint')}
        onScan={onScan}
        onClose={closeScanner}
      />
    </Screen>
  )
}

const styles = StyleSheet.create({
  content: { flexGrow: 1, justifyContent: 'center', gap: spacing.lg, padding: spacing.xl },
  instruction: { textAlign: 'center', lineHeight: 21 },
})
