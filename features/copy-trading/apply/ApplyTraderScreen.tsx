/*
 * Shows one of five views of the user's application to become a lead trader. The requirements say
 * whether the user has applied or was approved. While an application stands undecided, the user's
 * own profile tells a rejection from one under review. A rejected application goes back into the
 * form as its starting values, and sending the form sets a local flag that switches to the pending
 * message at once.
 */
import { router, type Href } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { isFirstRead, QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { Loading } from '#/core/ui/states'
import { NO_PROFILE, ownProfileQuery, requirementsQuery } from '#/features/copy-trading/leadQueries'
import { Message } from '#/features/copy-trading/Message'
import { ApplyForm } from './ApplyForm'

export function ApplyTraderScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate
      variant="trade"
      headerTitle={t('copyTrading.apply.title')}
      title={t('copyTrading.apply.loginTitle')}
    >
      <Apply />
    </SignedOutGate>
  )
}

function Apply() {
  const { t } = useTranslation()
  const [sent, setSent] = useState(false)
  const requirements = useAccountQuery(requirementsQuery)
  const { data } = requirements

  // Stays false until the requirements are read and after approval, so the profile is consulted
  // just for an application that is still undecided.
  const hasApplied = data?.alreadyApplied === true && !data.alreadyApproved
  const profile = useAccountQuery(ownProfileQuery, hasApplied)
  // `NO_PROFILE` is an answer, not a gap: `own` becomes undefined, but `profile.data` stays set,
  // so the pending message shows rather than the unread view.
  const own = profile.data === NO_PROFILE ? undefined : profile.data
  const rejected = hasApplied && own?.status === -1 ? own : undefined

  // `dismissTo` goes back to the target instead of stacking it on top, so the back gesture doesn't
  // return to the finished form.
  const message = (title: string, text: string, action: string, href: Href) => (
    <Message title={title} text={text}>
      <Button title={action} onPress={() => router.dismissTo(href)} />
    </Message>
  )
  // The order of the branches matters. `sent` comes before the form, since cached answers may
  // still say "rejected" or "not applied" after sending. If the requirements could not be read,
  // the form appears with `requirements` undefined, which `isEligible` counts as met.
  return (
    <Screen edges={['bottom']}>
      {data?.alreadyApproved ? (
        message(
          t('copyTrading.apply.approvedTitle'),
          t('copyTrading.apply.approvedBody'),
          t('copyTrading.apply.goProfile'),
          '/copy-trading/my-profile',
        )
      ) : sent || (hasApplied && profile.data !== undefined && !rejected) ? (
        message(
          t('copyTrading.apply.pendingTitle'),
          t('copyTrading.apply.pendingBody'),
          t('copyTrading.apply.backToDesk'),
          '/copy-trading',
        )
      ) : isFirstRead(requirements) ? (
        <Loading />
      ) : hasApplied && !rejected ? (
        // Only the profile tells whether the application is under review or was rejected.
        <View style={styles.unread}>
          <QueryView query={profile} />
        </View>
      ) : (
        <ApplyForm requirements={data} before={rejected} onSent={() => setSent(true)} />
      )}
    </Screen>
  )
}

const styles = StyleSheet.create({ unread: { padding: spacing.lg } })
