/*
 * Lets a signed-in user see and edit their own lead trader profile. `OwnProfile` reads the record
 * and picks one of four views: an invitation to apply, the form, a loading state or a failure with
 * a retry.
 */
import { useQuery } from '@tanstack/react-query'
import { router } from 'expo-router'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { useTranslation } from '#/core/texts/i18n'
import { Button } from '#/core/ui/Button'
import { isUnread } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { Loading } from '#/core/ui/states'
import { NO_PROFILE, ownProfileQuery } from '#/features/copy-trading/leadQueries'
import { Message } from '#/features/copy-trading/Message'
import { ProfileForm } from './ProfileForm'

export function MyTraderProfileScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate
      variant="trade"
      headerTitle={t('social.copyTrading.profile.title')}
      title={t('copyTrading.profile.loginTitle')}
    >
      <Screen edges={['bottom']}>
        <OwnProfile />
      </Screen>
    </SignedOutGate>
  )
}

function OwnProfile() {
  const { t } = useTranslation()
  const query = useQuery(ownProfileQuery)
  const { data } = query
  // Has to come before the check for `data`: `NO_PROFILE` is a non-empty string, so it would pass
  // as a record and reach the form.
  if (data === NO_PROFILE)
    return (
      <Message title={t('copyTrading.profile.notTraderTitle')} text={t('copyTrading.profile.notTraderBody')}>
        <Button
          title={t('copyTrading.profile.applyNow')}
          onPress={() => router.push('/copy-trading/apply')}
        />
        <Button
          variant="outline"
          title={t('copyTrading.profile.discover')}
          onPress={() => router.push('/copy-trading')}
        />
      </Message>
    )
  // Data goes before the state of the query. When a later refetch fails, the form stays with the
  // last record and the user's draft isn't lost.
  if (data) return <ProfileForm record={data} />
  if (!isUnread(query)) return <Loading />
  return (
    <Message title={t('copyTrading.profile.loadFailedTitle')} text={t('copyTrading.profile.loadFailedBody')}>
      <Button variant="outline" title={t('common.retry')} onPress={() => void query.refetch()} />
    </Message>
  )
}
