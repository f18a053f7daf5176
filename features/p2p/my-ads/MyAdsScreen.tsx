/*
 * Lists the user's own ads, all of them or just those online or offline. `MyAdsScreen` puts the
 * list behind the gate for signed-out users; `MyAds` keeps the chosen filter, asks `ownAdsQuery`
 * for it and hands the rows to `PagedList` as cards. The filter is part of the query's key, so
 * each choice has its own pages.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { Segmented } from '#/core/inputs/Segmented'
import { PagedList } from '#/core/lists/PagedList'
import { useLongList } from '#/core/lists/useLongList'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Empty } from '#/core/ui/states'
import { HeaderAction } from '#/features/p2p/HeaderAction'
import { P2PPage } from '#/features/p2p/P2PPage'
import { OwnAdCard } from './OwnAdCard'
import { ownAdsQuery, type OwnAdsFilter } from './ownAds'

/**
 * `MyAds` is a separate component so that its query hook runs only when the gate renders it.
 */
export function MyAdsScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate variant="p2p" headerTitle={t('p2p.myAds.title')} title={t('p2p.myAds.loginPrompt')}>
      <MyAds />
    </SignedOutGate>
  )
}

/**
 * Shared by the header's button and the empty list; it needs nothing from a render.
 */
const post = () => router.push('/p2p/post-ad')

/** What the user offers on the market. */
function MyAds() {
  const { t } = useTranslation()
  const [filter, setFilter] = useState<OwnAdsFilter>('all')
  const query = useLongList(ownAdsQuery(filter))
  // Stays undefined until a page has arrived, which keeps "not loaded" apart from "no ads". If a
  // new ad lands on top between two requests, row 20 of page 1 comes again as the first of page 2,
  // hence `withoutRepeats` by id below.
  const ads = query.data?.pages.flatMap(({ rows }) => rows)
  return (
    <P2PPage
      title={t('p2p.myAds.title')}
      headerRight={() => <HeaderAction title={t('p2p.myAds.postNew')} onPress={post} />}
    >
      <View style={styles.filter}>
        <Segmented
          value={filter}
          onChange={setFilter}
          options={[
            { value: 'all', label: t('p2p.myAds.filterAll') },
            { value: 'online', label: t('p2p.myAds.online') },
            { value: 'offline', label: t('p2p.myAds.offline') },
          ]}
        />
      </View>
      <PagedList
        query={query}
        items={ads && withoutRepeats(ads, ({ id }) => id)}
        keyOf={({ id }) => id}
        renderItem={(ad) => <OwnAdCard ad={ad} />}
        rowHeight={210}
        choice={filter}
        failedText={t('p2p.myAds.loadFailed')}
        empty={
          <Empty
            title={t('p2p.myAds.empty')}
            text={t('p2p.myAds.emptyDesc')}
            actionLabel={t('p2p.myAds.postFirst')}
            onAction={post}
          />
        }
      />
    </P2PPage>
  )
}

const styles = StyleSheet.create({
  filter: { paddingHorizontal: spacing.lg, paddingTop: spacing.lg, paddingBottom: spacing.md },
})
