/*
 * Gives a signed-in merchant one place for status, bond, trading figures, shortcuts and ads.
 * Dashboard loads the merchant info and passes it to dashboardView, whose result selects either
 * the open dashboard or a centred message saying why it is locked. In the open case the info and
 * the bond card choice go down as props, while the stat tiles and the ad preview read their own
 * queries. Pulling to refresh covers those queries together with the info.
 */
import { router } from 'expo-router'
import { ScrollView, StyleSheet } from 'react-native'
import { readText } from '#/core/answers/readAnswer'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { IconShield } from '#/core/icons/icons'
import { useSession } from '#/core/session/session'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Row } from '#/core/ui/layout'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { SettingsGroup, SettingsRow } from '#/core/ui/SettingsRow'
import { Body, Pill, Title } from '#/core/ui/text'
import { firstOwnAdsQuery } from '#/features/p2p/my-ads/ownAds'
import { P2PPage } from '#/features/p2p/P2PPage'
import { BondCards } from './BondCards'
import { FirstAds } from './FirstAds'
import { merchantInfoQuery, type MerchantInfo } from './merchantInfo'
import { merchantStatsQuery } from './merchantQueries'
import { dashboardView, type DashboardView } from './merchantRules'
import { MerchantStatTiles } from './MerchantStatTiles'

/**
 * The title is handed on because Dashboard passes it to the open page, while the gate needs the
 * same text for its own header.
 */
export function MerchantDashboardScreen() {
  const { t } = useTranslation()
  const title = t('p2p.dashboard.merchantTitle')
  return (
    <SignedOutGate variant="p2p" headerTitle={title} title={t('p2p.merchant.dash.loginTitle')}>
      <Dashboard title={title} />
    </SignedOutGate>
  )
}

function Dashboard({ title }: { title: string }) {
  const query = useAccountQuery(merchantInfoQuery)
  // Stays undefined until the info has arrived. It is worked out anew on each render, so changed
  // info can move the user between the open and the locked view without any extra state.
  const view = query.data && dashboardView(query.data)
  // The check of query.data repeats what view already implies, but TypeScript needs it to accept
  // query.data as a MerchantInfo.
  if (query.data && view?.kind === 'open')
    return <OpenDashboard title={title} info={query.data} bondCard={view.bondCard} />
  // An open view has returned above, so what remains is a locked view or no data yet. In the
  // latter case QueryView gets no children, as there is nothing to draw from an answer here.
  return (
    <Screen edges={['bottom']} style={styles.message}>
      {view && view.kind !== 'open' ? <Locked view={view} /> : <QueryView query={query} />}
    </Screen>
  )
}

/**
 * Takes the two kinds of view besides open. Excluding open from the type lets the compiler treat
 * whatever is not restricted as having isInReview.
 */
function Locked({ view }: { view: Exclude<DashboardView, { kind: 'open' }> }) {
  const { t } = useTranslation()
  const isRestricted = view.kind === 'restricted'
  // Only the view that is not restricted carries isInReview, hence the test of the kind first.
  const isInReview = !isRestricted && view.isInReview
  // Restriction wins over review, and review over the plain invitation to apply. The apply button
  // below follows the same order and appears only in the third case, so neither a restricted user
  // nor one in review is sent to the form from here.
  const [title, text] = isRestricted
    ? [t(`p2p.merchantApply.status${view.restriction}`), t('p2p.merchantApply.restrictedBody')]
    : isInReview
      ? [t('social.copyTrading.cta.pendingTitle'), t('p2p.merchant.dash.pendingDesc')]
      : [t('p2p.merchant.dash.lockedTitle'), t('p2p.merchant.dash.lockedDesc')]
  return (
    <>
      <IconShield size={56} color={isRestricted ? colors.red : colors.gold} />
      <Title style={styles.centred}>{title}</Title>
      <Body style={[styles.centred, styles.text]}>{text}</Body>
      {!isRestricted && !isInReview && (
        <Button
          title={t('p2p.dashboard.applyNow')}
          onPress={() => router.push('/p2p/merchant/apply')}
          style={styles.apply}
        />
      )}
    </>
  )
}

