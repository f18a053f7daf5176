import { QueryClientProvider } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { queryClient } from '#/core/api/queryClient'
import { OverlayHost } from '#/core/overlays/Overlay'
import { StatusIcons } from '#/core/overlays/StatusIcons'
import { ToastHost } from '#/core/overlays/ToastHost'
import { TouchRest } from '#/core/overlays/TouchRest'
import { setBackground } from '#/core/platform/background'
import { watchCrashes } from '#/core/platform/crashReporter'
import { ReadingDirection } from '#/core/platform/direction'
import { lockPortrait } from '#/core/platform/orientation'
import { restartApp } from '#/core/platform/restart'
import { useAppLock } from '#/core/session/appLock'
import { LockScreen } from '#/core/session/LockScreen'
import { useTranslation } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'
import { Behind } from '#/core/ui/Behind'
import { ErrorBoundary } from '#/core/ui/ErrorBoundary'
import { FirstRunGate } from './FirstRunGate'
import { forgetPreparation, isPrepared, prepare } from './preparation'
import { RootStack } from './RootStack'
import { UpdatePrompt } from './UpdatePrompt'

/**
 * What every screen lives in. From bottom to top: the screens, what they open over themselves, the update card, the
 * lock, the notices.
 */
export const RootLayout = watchCrashes(function RootLayout() {
  const booted = useBoot()
  const { t } = useTranslation()
  const locked = useAppLock((lock) => lock.enabled && lock.locked)
  const away = useAppLock((lock) => lock.enabled && lock.away)

  if (!booted)
    return (
      <View style={styles.starting}>
        <StatusIcons />
        <ActivityIndicator accessibilityLabel={t('common.loading')} size="large" color={colors.green} />
      </View>
    )
  return (
    <ErrorBoundary
      leaveLabel={t('common.errorPage.goHome')}
      onLeave={() => void restartApp('The app could not be drawn')}
    >
      <ReadingDirection>
        <QueryClientProvider client={queryClient}>
          <StatusIcons />
          <Behind covered={locked}>
            <OverlayHost>
              <OverlayHost>
                <RootStack />
                <FirstRunGate />
              </OverlayHost>
              <UpdatePrompt />
            </OverlayHost>
          </Behind>
          {/* On return, Android first draws what was there: without this, a moment of the balances before the lock. */}
          {away && <View style={styles.cover} />}
          {locked && <LockScreen />}
          <TouchRest top={locked ? 'lock' : undefined} />
          <ToastHost />
        </QueryClientProvider>
      </ReadingDirection>
    </ErrorBoundary>
  )
})

/** True once the stored settings and the fonts are there, or failed to come. */
function useBoot(): boolean {
  const [booted, setBooted] = useState(isPrepared)

  useEffect(() => {
    void prepare().then(() => setBooted(true))
    lockPortrait().catch(() => {})
    // The theme chosen in the app may be another than the phone's.
    setBackground(colors.bg).catch(() => {})
    return forgetPreparation
  }, [])

  return booted
}

const styles = StyleSheet.create({
  cover: { ...StyleSheet.absoluteFill, backgroundColor: colors.bg },
  starting: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.bg },
})
