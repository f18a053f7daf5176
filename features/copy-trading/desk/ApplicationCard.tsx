/*
 * Shows on the desk how the user stands as a lead trader: an invitation to apply, a notice that
 * the application is pending, or the reason for its rejection. `useApplication` reads the
 * requirements first and the user's profile only once they report an undecided application. The
 * screen and the card can both call the hook, because equal query keys share one cache entry.
 */
import { useQuery } from '@tanstack/react-query'
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Body } from '#/core/ui/text'
import { NO_PROFILE, ownProfileQuery, requirementsQuery } from '#/features/copy-trading/leadQueries'
import { RejectedCard } from '#/features/copy-trading/RejectedCard'

/** The queries that `ApplicationCard` shows. The screen waits for them, too. */
export function useApplication() {
  const signedIn = useSignedIn()
  const requirements = useQuery({ ...requirementsQuery, enabled: signedIn })
  // False while the requirements are still unread, so the profile query starts after them and not
  // beside them.
  const waits = requirements.data?.alreadyApplied === true && !requirements.data.alreadyApproved
  // `signedIn` is asked again here because requirements left in the cache could keep `waits` true
  // after signing out.
  return { requirements, profile: useQuery({ ...ownProfileQuery, enabled: signedIn && waits }) }
}

/** Invites the user to become a lead trader, or tells how the application stands. Lead traders see nothing. */
export function ApplicationCard() {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  const application = useApplication()
  const requirements = application.requirements.data
  const profile = application.profile.data
  // A query that is switched off still hands out cached data, so the sign-in is checked here as
  // well and not just in the hook. Unread requirements show nothing, rather than an invitation
  // that might have to be taken back.
  if (!signedIn || !requirements || requirements.alreadyApproved) return null

  if (!requirements.alreadyApplied)
    return (
      <PressableRow role="link" onPress={() => router.push('/copy-trading/apply')}>
        <Card>
          <Row between style={styles.row}>
            <View style={styles.words}>
              <Body style={styles.title}>{t('copyTrading.cta.becomeTitle')}</Body>
              <Body style={styles.text}>{t('copyTrading.cta.becomeDesc')}</Body>
            </View>
            <Body style={styles.action}>{t('copyTrading.cta.apply')}</Body>
          </Row>
        </Card>
      </PressableRow>
    )
  // From here on the user has applied and isn't approved. While the profile is loading, failed to
  // load or doesn't exist, the card stays away instead of guessing the outcome.
  if (!profile || profile === NO_PROFILE) return null
  if (profile.status === -1) return <RejectedCard reason={profile.remarks} />
  // -1 is handled above and 0 is pending; with any other status the card shows nothing.
  if (profile.status !== 0) return null
  return (
    <Card style={[styles.words, styles.gold]}>
      <Body style={[styles.title, { color: colors.gold }]}>{t('social.copyTrading.cta.pendingTitle')}</Body>
      <Body style={styles.text}>{t('social.copyTrading.cta.pendingDesc')}</Body>
    </Card>
  )
}

const styles = StyleSheet.create({
  row: { gap: spacing.md },
  words: { flexShrink: 1, gap: 4 },
  gold: { borderWidth: 1, borderColor: colors.gold },
  title: { fontFamily: type.sansBold, fontSize: 15 },
  text: { color: colors.textSecondary, fontSize: 13, lineHeight: 19 },
  action: { color: colors.green, fontFamily: type.sansBold },
})
