import { router, Stack, useCanGoBack } from 'expo-router'
import { useHeaderHeight } from 'expo-router/react-navigation'
import { useEffect, useRef, type ReactNode } from 'react'
import { Pressable, ScrollView, StyleSheet, type ScrollViewInstance } from 'react-native'
import { useStepBack } from '#/core/actions/useStepBack'
import { IconClose } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Backdrop } from '#/core/ui/Backdrop'
import { fades } from '#/core/ui/fades'
import { Screen } from '#/core/ui/Screen'

interface AuthPageProps {
  /** Stands in the header. */
  title?: string
  /** How far the glow behind the top reaches down, from the header's lower edge. */
  glow?: number
  /** The error that `children` show at the top: the form scrolls up to it. */
  error: string
  children: ReactNode
}

/** The frame of the sign-in screens: a form that scrolls above the keyboard, and always a way out. */
export function AuthPage({ title = '', glow = 0, error, children }: AuthPageProps) {
  const close = useWayOut()
  const headerHeight = useHeaderHeight()
  const form = useRef<ScrollViewInstance>(null)
  useEffect(() => {
    if (error) form.current?.scrollTo({ y: 0 })
  }, [error])
  return (
    <Screen edges={['bottom']}>
      <Stack.Screen
        options={{
          title,
          ...(close && { headerLeft: () => <CloseButton onPress={close} /> }),
          // The glow begins at the very top, behind the header.
          headerTransparent: true,
          headerStyle: { backgroundColor: 'transparent' },
        }}
      />
      {glow > 0 && <Backdrop height={headerHeight + glow} />}
      <ScrollView
        ref={form}
        keyboardShouldPersistTaps="handled"
        style={{ marginTop: headerHeight }}
        contentContainerStyle={styles.form}
      >
        {children}
      </ScrollView>
    </Screen>
  )
}

/**
 * After the welcome pages there is no screen to go back to: the header's close button and the system's back lead to the
 * tabs. Undefined elsewhere, where the header has its usual arrow.
 */
function useWayOut(): (() => void) | undefined {
  const wayOut = useCanGoBack() ? undefined : toTabs
  useStepBack(wayOut)
  return wayOut
}
const toTabs = () => router.push('/')

function CloseButton({ onPress }: { onPress: () => void }) {
  const { t } = useTranslation()
  return (
    <Pressable role="button" aria-label={t('common.close')} onPress={onPress} style={fades(styles.close)}>
      <IconClose color={colors.text} />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  form: {
    width: '100%',
    maxWidth: 480,
    alignSelf: 'center',
    padding: spacing.xl,
    paddingTop: spacing.sm,
    gap: spacing.lg,
  },
  close: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
})
