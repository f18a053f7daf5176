/*
 * Assembles the screen on fees and VIP tiers from its cards and holds the data they have in
 * common. The list of tiers and the user's level meet in placeOf, which decides whether there is a
 * progress card and what it aims at. Progress, history and withdrawal fees are read again inside
 * their own cards; here the same queries are handed to Gathered, so that it can follow all of them
 * together.
 */
import { useQuery } from '@tanstack/react-query'
import { Stack } from 'expo-router'
import { ScrollView, StyleSheet, View } from 'react-native'
import { IconBolt, IconCheckCircle, IconCrown, IconStar, IconTrendingDown } from '#/core/icons/icons'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Gathered } from '#/core/ui/Gathered'
import { Card, Disc, Row } from '#/core/ui/layout'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { Screen } from '#/core/ui/Screen'
import { Body, Label, Title } from '#/core/ui/text'
import { DiscountBars } from './DiscountBars'
import { HistoryCard } from './HistoryCard'
import { ProgressCard } from './ProgressCard'
import { tierColor } from './tierLooks'
import { placeOf, vipTierLabel } from './tierRules'
import { TierStructureCard } from './TierStructureCard'
import { ownTierQuery, projectionQuery, tierHistoryQuery, tiersQuery, withdrawFeesQuery } from './vipQueries'
import { WithdrawFees } from './WithdrawFees'

export function VipScreen() {
  const { t } = useTranslation()
  const tiers = useQuery(tiersQuery)
  const ownTier = useAccountQuery(ownTierQuery)
  // Undefined means not known, which differs from level 0, the standard tier.
  const level = ownTier.data?.level
  // The projection and the history are used here for their state, not their data. Equal query keys
  // share one cache entry in TanStack Query, so the cards see the same results.
  const personal = [ownTier, useAccountQuery(projectionQuery), useAccountQuery(tierHistoryQuery)]
  // With tiers 0, 2 and 4, level 2 gives own 2 and next 4, and level 4 has no next. Level 7 is not
  // in the list and gives neither, as does an unknown level; the progress card is then left out.
  const { own, next } = placeOf(tiers.data ?? [], level)
  // Names every query that the cards below read. A card with a further query needs it added here
  // and in Gathered, or pulling down would leave its data as it was.
  const refreshControl = usePullToRefresh([
    tiersQuery,
    withdrawFeesQuery,
    ownTierQuery,
    projectionQuery,
    tierHistoryQuery,
  ])
  // The hook inside the JSX is allowed because it runs on every render, under no condition. The
  // fee bars are held back until there is at least one tier, while the structure card is drawn
  // regardless, since it shows the failure and the retry itself.
  return (
    <Screen edges={['bottom']}>
      <Stack.Screen options={{ title: t('nav.header.items.feesVip') }} />
      <ScrollView refreshControl={refreshControl} contentContainerStyle={styles.content}>
        <Gathered queries={[tiers, useQuery(withdrawFeesQuery), ...personal]}>
          <Hero level={level} />
          {own && <ProgressCard own={own} next={next} />}
          <HistoryCard />
          <TierStructureCard tiers={tiers} ownLevel={level} />
          {tiers.data && tiers.data.length > 0 && (
            <>
              <DiscountBars kind="spotFee" tiers={tiers.data} />
              <DiscountBars kind="futuresFee" tiers={tiers.data} />
            </>
          )}
          <Benefits />
          <WithdrawFees />
        </Gathered>
      </ScrollView>
    </Screen>
  )
}

function Hero({ level }: { level: number | undefined }) {
  const { t } = useTranslation()
  // The comparison with undefined matters: a plain truth test would hide the badge at level 0.
  return (
    <Card style={styles.hero}>
      <Row style={styles.intro}>
        <IconTrendingDown size={24} color={colors.green} />
        <Body style={styles.text}>{t('vip.heroSubtitle')}</Body>
      </Row>
      {level !== undefined && (
        <Row style={styles.badge}>
          <IconCheckCircle size={16} color={colors.green} />
          <Label style={styles.capitals}>{t('content.fees.yourLevel')}</Label>
          <Body style={[styles.bold, { color: tierColor(level) }]}>{vipTierLabel(level, t)}</Body>
        </Row>
      )}
      <Label style={styles.faint}>{t('vip.pullToRefresh')}</Label>
    </Card>
  )
}

/**
 * The name becomes part of the text keys: "Fees" leads to vip.benefitFeesTitle and
 * vip.benefitFeesDesc. A new or renamed entry needs both texts.
 */
const benefits = [
  { Icon: IconTrendingDown, color: colors.green, name: 'Fees' },
  { Icon: IconBolt, color: colors.gold, name: 'Priority' },
  { Icon: IconStar, color: colors.blue, name: 'Support' },
  { Icon: IconCrown, color: colors.purple, name: 'Limits' },
] as const

function Benefits() {
  const { t } = useTranslation()
  // The appended 26 is a hexadecimal alpha, 38 of 255 or about 15 percent. It works only with
  // colours written as # and six digits.
  return (
    <Card style={styles.benefits}>
      <Title style={styles.title}>{t('vip.benefits')}</Title>
      <View style={styles.tiles}>
        {benefits.map(({ Icon, color, name }) => (
          <View key={name} style={styles.tile}>
            <Disc size={38} color={`${color}26`} style={styles.square}>
              <Icon size={22} color={color} />
            </Disc>
            <Body style={styles.bold}>{t(`vip.benefit${name}Title`)}</Body>
            <Label style={styles.note}>{t(`vip.benefit${name}Desc`)}</Label>
          </View>
        ))}
      </View>
    </Card>
  )
}

/**
 * Tiles start at 45 percent so that two and the gap fit in a row, then grow to fill it; at 50
 * percent the gap would force them into one column. The badge aligns itself to the start, or it
 * would stretch across the card.
 */
const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.md },
  hero: { gap: spacing.md },
  intro: { gap: spacing.md, alignItems: 'flex-start' },
  text: { flex: 1, lineHeight: 20 },
  badge: {
    alignSelf: 'flex-start',
    gap: 6,
    paddingHorizontal: spacing.md,
    paddingVertical: 6,
    borderRadius: radius.full,
    backgroundColor: colors.surface,
  },
  capitals: { textTransform: 'uppercase' },
  bold: { fontFamily: type.sansBold },
  faint: { color: colors.textMuted, fontSize: 11 },
  benefits: { gap: spacing.md },
  title: { fontSize: 15 },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md },
  tile: { flexBasis: '45%', flexGrow: 1, gap: 4 },
  square: { borderRadius: radius.md },
  note: { lineHeight: 16 },
})
