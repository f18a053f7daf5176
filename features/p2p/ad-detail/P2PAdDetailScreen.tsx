/*
 * Loads one ad by the id in the route and shows it as the offer, the trader and the button to take
 * it. The raw ad stays in the query's cache and is mapped to `AdDetail` on reading. Until there is
 * an ad, a plainer screen stands in, with the state of the query or the word that the ad does not
 * exist.
 */
import { useQuery } from '@tanstack/react-query'
import { router, Stack, useLocalSearchParams } from 'expo-router'
import { ScrollView, StyleSheet } from 'react-native'
import { SuspendedSectionGate } from '#/core/gates/suspended'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { isUnread, QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { ErrorBox } from '#/core/ui/states'
import { adQuery } from '#/features/p2p/market/adRecord'
import { P2PPage } from '#/features/p2p/P2PPage'
import { mapAdDetail, type AdDetail } from './adDetail'
import { OfferCards } from './OfferCards'
import { TakeOffer } from './TakeOffer'
import { TraderCard } from './TraderCard'

/**
 * The hooks sit in the inner component, so the ad is asked for only if the gate renders its
 * children.
 */
export const P2PAdDetailScreen = () => (
  <SuspendedSectionGate>
    <P2PAdDetailScreenInner />
  </SuspendedSectionGate>
)

/** One offer in full. Guests can read it, too. */
function P2PAdDetailScreenInner() {
  const { t } = useTranslation()
  const { id } = useLocalSearchParams<{ id: string }>()
  // `ad &&` lets a null pass unmapped; the check for a missing ad below depends on it.
  const query = useQuery({ ...adQuery(id), select: (ad) => ad && mapAdDetail(ad) })
  const title = t('p2p.adDetail.title')
  // Data is tested before errors, so an offer on screen stays when a later refresh fails.
  if (query.data) return <Offer title={title} ad={query.data} queryKey={adQuery(id).queryKey} />
  // Null is an answer, that there is no such ad; undefined means that no answer has come yet.
  const isMissing = query.data === null
  return (
    <Screen edges={['bottom']} style={styles.content}>
      <Stack.Screen options={{ title }} />
      {isMissing ? (
        <ErrorBox text={t('p2p.adDetail.notFound')} />
      ) : (
        <QueryView query={query} reasonOr={t('p2p.adDetail.loadFailed')} />
      )}
      {(isMissing || isUnread(query)) && (
        <Button variant="outline" title={t('p2p.adDetail.browse')} onPress={() => router.push('/p2p')} />
      )}
    </Screen>
  )
}

function Offer({ title, ad, queryKey }: { title: string; ad: AdDetail; queryKey: readonly string[] }) {
  const pull = usePullToRefresh([{ queryKey }])
  return (
    <P2PPage title={title}>
      <ScrollView refreshControl={pull} contentContainerStyle={styles.content}>
        <OfferCards ad={ad} />
        <TraderCard trader={ad.trader} />
        <TakeOffer ad={ad} />
      </ScrollView>
    </P2PPage>
  )
}

const styles = StyleSheet.create({ content: { padding: spacing.lg, gap: spacing.md } })
