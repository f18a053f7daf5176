/*
 * Puts the reward shop together from three separate reads: the items, the user's points and the
 * user's past redemptions. The points go down into each `ItemCard`, which judges by them what can
 * be afforded, while the history is listed below the items. The reads fail apart from each other:
 * trouble with the points or the history shows one notice with a retry, and the items can still be
 * seen. Pulling down refreshes all three.
 */
import { useQuery } from '@tanstack/react-query'
import { Stack } from 'expo-router'
import { ScrollView, StyleSheet, View } from 'react-native'
import { closedReason } from '#/core/api/failure'
import { fmtAmount } from '#/core/format/numbers'
import { mediumMoment, writeMoment } from '#/core/format/time'
import { LoginCard } from '#/core/gates/LoginCard'
import { useIsSuspended } from '#/core/gates/suspended'
import { useSignedIn } from '#/core/session/session'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { isUnread, QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { SkeletonList } from '#/core/ui/Skeleton'
import { GoldNote, LoadFailed } from '#/core/ui/states'
import { Body, Label, Num, Title } from '#/core/ui/text'
import { ItemCard } from './ItemCard'
import { pointsQuery, redemptionsQuery, shopQuery } from './shopQueries'
import type { Redemption } from './shopRecords'

export function RewardShopScreen() {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  // Needed here just for the notice. The cards learn of a suspension through `useRedeem`, which
  // locks their buttons, so it isn't handed down to them.
  const suspended = useIsSuspended()
  // `enabled` is compared with false further down, so the notice of a closed shop stays away while
  // the answer is still undefined. A closed shop keeps its items on view with locked buttons. If
  // it has none, the "no items" text is left out too, since `isEmpty` asks for an open shop.
  const shop = useQuery(shopQuery)
  // The points and the history share one failure notice. It gives the reason of the points first,
  // and its retry reads both again, even if one of them was fine.
  const balance = useAccountQuery(pointsQuery)
  const history = useAccountQuery(redemptionsQuery)
  // After a failed read the points aren't known: the last ones may have been spent since.
  const points = balance.isError ? undefined : balance.data
  // Before the first answer this is an empty list, which hides the whole history section, heading
  // included. Unlike the points, rows still held after a failed read stay on view, since past
  // redemptions remain true.
  const redemptions = history.data ?? []
  const refreshControl = usePullToRefresh([shopQuery, pointsQuery, redemptionsQuery])
  return (
    <Screen edges={['bottom']}>
      <Stack.Screen options={{ title: t('earn.rewardShop.title') }} />
      <ScrollView refreshControl={refreshControl} contentContainerStyle={styles.content}>
        {signedIn ? (
          <Card style={styles.points}>
            <Label>{t('earn.rewardShop.pointsBalance')}</Label>
            <Num fits tone="gold" size={32} weight="700">
              {points === undefined ? '—' : fmtAmount(points)}
            </Num>
          </Card>
        ) : (
          <LoginCard text={t('earn.rewardShop.loginRequired')} />
        )}
        {[balance, history].some((query) => query.isError || isUnread(query)) && (
          <LoadFailed
            text={closedReason(balance.error ?? history.error)}
            retrying={balance.isFetching || history.isFetching}
            onRetry={() => void Promise.all([balance.refetch(), history.refetch()])}
          />
        )}
        {suspended && (
          <View testID="reward-shop-suspended">
            <GoldNote text={t('account.suspended.rewardShopRedeemUnavailable')} />
          </View>
        )}
        {shop.data?.enabled === false && (
          <Card style={styles.closed}>
            <Body style={styles.gold}>{t('earn.rewardShop.shopDisabled')}</Body>
          </Card>
        )}
        <QueryView
          query={shop}
          loading={<SkeletonList flush rows={4} />}
          isEmpty={({ enabled, items }) => enabled && items.length === 0}
          empty={t('earn.rewardShop.noItems')}
        >
          {({ enabled, items }) =>
            items.map((item) => <ItemCard key={item.id} item={item} points={points} shopOpen={enabled} />)
          }
        </QueryView>
        {redemptions.length > 0 && <Redemptions redemptions={redemptions} />}
      </ScrollView>
    </Screen>
  )
}

/**
 * Lists past redemptions. The caller leaves it out for an empty list, so the heading never stands
 * alone. The plus and minus signs are written here, as the records hold bare amounts, and the
 * status appears in the server's own words.
 */
function Redemptions({ redemptions }: { redemptions: Redemption[] }) {
  const { t } = useTranslation()
  return (
    <>
      <Title style={styles.heading}>{t('earn.rewardShop.historyTitle')}</Title>
      {redemptions.map(({ id, title, amount, coin, createdAt, pointsSpent, status }) => (
        <Card key={id} style={styles.redemption}>
          <Row between style={styles.row}>
            <Body numberOfLines={1} style={styles.name}>
              {title}
            </Body>
            <Num tone="up">
              +{fmtAmount(amount)} {coin}
            </Num>
          </Row>
          <Row between style={styles.row}>
            <Label style={styles.shrinks}>{writeMoment(createdAt, mediumMoment)}</Label>
            <Label>
              −{fmtAmount(pointsSpent)} · {status}
            </Label>
          </Row>
        </Card>
      ))}
    </>
  )
}

/**
 * `name` takes the width that is left and may shrink below its text, so a long title is cut off
 * and the amount beside it keeps its place.
 */
const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.md },
  points: { gap: 4 },
  closed: { backgroundColor: colors.goldMuted },
  gold: { color: colors.gold },
  heading: { marginTop: spacing.sm },
  redemption: { gap: 6, padding: spacing.md },
  row: { gap: spacing.md },
  name: { flex: 1, minWidth: 0, fontFamily: type.sansBold },
  shrinks: { flexShrink: 1 },
})
