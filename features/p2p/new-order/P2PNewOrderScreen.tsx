/*
 * Reads the ad named in the route and opens the order form on it. The last ad that was read is
 * remembered, so the form outlives the ad's removal. Without an ad to show, the screen says that
 * it wasn't found, or shows the state of the query while there is no answer.
 */
import { useQuery } from '@tanstack/react-query'
import { router, useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import type { ServerRecord } from '#/core/answers/readAnswer'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { isUnread, QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { ErrorBox } from '#/core/ui/states'
import { adQuery } from '#/features/p2p/market/adRecord'
import { NewOrderForm } from './NewOrderForm'
import { mapOrderAd, type OrderAd } from './newOrderRules'

/** Not written inside `useQuery`: an unchanged ad has to stay the same object, since it is compared with `known`. */
const readOrderAd = (ad: ServerRecord | null) => ad && mapOrderAd(ad)

/** Takes up somebody's offer. */
export function P2PNewOrderScreen() {
  const { t } = useTranslation()
  const { adId = '' } = useLocalSearchParams<{ adId?: string }>()
  const query = useQuery({ ...adQuery(adId), select: readOrderAd })
  const [known, setKnown] = useState<OrderAd>()
  // Set while rendering, so React renders again at once with the new value. The comparison ends
  // that: on the next pass both are the same object.
  if (query.data && query.data !== known) setKnown(query.data)
  // Null is an answer, the ad doesn't exist; undefined means that nothing has been read yet.
  const isGone = query.data === null
  // When the ad is gone, its form stays: it may hold an order that has gone through.
  const ad = isGone ? known : query.data
  const title = ad
    ? t(ad.isForBuyers ? 'p2p.orderNew.buyTitle' : 'p2p.orderNew.sellTitle', { coin: ad.coin })
    : t('p2p.orderNew.orderBadge')
  const back = (
    <Button
      variant="outline"
      title={t('p2p.orderNew.backToMarket')}
      onPress={() => router.dismissTo('/p2p')}
    />
  )
  const notFound = (
    <>
      <ErrorBox text={t('p2p.orderNew.adNotFound')} />
      {back}
    </>
  )
  // The key ties the form state to one ad: another id starts an empty form, while new figures for
  // the same ad keep what was typed. A route without an id goes straight to the not-found text.
  return (
    <SignedOutGate variant="p2p" headerTitle={title} title={t('p2p.sheet.loginRequired')}>
      <Screen edges={['bottom']}>
        {ad ? (
          <NewOrderForm key={ad.id} ad={ad} notFound={isGone && notFound} />
        ) : isGone || adId === '' ? (
          <View style={styles.notThere}>{notFound}</View>
        ) : (
          <View style={styles.notThere}>
            <QueryView query={query} reasonOr={t('p2p.orderNew.loadError')} />
            {isUnread(query) && back}
          </View>
        )}
      </Screen>
    </SignedOutGate>
  )
}

const styles = StyleSheet.create({ notThere: { padding: spacing.lg, gap: spacing.md } })
