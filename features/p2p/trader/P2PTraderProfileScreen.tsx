/*
 * Opens a trader's profile from the `uid` in the route. The inner screen reads the trader and
 * shows the loading or failed state until there is a record, then hands over to `Profile`, which
 * puts the identity and figures above two tabs, ads and reviews. The ads come with the trader's
 * record, while the reviews are a paged query of their own.
 */
import { useQuery } from '@tanstack/react-query'
import { Stack, useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { SuspendedSectionGate } from '#/core/gates/suspended'
import { Segmented } from '#/core/inputs/Segmented'
import { useLongList } from '#/core/lists/useLongList'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { Empty } from '#/core/ui/states'
import { P2PPage } from '#/features/p2p/P2PPage'
import { IdentityCard } from './IdentityCard'
import { ProfileAdCard } from './ProfileAdCard'
import { Reviews } from './Reviews'
import { StatsCard } from './StatsCard'
import { blockedUsersQuery, reviewsQuery, traderQuery } from './traderQueries'
import type { P2PTraderProfile } from './traderRecord'

export const P2PTraderProfileScreen = () => (
  <SuspendedSectionGate>
    <P2PTraderProfileScreenInner />
  </SuspendedSectionGate>
)

function P2PTraderProfileScreenInner() {
  const { t } = useTranslation()
  const { uid } = useLocalSearchParams<{ uid: string }>()
  const query = useQuery(traderQuery(uid))
  // Data is tested before anything else, so a refetch that fails leaves the profile already read
  // on the screen.
  if (query.data) return <Profile reference={uid} trader={query.data} />
  return (
    <Screen edges={['bottom']} style={styles.content}>
      <Stack.Screen options={{ title: t('p2p.trader.traderFallback') }} />
      <QueryView query={query} reasonOr={t('p2p.trader.loadFailed')} />
    </Screen>
  )
}

/** Who a trader is, what they offer, and what others say of them. */
function Profile({ reference, trader }: { reference: string; trader: P2PTraderProfile }) {
  const { t } = useTranslation()
  const [tab, setTab] = useState<'ads' | 'reviews'>('ads')
  // Read here and not within the reviews tab, because the tab's label needs the total while the
  // ads are still showing. Switching tabs also keeps the pages loaded so far.
  const reviews = useLongList(reviewsQuery(reference))
  // One pull covers the three queries behind this page, the blocked list included, as the block
  // button depends on more than the trader's record.
  const pull = usePullToRefresh([traderQuery(reference), blockedUsersQuery, reviewsQuery(reference)])
  const { activeAds } = trader
  // The total comes from the first page and not from the rows loaded: with 10 of 37 read the label
  // ends in ` (37)`. Until the first page arrives there is no number, rather than a misleading 0.
  const count = reviews.data ? ` (${reviews.data.pages[0]?.total ?? 0})` : ''
  return (
    <P2PPage title={trader.name || t('p2p.trader.traderFallback')}>
      <ScrollView refreshControl={pull} contentContainerStyle={styles.content}>
        <IdentityCard reference={reference} trader={trader} />
        <StatsCard trader={trader} />
        <Segmented
          value={tab}
          onChange={setTab}
          options={[
            { value: 'ads', label: `${t('p2p.trader.tab.activeAds')} (${activeAds.length})` },
            { value: 'reviews', label: t('p2p.trader.tab.reviews') + count },
          ]}
        />
        {tab === 'reviews' ? (
          <Reviews query={reviews} />
        ) : activeAds.length === 0 ? (
          <Empty text={t('p2p.trader.noActiveAds')} />
        ) : (
          activeAds.map((ad) => <ProfileAdCard key={ad.reference} ad={ad} />)
        )}
      </ScrollView>
    </P2PPage>
  )
}

const styles = StyleSheet.create({ content: { padding: spacing.lg, gap: spacing.md } })
