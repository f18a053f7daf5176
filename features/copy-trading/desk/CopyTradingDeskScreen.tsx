/*
 * Puts together the start screen of copy trading: the user's result, the application card, the
 * featured traders and the latest copied orders. The query hooks run at the top and their results
 * are handed down: Gathered gets them as a group with one skeleton, and inside it a QueryView each
 * handles follows, traders and orders. Whether somebody is signed in picks the hero and decides if
 * the activity section can appear. One useCopying result serves both the podium and the sheet,
 * which is rendered outside the scroll view.
 */
import { useQuery } from '@tanstack/react-query'
import { router } from 'expo-router'
import type { ReactNode } from 'react'
import { Pressable, ScrollView, StyleSheet, View } from 'react-native'
import { IconChevronRight, IconInfo, IconUser } from '#/core/icons/icons'
import { useSignedIn } from '#/core/session/session'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Gathered } from '#/core/ui/Gathered'
import { HeaderButton, HeaderButtons } from '#/core/ui/HeaderButton'
import { Row } from '#/core/ui/layout'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { isUnread, QueryView } from '#/core/ui/QueryView'
import { SkeletonCard, SkeletonList } from '#/core/ui/Skeleton'
import { Label, Title } from '#/core/ui/text'
import { CopyPage } from '#/features/copy-trading/CopyPage'
import {
  copyOrdersQuery,
  followingQuery,
  futuresUsdtQuery,
  tradersQuery,
  useFollowing,
} from '#/features/copy-trading/copyQueries'
import { useCopying } from '#/features/copy-trading/join/useCopying'
import { Podium } from '#/features/copy-trading/Podium'
import { ApplicationCard, useApplication } from './ApplicationCard'
import { CopyActivity } from './CopyActivity'
import { GuideSheet } from './GuideSheet'
import { HeroCard, SignedOutHero } from './HeroCard'
import { useGuide } from './useGuide'

export function CopyTradingDeskScreen() {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  const traders = useQuery(tradersQuery)
  const following = useFollowing()
  const orders = useAccountQuery(copyOrdersQuery)
  // ApplicationCard takes no props, so these two are read here just to let Gathered count them
  // among its queries.
  const { requirements, profile } = useApplication()
  const copying = useCopying()
  // Missing data compares as false, so the guide doesn't open by itself while the follows are
  // still unknown. Only a list that has been read and is empty counts as copying nobody.
  const guide = useGuide(following.data?.length === 0)
  // The futures balance isn't shown on this screen, but the join sheet checks the budget against
  // it, so a pull refreshes it too.
  const refreshControl = usePullToRefresh([tradersQuery, followingQuery, copyOrdersQuery, futuresUsdtQuery])

  // For a signed-in user the activity section stays while the orders are unread or have failed,
  // because its QueryView then needs a place to show that. Orders read as an empty list give 0 >
  // 0, and the section goes away together with its heading and link. The featured section does the
  // same through an empty View.
  return (
    <CopyPage
      title={t('nav.header.items.copyTrading')}
      headerRight={() => (
        <HeaderButtons>
          <HeaderButton Icon={IconInfo} label={t('copyTrading.guide.open')} onPress={guide.show} />
          <HeaderButton
            Icon={IconUser}
            label={t('nav.header.profile')}
            onPress={() => router.push('/copy-trading/my-profile')}
          />
        </HeaderButtons>
      )}
    >
      <Gathered queries={[traders, following, orders, requirements, profile]} loading={<SkeletonList />}>
        <ScrollView refreshControl={refreshControl} contentContainerStyle={styles.content}>
          <Label>{t('copyTrading.desk.subtitle')}</Label>
          {signedIn ? (
            <QueryView query={following} loading={<SkeletonCard height={180} />}>
              {(follows) => <HeroCard follows={follows} orders={orders.data} />}
            </QueryView>
          ) : (
            <SignedOutHero />
          )}
          <ApplicationCard />
          <QueryView query={traders} empty={<View />}>
            {(list) => (
              <Section
                title={t('copyTrading.featured')}
                action={t('copyTrading.desk.seeAll')}
                onPress={() => router.push('/copy-trading/leaderboard')}
              >
                <Podium traders={list} copying={copying} />
              </Section>
            )}
          </QueryView>
          {signedIn && (orders.isError || isUnread(orders) || (orders.data?.length ?? 0) > 0) && (
            <Section
              title={t('copyTrading.desk.activity')}
              action={t('markets.forex.history')}
              onPress={() => router.push('/copy-trading/orders')}
            >
              <QueryView query={orders}>{(list) => <CopyActivity orders={list} />}</QueryView>
            </Section>
          )}
          <Label style={styles.note}>{t('copyTrading.desk.disclaimer')}</Label>
        </ScrollView>
      </Gathered>
      {copying.sheet}
      <GuideSheet visible={guide.open} onClose={guide.close} />
    </CopyPage>
  )
}

interface SectionProps {
  title: string
  /** Text of the link to the whole list. */
  action: string
  /**
   * Runs on a press of the link beside the heading, not of the heading itself or the content.
   */
  onPress: () => void
  children: ReactNode
}
/**
 * The link is a short label with a 14-pixel icon, so hitSlop widens the touch area by 14 on each
 * side without moving the layout.
 */
const Section = ({ title, action, onPress, children }: SectionProps) => (
  <View style={styles.section}>
    <Row between>
      <Title style={styles.heading}>{title}</Title>
      <Pressable role="link" hitSlop={14} onPress={onPress} style={fades(styles.more)}>
        <Label>{action}</Label>
        <IconChevronRight size={14} />
      </Pressable>
    </Row>
    {children}
  </View>
)

const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.lg },
  section: { gap: spacing.md },
  heading: { fontSize: 16 },
  more: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  note: { color: colors.textMuted, lineHeight: 17, letterSpacing: 0 },
})
