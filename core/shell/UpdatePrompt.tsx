import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { AppState, StyleSheet, Text, View } from 'react-native'
import { onBack } from '#/core/platform/back'
import { openLink } from '#/core/platform/links'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { DOWNLOAD_URL, isApkUpdateSupported, isUpdateAvailable } from './appUpdate'

/** Offers a newer build after the start and on each return to the app, until the user says "Later". */
export function UpdatePrompt() {
  const [dismissed, setDismissed] = useState(false)
  const [visible, setVisible] = useState(false)

  useEffect(() => {
    if (dismissed || !isApkUpdateSupported('android')) return
    let listening = true
    const check = async () => {
      const available = await isUpdateAvailable()
      if (listening) setVisible(available)
    }
    void check()
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active') void check()
    })
    return () => {
      listening = false
      subscription.remove()
    }
  }, [dismissed])

  if (dismissed || !visible) return null
  return <UpdateCard onLater={() => setDismissed(true)} />
}

function UpdateCard({ onLater }: { onLater(): void }) {
  const { t } = useTranslation()
  useEffect(
    () =>
      onBack(() => {
        onLater()
        return true
      }),
    [onLater],
  )
  return (
    <View style={styles.backdrop} role="dialog" aria-modal aria-labelledby="update-title">
      <View style={styles.card}>
        <Text nativeID="update-title" role="heading" style={styles.title} maxFontSizeMultiplier={1.3}>
          {t('common.appUpdate.title', 'Update available')}
        </Text>
        <Text style={styles.body} maxFontSizeMultiplier={1.3}>
          {t(
            'common.appUpdate.body',
            'A new version of the app is ready. Update to keep chat images, payment proofs and other features working.',
          )}
        </Text>
        <Button
          title={t('common.appUpdate.update', 'Update now')}
          onPress={() => void openLink(DOWNLOAD_URL).catch(() => {})}
        />
        <Button variant="ghost" title={t('common.appUpdate.later', 'Later')} onPress={onLater} />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  backdrop: {
    ...StyleSheet.absoluteFill,
    padding: spacing.lg,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
  },
  card: {
    width: '100%',
    maxWidth: 420,
    padding: spacing.lg,
    gap: spacing.md,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.lg,
    backgroundColor: colors.card,
  },
  title: { fontSize: 18, fontWeight: '700', color: colors.text },
  body: { fontSize: 14, lineHeight: 20, color: colors.textMuted },
})
