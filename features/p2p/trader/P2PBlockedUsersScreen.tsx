/*
 * Lists the traders the signed-in user has blocked, each with a link to the profile and a button
 * to unblock. The gate wraps the list, the list reads the account's query, and each row holds its
 * own `useBlocking`, so one row's button can be busy while the others stay usable. Pulling down
 * refetches the same query.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { numericDay, writeMoment } from '#/core/format/time'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { List } from '#/core/lists/List'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { SkeletonList } from '#/core/ui/Skeleton'
import { Body, Label } from '#/core/ui/text'
import { TraderAvatar } from '#/core/ui/TraderAvatar'
import { P2PPage } from '#/features/p2p/P2PPage'
import { blockedUsersQuery } from './traderQueries'
import type { BlockedUser } from './traderRecord'
import { useBlocking } from './useBlocking'

export function P2PBlockedUsersScreen() {
  const { t } = useTranslation()
  // The query sits in the child component, so its hooks run only when the gate renders its
  // children.
  return (
    <SignedOutGate variant="p2p" headerTitle={t('p2p.blocked.title')} title={t('p2p.blocked.loginTitle')}>
      <BlockedUsers />
    </SignedOutGate>
  )
}

function BlockedUsers() {
  const { t } = useTranslation()
  const query = useAccountQuery(blockedUsersQuery)
  const pull = usePullToRefresh(query.refetch)
  // Without data the list gets an empty array, which brings up the `empty` slot. The `QueryView`
  // there tells the cases apart: still loading, failed, or read and really empty.
  return (
    <P2PPage title={t('p2p.blocked.title')}>
      <List
        items={query.data ?? []}
        keyOf={({ blockedUid }) => blockedUid}
        renderItem={(user) => <BlockedRow user={user} />}
        rowHeight={84}
        refreshControl={pull}
        empty={
          <QueryView
            alone
            query={query}
            loading={<SkeletonList rows={6} />}
            reasonOr={t('p2p.blocked.loadFailed')}
            empty={t('p2p.blocked.empty')}
          />
        }
      />
    </P2PPage>
  )
}

function BlockedRow({ user }: { user: BlockedUser }) {
  const { t } = useTranslation()
  const { blockedUid: uid, blockedName, reason, createdAt } = user
  // The fallback is made once and serves the avatar's letter, the row's text, the button's label
  // and `useBlocking` alike, so a user without a stored name is called the same everywhere.
  const name = blockedName || t('p2p.blocked.userNumber', { uid })
  // `isBlocked` isn't needed here: whoever is in this list is blocked, so the button has one fixed
  // title.
  const { busy, confirmBlockToggle } = useBlocking({ uid, name })
  // The button stands beside the pressable part and not inside it, so that pressing it doesn't
  // also open the profile. Its label adds the name, since the bare title is the same in each row.
  // An empty reason or date leaves out its line.
  return (
    <Row style={styles.row}>
      <PressableRow role="link" onPress={() => router.push(`/p2p/trader/${uid}`)} style={styles.person}>
        <TraderAvatar
          nickname={name.trim()}
          size={40}
          style={styles.letterGround}
          textStyle={styles.letter}
        />
        <View style={styles.words}>
          <Body numberOfLines={1} style={styles.name}>
            {name}
          </Body>
          {reason !== '' && (
            <Label numberOfLines={1}>
              {t('p2p.blocked.reasonLabel')} {reason}
            </Label>
          )}
          {createdAt !== '' && (
            <Label>{t('p2p.blocked.blockedOn', { date: writeMoment(createdAt, numericDay) })}</Label>
          )}
        </View>
      </PressableRow>
      <Button
        size="sm"
        variant="outline"
        title={t('p2p.blocked.unblock')}
        label={`${t('p2p.blocked.unblock')}: ${name}`}
        loading={busy}
        onPress={confirmBlockToggle}
      />
    </Row>
  )
}

const styles = StyleSheet.create({
  row: {
    gap: spacing.md,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  person: { flex: 1, minWidth: 0, flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  letterGround: { backgroundColor: colors.redMuted },
  letter: { color: colors.red },
  words: { flex: 1, minWidth: 0, gap: 2 },
  name: { fontFamily: type.sansBold },
})
