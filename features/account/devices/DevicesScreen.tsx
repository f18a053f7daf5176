/*
 * Lists the log-ins of the account and lets the user end one of them or all others. The outer
 * screen refreshes the same `sessionsQuery` on a pull that `Devices` reads, so a pull updates the
 * list. `Sessions` splits the answer into active and inactive ones and gives every card the same
 * `logOut`, which ties their buttons together.
 */
import { useQuery } from '@tanstack/react-query'
import { StyleSheet, View } from 'react-native'
import { FirstRows } from '#/core/lists/FirstRows'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card } from '#/core/ui/layout'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { Empty } from '#/core/ui/states'
import { Label } from '#/core/ui/text'
import { AccountPage } from '#/features/account/AccountPage'
import { sessionsQuery } from '#/features/account/accountQueries'
import { SessionCard } from './SessionCard'
import { splitSessions, type DeviceSession } from './sessionRules'
import { useLogOutDevices } from './useLogOutDevices'

export function DevicesScreen() {
  const { t } = useTranslation()
  return (
    <AccountPage
      readsUser={false}
      title={t('account.devices.title')}
      signedOut={t('mobile.devices.loginTitle')}
      refreshControl={usePullToRefresh([sessionsQuery])}
    >
      <Label>{t('account.devices.subtitle')}</Label>
      <Devices />
    </AccountPage>
  )
}

function Devices() {
  const { t } = useTranslation()
  // The time of the last successful answer serves as `now` below. Activity is thus judged as of
  // the moment the data came in, and a later render of the same data can't turn an active session
  // into a recent one.
  const query = useQuery(sessionsQuery)
  return (
    <QueryView
      query={query}
      failedText={t('account.devices.loadError')}
      empty={
        <Card>
          <Empty text={t('account.devices.empty')} />
        </Card>
      }
    >
      {(sessions) => <Sessions sessions={sessions} now={query.dataUpdatedAt} />}
    </QueryView>
  )
}

function Sessions({ sessions, now }: { sessions: DeviceSession[]; now: number }) {
  const { t } = useTranslation()
  // Called once for the whole list: with a call in each card, one card wouldn't know that another
  // is busy.
  const logOut = useLogOutDevices()
  const { active, inactive } = splitSessions(sessions, now)
  // A session may come without a `jti`; its index then serves as the key.
  const card = (session: DeviceSession, index: number) => (
    <SessionCard key={session.jti ?? index} session={session} now={now} logOut={logOut} />
  )
  // The group of inactive sessions, heading included, appears only if there are any. The button to
  // log out the others looks at all sessions, not just the active ones, and a session whose
  // `current` is missing counts as another device. Only when every session is marked as this
  // phone's does the note take its place.
  return (
    <>
      <FirstRows items={active}>{card}</FirstRows>
      {inactive.length > 0 && (
        <View style={styles.inactive}>
          <Label>{t('account.devices.inactiveGroup')}</Label>
          <FirstRows items={inactive}>{card}</FirstRows>
        </View>
      )}
      {sessions.some(({ current }) => current !== true) ? (
        <Button
          variant="danger"
          title={t('account.devices.logoutOthers')}
          loading={logOut.endingOthers}
          disabled={logOut.busy}
          onPress={logOut.revokeOthers}
        />
      ) : (
        <Label style={styles.alone}>{t('account.devices.noOtherSessions')}</Label>
      )}
    </>
  )
}

const styles = StyleSheet.create({
  inactive: { gap: spacing.lg },
  alone: { textAlign: 'center' },
})
