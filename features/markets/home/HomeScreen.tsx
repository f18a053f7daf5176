/*
 * Composes the home tab as one scrolling page. The screen itself reads only the sign-in state, the
 * unread count and the traders; the other sections fetch what they need, and ActivationCard and
 * FirstPurchaseCard decide for themselves whether to appear. Signing in swaps the welcome for the
 * purchase card and moves the page back to its top.
 */
import { useQuery } from '@tanstack/react-query'
import { router } from 'expo-router'
import { useLayoutEffect, useRef } from 'react'
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native'
import { SuspendedBanner } from '#/core/gates/suspended'
import { useSignedIn } from '#/core/session/session'
import { SubAccountLink } from '#/core/session/SubAccountLink'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Backdrop } from '#/core/ui/Backdrop'
import { Button } from '#/core/ui/Button'
import { Screen } from '#/core/ui/Screen'
import { Body, Title } from '#/core/ui/text'
import { TrustBand } from '#/core/ui/TrustBand'
import { ActivationCard } from './ActivationCard'
import { FirstPurchaseCard } from './FirstPurchaseCard'
import { HomeCoins } from './HomeCoins'
import { HomeHeader } from './HomeHeader'
import { topTradersQuery } from './homeQueries'
import { MarketOverview } from './MarketOverview'
import { Reveal } from './Reveal'
import { Shortcuts } from './Shortcuts'
import { TopTraders } from './TopTraders'
import { useUnreadCount } from './useUnreadCount'

export function HomeScreen() {
  const signedIn = useSignedIn()
  const unread = useUnreadCount()
  // While the read is pending or has failed without data the list is empty, and the section is
  // left out with no placeholder or error.
  const traders = useQuery(topTradersQuery).data ?? []
  const page = useRef<ScrollViewInstance>(null)
  // The sign-in state the page was last shown for. It is a ref because updating it must not cause
  // a render.
  const shownFor = useRef(signedIn)
  // What is new after signing in stands at the top. Effects run on every return to this tab, too, which keeps its place.
  useLayoutEffect(() => {
    // On mount both values agree and nothing moves. A change from false to true, or back, scrolls
    // once; a later run with the same value leaves the position alone.
    if (shownFor.current !== signedIn) page.current?.scrollTo({ y: 0, animated: false })
    shownFor.current = signedIn
  }, [signedIn])
  // The delays grow down the page: 20, 60, 80, 120, 140. The 80 belongs to MarketOverview, which
  // brings its own Reveal and is therefore not wrapped here.
  return (
    <Screen>
      <ScrollView ref={page} contentContainerStyle={styles.content}>
        <Backdrop height={240} />
        <HomeHeader signedIn={signedIn} unread={unread} />
        <SuspendedBanner />
        <SubAccountLink />
        <ActivationCard />
        {signedIn ? (
          <FirstPurchaseCard />
        ) : (
          <Reveal delay={20}>
            <Welcome />
          </Reveal>
        )}
        <Reveal delay={60}>
          <Shortcuts />
        </Reveal>
        <MarketOverview />
        <Reveal delay={120}>
          <HomeCoins />
        </Reveal>
        {traders.length > 0 && (
          <Reveal delay={140}>
            <TopTraders traders={traders} />
          </Reveal>
        )}
      </ScrollView>
    </Screen>
  )
}

function Welcome() {
  const { t } = useTranslation()
  return (
    <View style={styles.welcome}>
      <Title style={styles.headline}>{t('home.welcome.title')}</Title>
      <Body style={styles.pitch}>{t('home.welcome.body')}</Body>
      <Button
        variant="success"
        title={t('home.home2.cta.openAccount')}
        onPress={() => router.push('/(auth)/register')}
      />
      <TrustBand />
    </View>
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg, paddingBottom: spacing.xxl, gap: spacing.lg },
  welcome: { gap: spacing.md, paddingTop: spacing.sm },
  headline: { fontSize: 32, lineHeight: 37, letterSpacing: -0.4, fontFamily: type.display },
  pitch: { color: colors.textSecondary, fontSize: 15, lineHeight: 22 },
})