interface OpenDashboardProps {
  title: string
  info: MerchantInfo
  /**
   * Derived from DashboardView, so a change to the possible bond cards reaches this prop without a
   * second edit.
   */
  bondCard: Extract<DashboardView, { kind: 'open' }>['bondCard']
}

/**
 * The bond card does not depend on isMerchant, unlike the head, tiles, links and ads. Someone who
 * is no merchant but has a bondCard therefore still reaches the bond actions.
 */
function OpenDashboard({ title, info, bondCard }: OpenDashboardProps) {
  const { t } = useTranslation()
  // These are the queries shown beneath: the info for this page, the stats for the tiles, and the
  // ads for both the tiles and the preview. A section added with a query of its own needs it
  // listed here to be refreshed by the pull.
  const pull = usePullToRefresh([merchantInfoQuery, merchantStatsQuery, firstOwnAdsQuery])
  return (
    <P2PPage title={title}>
      <ScrollView refreshControl={pull} contentContainerStyle={styles.content}>
        {info.isMerchant && (
          <Card>
            <Row style={styles.head}>
              <IconShield size={22} color={colors.green} />
              <Title style={styles.grows}>
                {t(info.isVerified ? 'p2p.merchant.dash.verified' : 'p2p.merchant.dash.merchantTitle')}
              </Title>
              {info.level > 0 && <Pill text={t('p2p.merchant.dash.level', { n: info.level })} tone="gold" />}
            </Row>
          </Card>
        )}
        {bondCard && <BondCards info={info} card={bondCard} />}
        {info.isMerchant && (
          <>
            <MerchantStatTiles />
            <QuickLinks />
            <FirstAds />
          </>
        )}
      </ScrollView>
    </P2PPage>
  )
}

function QuickLinks() {
  const { t } = useTranslation()
  // Prefers the public id and falls back to the internal one when the first reads as an empty
  // text. If both are empty the profile row is left out, since its route would lack an id.
  // Encoding keeps the value in one path segment: a/b becomes a%2Fb.
  const profile = useSession(({ user }) => readText(user?.publicId) || readText(user?.id))
  return (
    <SettingsGroup>
      <SettingsRow
        label={t('p2p.dashboard.action.paymentMethods')}
        sub={t('p2p.dashboard.action.paymentMethodsHint')}
        onPress={() => router.push('/p2p/payment-methods')}
      />
      {profile !== '' && (
        <SettingsRow
          label={t('p2p.dashboard.action.viewProfile')}
          sub={t('p2p.dashboard.action.viewProfileHint')}
          onPress={() => router.push(`/p2p/trader/${encodeURIComponent(profile)}`)}
        />
      )}
      <SettingsRow
        label={t('p2p.merchant.dash.myAds')}
        sub={t('p2p.merchant.dash.myAdsHint')}
        onPress={() => router.push('/p2p/my-ads')}
      />
      <SettingsRow
        label={t('p2p.merchant.dash.postAd')}
        sub={t('p2p.merchant.dash.postAdHint')}
        onPress={() => router.push('/p2p/post-ad')}
      />
      <SettingsRow
        label={t('p2p.merchant.dash.orders')}
        sub={t('p2p.merchant.dash.ordersHint')}
        onPress={() => router.push('/p2p/my-orders')}
      />
      <SettingsRow
        label={t('p2p.trader.merchantProfile')}
        sub={t('p2p.merchant.dash.profileHint')}
        onPress={() => router.push('/p2p/merchant/apply')}
      />
    </SettingsGroup>
  )
}

/**
 * The message style centres the locked or loading view on the screen, while content spaces the
 * scrolling sections of the open one.
 */
const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.md },
  message: { alignItems: 'center', justifyContent: 'center', gap: spacing.lg, padding: spacing.xl },
  centred: { textAlign: 'center' },
  text: { maxWidth: 300, color: colors.textSecondary, lineHeight: 20 },
  apply: { minWidth: 200 },
  head: { gap: spacing.md },
  grows: { flex: 1 },
})
