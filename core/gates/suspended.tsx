/*
 * Works out from the session whether the customer is suspended, and shows either a banner with
 * what is still allowed or a notice in place of a whole section. Both depend on one hook that
 * hands the signed-in user to `readSuspension`, so they appear and vanish as the session store
 * changes. Banner and notice each lead on to the support page.
 */
import { router, Stack } from 'expo-router'
import type { ReactNode } from 'react'
import { Pressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'
import { SUSPENSION_GROUP_DEFAULTS, readSuspension } from '#/core/api/suspension'
import { useSession, useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { listText } from '#/core/texts/words'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Announced } from '#/core/ui/Announced'
import { Button } from '#/core/ui/Button'
import { fades } from '#/core/ui/fades'
import { Card } from '#/core/ui/layout'
import { Screen } from '#/core/ui/Screen'
import { Body, Text } from '#/core/ui/text'

/**
 * A user still in the store without a sign-in is passed on as undefined, so a guest isn't treated
 * as suspended. Both hooks run before that choice, because React needs the same hooks in each
 * render.
 */
function useSuspension() {
  const signedIn = useSignedIn()
  const user = useSession((session) => session.user)
  return readSuspension(signedIn ? user : undefined)
}

export function useIsSuspended(): boolean {
  return useSuspension().suspended
}

/** Tells a suspended customer what still works. */
export function SuspendedBanner({ style }: { style?: StyleProp<ViewStyle> }) {
  const { t } = useTranslation()
  const { suspended, allows } = useSuspension()
  if (!suspended) return null
  // Each group has its own text key, and its default wording goes along as the second argument.
  // With no groups the "also allowed" line is left out.
  const allowed = allows.map((group) => t(`account.suspended.${group}`, SUSPENSION_GROUP_DEFAULTS[group]))
  // The tint is the first child, so the words are painted over it.
  return (
    <Announced role="alert" style={[styles.banner, style]}>
      <View style={styles.tint} />
      <Text style={styles.title}>{t('account.suspended.title')}</Text>
      <Text style={styles.text}>{t('account.suspended.always')}</Text>
      {allowed.length > 0 && (
        <Text style={styles.text}>
          {t('account.suspended.alsoAllowed')} {listText(allowed, t)}
        </Text>
      )}
      <Pressable
        role="link"
        hitSlop={10}
        onPress={() => router.push('/support')}
        style={fades(styles.contact)}
      >
        <Text style={styles.contactText}>{t('account.suspended.contact')}</Text>
      </Pressable>
    </Announced>
  )
}

/** Closes a whole section to suspended accounts, whatever else they are allowed. */
export function SuspendedSectionGate({ children }: { children: ReactNode }) {
  // While the notice shows, the children aren't mounted: state they held is lost, and they start
  // afresh when the suspension ends.
  return useIsSuspended() ? <SuspendedSectionNotice /> : children
}

/**
 * Checks nothing itself, so whoever renders it must already know that the account is suspended.
 */
export function SuspendedSectionNotice() {
  const { t } = useTranslation()
  return (
    <Screen edges={['bottom']} style={styles.notice}>
      {/* The navigation bar would stay as the section had set it, even when that is gone. */}
      <Stack.Screen
        options={{
          title: t('account.suspended.title'),
          headerShown: true,
          headerRight: undefined,
        }}
      />
      <Card style={styles.noticeCard}>
        <Body>{t('account.suspended.sectionUnavailable')}</Body>
        <Button title={t('account.suspended.contact')} onPress={() => router.push('/support')} />
      </Card>
    </Screen>
  )
}

/**
 * The contact link is at least 24 high, and its `hitSlop` of 10 above and below makes that 44 to
 * the touch.
 */
const styles = StyleSheet.create({
  banner: {
    gap: 6,
    padding: spacing.md,
    overflow: 'hidden',
    backgroundColor: colors.bg,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.red,
  },
  // Not the banner's own background: see-through, it would turn muddy over the green glow at the top of the tabs.
  tint: { ...StyleSheet.absoluteFill, backgroundColor: colors.redMuted },
  title: { color: colors.red, fontSize: 14, fontWeight: '700' },
  text: { color: colors.text, fontSize: 12, lineHeight: 17 },
  contact: { alignSelf: 'flex-start', minHeight: 24, justifyContent: 'center' },
  contactText: { color: colors.text, fontSize: 12, fontWeight: '700', textDecorationLine: 'underline' },
  notice: { padding: spacing.lg },
  noticeCard: { gap: spacing.lg },
})
