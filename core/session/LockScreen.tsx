/*
 * Draws a full-size cover with a PIN keypad and, where biometrics are available, a key that asks
 * for them. On mount it looks for biometrics and, if there are any, asks for them at once. The
 * prompt and the keypad both end in the store's `unlock`. The digits stay in `PinEntry` and are
 * compared in `verifyPin`, so the state here is just the error text and whether to offer
 * biometrics.
 */
import { useEffect, useState } from 'react'
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native'
import { IconFingerprint, IconShield } from '#/core/icons/icons'
import { StatusIcons } from '#/core/overlays/StatusIcons'
import { leaveOnBack } from '#/core/platform/back'
import { askBiometrics, hasBiometrics } from '#/core/platform/biometrics'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Disc } from '#/core/ui/layout'
import { Text } from '#/core/ui/text'
import { useInsets } from '#/core/ui/useInsets'
import { useAppLock } from './appLock'
import { PadKey, PinEntry } from './PinPad'

/** Covers the whole app until the right PIN, or the owner's fingerprint or face. */
export function LockScreen() {
  const { t } = useTranslation()
  const { top, bottom } = useInsets()
  const verifyPin = useAppLock((state) => state.verifyPin)
  const unlock = useAppLock((state) => state.unlock)
  const [error, setError] = useState<string>()
  const [biometrics, setBiometrics] = useState(false)

  const recognise = async () => {
    const asked = askBiometrics(t('account.appLock.biometricPrompt'), t('account.appLock.usePin'))
    // Cancelled, failed or broken: the keypad is still there.
    if (await asked.catch(() => false)) unlock()
  }

  // The function that `leaveOnBack` returns goes to React as the cleanup, so its hold on the back
  // button ends with this screen.
  useEffect(() => {
    Keyboard.dismiss()
    return leaveOnBack()
  }, [])

  useEffect(() => {
    let shown = true
    hasBiometrics()
      .then((available) => {
        // The PIN may have opened the lock before this answer comes. Without the check the prompt
        // would then appear over the unlocked app.
        if (!shown || !available) return
        setBiometrics(true)
        void recognise()
      })
      .catch(() => {})
    return () => {
      shown = false
    }
    // Biometrics are asked for once each time the lock engages.
    // eslint-disable-next-line react/exhaustive-deps
  }, [])

  // `PinEntry` waits for this before it clears the dots and takes keys again. `verifyPin` also
  // gives false when the store can't be read, so that shows as a wrong PIN too. The message goes
  // with the next key, through `onKey`.
  async function handleComplete(pin: string) {
    if (await verifyPin(pin)) unlock()
    else setError(t('account.appLock.wrongPin'))
  }

  return (
    <View style={styles.cover}>
      <StatusIcons />
      {/* In split screen, the last row of keys has to be reachable. */}
      <ScrollView style={{ marginTop: top, marginBottom: bottom }} contentContainerStyle={styles.content}>
        <View style={styles.hero}>
          <Disc size={72} style={styles.badge}>
            <IconShield size={34} color={colors.green} />
          </Disc>
          <Text style={styles.title} role="heading">
            {t('account.appLock.lockTitle')}
          </Text>
          <Text style={styles.subtitle}>
            {biometrics ? t('account.appLock.lockSubtitleBio') : t('account.appLock.lockSubtitle')}
          </Text>
        </View>
        <PinEntry
          handleComplete={handleComplete}
          onKey={() => setError(undefined)}
          bottomLeft={
            biometrics && (
              <PadKey onPress={() => void recognise()} label={t('account.appLock.useBiometrics')}>
                <IconFingerprint size={26} color={colors.green} />
              </PadKey>
            )
          }
        >
          <Text style={styles.error} accessibilityLiveRegion="assertive">
            {error ?? ' '}
          </Text>
        </PinEntry>
      </ScrollView>
    </View>
  )
}

/**
 * The error line holds a space when empty and has a minimum height, so the keys don't jump when a
 * message comes.
 */
const styles = StyleSheet.create({
  cover: { ...StyleSheet.absoluteFill, zIndex: 1000, backgroundColor: colors.bg },
  content: { flexGrow: 1, justifyContent: 'center', padding: spacing.xl },
  hero: { alignItems: 'center', gap: spacing.md, marginBottom: spacing.xl },
  badge: { marginBottom: spacing.sm },
  title: {
    fontFamily: type.display,
    fontSize: 18,
    letterSpacing: 0.2,
    textAlign: 'center',
    color: colors.text,
  },
  subtitle: { fontSize: 13, textAlign: 'center', color: colors.textSecondary },
  error: { minHeight: 18, marginBottom: spacing.md, fontSize: 13, textAlign: 'center', color: colors.red },
})
