/*
 * Previews the user's own P2P ads inside the merchant dashboard. The account query feeds a
 * QueryView, which hands the loaded ads to a render function that draws the first few as AdLines.
 * Each ad gets its own useOwnAd, so switching it on or off and the busy state belong to that ad,
 * while editing goes to the post-ad screen with the ad's id. The rest of the ads are reached
 * through the link in the head.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { fmtAmount, fmtCoins } from '#/core/format/numbers'
import { IconEdit, IconPause, IconPlay } from '#/core/icons/icons'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { bothInReadingOrder } from '#/core/texts/readingOrder'
import { colors, spacing } from '#/core/theme/theme'
import { LabelValueTable } from '#/core/ui/LabelValueTable'
import { Card, Divider, Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Empty } from '#/core/ui/states'
import { Title } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { IconAction } from '#/features/p2p/IconAction'
import { useAdPriceText } from '#/features/p2p/market/adPrice'
import { OwnAdHead } from '#/features/p2p/my-ads/OwnAdHead'
import { firstOwnAdsQuery, type OwnAd } from '#/features/p2p/my-ads/ownAds'
import { useOwnAd } from '#/features/p2p/my-ads/useOwnAd'

/**
 * Upper limit for the preview: with 8 ads loaded the first 5 appear in query order, with 3 loaded
 * just those 3.
 */
const SHOWN = 5

export function FirstAds() {
  const { t } = useTranslation()
  const query = useAccountQuery(firstOwnAdsQuery)
  // The divider is drawn before an ad and skipped at index 0, so 5 ads get 4 dividers and none
  // hangs at either end.
  return (
    <Card style={styles.card}>
      <Row between style={styles.head}>
        <Title style={styles.title}>{t('p2p.dashboard.activeAds')}</Title>
        <TextLink title={`${t('p2p.dashboard.viewAll')} ›`} onPress={() => router.push('/p2p/my-ads')} />
      </Row>
      <QueryView
        query={query}
        failedText={t('p2p.myAds.loadFailed')}
        empty={
          <Empty
            text={t('p2p.dashboard.noAds')}
            actionLabel={t('p2p.dashboard.createFirstAd')}
            onAction={() => router.push('/p2p/post-ad')}
          />
        }
      >
        {(ads) =>
          ads.slice(0, SHOWN).map((ad, index) => (
            <View key={ad.id} style={styles.ad}>
              {index > 0 && <Divider />}
              <AdLines ad={ad} />
            </View>
          ))
        }
      </QueryView>
    </Card>
  )
}

/**
 * A component of its own rather than inline JSX in the map, because it calls hooks for each ad and
 * the number of ads can change between renders.
 */
function AdLines({ ad }: { ad: OwnAd }) {
  const { t } = useTranslation()
  const priceText = useAdPriceText()
  // While busy is true the on/off action is disabled, which keeps a second tap from calling toggle
  // again; editing stays possible.
  const { busy, toggle } = useOwnAd(ad)
  const { id, isOnline, coin, fiat } = ad
  // Coin and price tell one ad's icon buttons from the next one's, since the labels themselves are
  // the same for each ad.
  const of = `${coin} ${priceText(ad)}`
  return (
    <>
      <Row between>
        <OwnAdHead ad={ad} />
        <Row style={styles.actions}>
          <IconAction
            Icon={isOnline ? IconPause : IconPlay}
            color={isOnline ? colors.gold : colors.green}
            label={t(isOnline ? 'p2p.dashboard.takeOffline' : 'p2p.dashboard.goOnline')}
            of={of}
            disabled={busy}
            onPress={toggle}
          />
          <IconAction
            Icon={IconEdit}
            label={t('common.edit')}
            of={of}
            onPress={() => router.push(`/p2p/post-ad?id=${id}`)}
          />
        </Row>
      </Row>
      <LabelValueTable
        rows={[
          { label: t('common.price'), value: priceText(ad) },
          {
            label: t('common.available'),
            value: bothInReadingOrder(fmtCoins(ad.surplus, 4), fmtCoins(ad.total, 4)),
          },
          {
            label: t('p2p.dashboard.limit'),
            value: `${fmtAmount(ad.minAmount, 2)} – ${fmtAmount(ad.maxAmount, 2)} ${fiat}`,
          },
        ]}
      />
    </>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.lg },
  head: { gap: spacing.md },
  title: { flexShrink: 1, fontSize: 15 },
  ad: { gap: spacing.md },
  actions: { gap: spacing.sm },
})
