/*
 * Opens the page of the trader named in the route. The inner screen reads the profile and decides
 * between page, loading or error view, and 'not found'. Once there is a profile, Trader adds the
 * history and the user's own copies, and connects the bar to the hooks that start and stop
 * copying.
 */
import { useQuery } from '@tanstack/react-query'
import { router, Stack, useLocalSearchParams } from 'expo-router'
import { ScrollView, StyleSheet, View } from 'react-native'
import { isRefused } from '#/core/api/failure'
import { SuspendedSectionGate } from '#/core/gates/suspended'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { Label, Title } from '#/core/ui/text'
import { nameOf } from '#/features/copy-trading/copyFigures'
import { followingQuery, useFollowing } from '#/features/copy-trading/copyQueries'
import { isCopying } from '#/features/copy-trading/copyRows'
import { useCopying } from '#/features/copy-trading/join/useCopying'
import { useUnfollow } from '#/features/copy-trading/unfollow/useUnfollow'
import { CopyBar } from './CopyBar'
import { TraderDetails } from './TraderDetails'
import { ProfitCard, TraderHead } from './TraderHead'
import { traderHistoryQuery, traderQuery } from './traderQueries'
import { asCopyTrader, NO_HISTORY, type TraderProfileData } from './traderRows'

/**
 * The hooks sit in an inner component, so no query starts here unless the gate renders its
 * children.
 */
export function TraderProfileScreen() {
  return (
    <SuspendedSectionGate>
      <TraderProfileScreenInner />
    </SuspendedSectionGate>
  )
}

function TraderProfileScreenInner() {
  const { t } = useTranslation()
  const { id } = useLocalSearchParams()
  // A route parameter can be missing or a list. Both become '', which keeps the queries disabled
  // and leads to 'not found'.
  const traderId = typeof id === 'string' ? id : ''
  const query = useQuery(traderQuery(traderId))
  // undefined means that nothing has been read yet, null that the server answered without a
  // trader. Data is checked first, so a failed refetch keeps the page. A refusal on the first read
  // counts as 'not found'; other errors go to QueryView.
  const { data: profile } = query
  return (
    <Screen edges={[]} belowBar>
      <Stack.Screen options={{ title: profile?.nickname || t('copyTrading.profile.title') }} />
      {profile ? (
        <Trader traderId={traderId} profile={profile} />
      ) : traderId !== '' && profile === undefined && !isRefused(query.error) ? (
        <QueryView alone query={query} />
      ) : (
        <View style={styles.missing}>
          <Title>{t('copyTrading.profile.notFound')}</Title>
          <Button
            variant="outline"
            size="sm"
            title={t('common.back')}
            onPress={() => (router.canGoBack() ? router.back() : router.replace('/copy-trading'))}
          />
        </View>
      )}
    </Screen>
  )
}

/**
 * Mounted only with a profile, so its hooks need no case for a missing one.
 */
function Trader({ traderId, profile }: { traderId: string; profile: TraderProfileData }) {
  const { t } = useTranslation()
  // The history is optional: while it loads or after it fails, the page shows without a chart.
  const history = useQuery(traderHistoryQuery(traderId)).data ?? NO_HISTORY
  // An entry in the list is not enough, since isCopying must hold as well. The id compared is the
  // one from the profile, not the text of the route.
  const follow = useFollowing().data?.find((one) => one.traderId === profile.id && isCopying(one))
  // The hook owns the sheet, so copying.sheet has to be rendered below, or onCopy would have
  // nothing to show.
  const copying = useCopying()
  const stop = useUnfollow(follow, nameOf(profile.nickname, profile.id, t))
  const refreshControl = usePullToRefresh([
    traderQuery(traderId),
    traderHistoryQuery(traderId),
    followingQuery,
  ])
  return (
    <>
      <ScrollView refreshControl={refreshControl} contentContainerStyle={styles.content}>
        <TraderHead profile={profile} />
        <ProfitCard profile={profile} history={history} />
        <TraderDetails profile={profile} history={history} />
        <Label style={styles.note}>{t('copyTrading.desk.disclaimer')}</Label>
      </ScrollView>
      <CopyBar
        profile={profile}
        copying={follow !== undefined}
        busy={stop.busy}
        onCopy={() => copying.copy(asCopyTrader(profile, history))}
        onUnfollow={stop.unfollow}
      />
      {copying.sheet}
    </>
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.lg },
  missing: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: spacing.lg, padding: spacing.xl },
  note: { lineHeight: 17, letterSpacing: 0 },
})
