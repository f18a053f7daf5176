/*
 * Draws a row of pages to swipe through, with dots below and buttons that lead to sign-in,
 * registration or the app itself. The scroller writes its offset into one animated value,
 * `scroll`, which both the pages and the dots read, so they follow the finger without a render. A
 * listener on the same value turns the resting offset into the `page` state. That state picks the
 * buttons, decides whether Skip is shown and tells the pages which one of them is current.
 */
import { LinearGradient } from 'expo-linear-gradient'
import { router } from 'expo-router'
import { useEffect, useRef, useState } from 'react'
import { Animated, Dimensions, Pressable, type ScrollViewInstance, StyleSheet, View } from 'react-native'
import { LeftToRight } from '#/core/platform/direction'
import { usePrefs } from '#/core/session/prefs'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Backdrop, transparentOf } from '#/core/ui/Backdrop'
import { BrandLogo } from '#/core/ui/BrandMark'
import { Button } from '#/core/ui/Button'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { useMotion, useNativeDriver } from '#/core/ui/motion'
import { Screen } from '#/core/ui/Screen'
import { Span, Text } from '#/core/ui/text'
import { welcomePages } from './welcomePages'
import { followPage, isTall, PAGE_WIDTH, TOP_BAR_HEIGHT, WelcomePageView } from './WelcomePageView'

/**
 * The index of the last page, 3 with four pages. It follows the list, so adding a page there needs
 * no change here.
 */
const LAST = welcomePages.length - 1
/** A scroll counts as ended after this long without a new position: react-native-web has no event for it. */
const REST_MS = 80

/**
 * Copies the horizontal offset of each scroll event into `x`. With the native driver on, such an
 * event works only on an animated component, which is why the pager is an `Animated.ScrollView`.
 */
const scrolling = (x: Animated.Value) =>
  Animated.event([{ nativeEvent: { contentOffset: { x } } }], { useNativeDriver })

/** Four pages for new users to swipe through. After any button that leads away, the pages don't come again. */
export function Onboarding() {
  const { t } = useTranslation()
  const completeOnboarding = usePrefs((prefs) => prefs.completeOnboarding)
  const pager = useRef<ScrollViewInstance>(null)
  // The one source for all swipe animation: `onScroll` writes it, and `followPage` and the
  // listener below read it.
  const scroll = useMotion(0)
  // The page at rest, not the one under the finger. It is set only by the timer below, so during a
  // swipe it still names the page that was left.
  const [page, setPage] = useState(0)

  useEffect(() => {
    let resting: ReturnType<typeof setTimeout> | undefined
    const listener = scroll.addListener(({ value }) => {
      // Each new position cancels the timer of the one before, so only the last offset of a swipe
      // becomes a page.
      clearTimeout(resting)
      // Rounding absorbs an offset that stops slightly off: with pages 400 wide, 790 / 400 is
      // 1.975 and gives page 2.
      resting = setTimeout(() => setPage(Math.round(value / PAGE_WIDTH)), REST_MS)
    })
    // Both must go: the listener would start new timers, and a timer still running would set state
    // after the screen has closed.
    return () => {
      scroll.removeListener(listener)
      clearTimeout(resting)
    }
  }, [scroll])

  // Serves Skip on the earlier pages and the bottom link on the last one.
  const explore = () => {
    completeOnboarding()
    router.push('/')
  }
  // `replace` takes these pages off the stack, so going back from login or registration does not
  // return to them. The parameter hides the `page` state inside this function.
  const enter = (page: '/(auth)/login' | '/(auth)/register') => {
    completeOnboarding()
    router.replace(page)
  }
  // Only scrolls; the state follows once the pager rests. From page 1 with a width of 400 it goes
  // to 800, and a second press during the animation aims at the same 800. The button is shown only
  // before the last page, so the target always exists.
  const next = () => pager.current?.scrollTo({ x: (page + 1) * PAGE_WIDTH, animated: true })

  // The dots are scaled rather than widened, since the native driver animates transforms and
  // opacity but not width. A dot of 10 scaled by 2.2 is 22 wide, 6 more on either side, and its
  // neighbours move by that same 6, so the gap stays at 14.
  return (
    <Screen edges={['top', 'bottom']} style={styles.screen}>
      <Backdrop height={Dimensions.get('window').height} />
      <Row between style={styles.topBar}>
        <BrandLogo size={30} />
        {page < LAST ? (
          <Pressable role="button" hitSlop={8} onPress={explore} style={fades(styles.skip)}>
            <Text style={styles.skipText} tight>
              {t('onboarding.skip')}
            </Text>
          </Pressable>
        ) : (
          <View style={styles.noSkip} />
        )}
      </Row>

      {/* From left to right in every language: the pages' positions are counted from the left. */}
      <LeftToRight style={styles.pager}>
        <Animated.ScrollView
          ref={pager}
          horizontal
          pagingEnabled
          tabIndex={0}
          showsHorizontalScrollIndicator={false}
          scrollEventThrottle={16}
          onScroll={scrolling(scroll)}
          contentContainerStyle={styles.pages}
        >
          {welcomePages.map((one, index) => (
            <WelcomePageView
              key={one.key}
              page={one}
              index={index}
              current={index === page}
              scroll={scroll}
            />
          ))}
        </Animated.ScrollView>
      </LeftToRight>

      <LeftToRight style={styles.dots} aria-hidden importantForAccessibility="no-hide-descendants">
        {welcomePages.map(({ key }, index) => (
          <Animated.View
            key={key}
            style={[
              styles.dot,
              {
                opacity: followPage(scroll, index, 0.25, 1, 0.25),
                transform: [
                  // The current page's dot is wider: the others move away from it, so that all gaps are equal.
                  { translateX: followPage(scroll, index, 6, 0, -6) },
                  { scaleX: followPage(scroll, index, 1, 2.2, 1) },
                ],
              },
            ]}
          />
        ))}
      </LeftToRight>

      <View style={styles.actions}>
        {page < LAST ? (
          <>
            <Button title={t('common.next')} onPress={next} />
            <Pressable role="button" style={fades(styles.link)} onPress={() => enter('/(auth)/login')}>
              <Text style={styles.linkText}>
                {t('onboarding.signInPrompt')} <Span style={styles.linkStrong}>{t('common.login')}</Span>
              </Text>
            </Pressable>
          </>
        ) : (
          <>
            <Button title={t('home.home2.cta.openAccount')} onPress={() => enter('/(auth)/register')} />
            <Button
              variant="outline"
              title={t('onboarding.haveAccount')}
              onPress={() => enter('/(auth)/login')}
              style={styles.secondary}
            />
            <Pressable role="button" style={fades(styles.link)} onPress={explore}>
              <Text style={styles.linkText}>{t('onboarding.explore')}</Text>
            </Pressable>
          </>
        )}
      </View>

      <LinearGradient
        colors={[transparentOf(colors.brand), colors.brandMuted, transparentOf(colors.brand)]}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 0 }}
        style={styles.trust}
      >
        <Text style={styles.trustText} tight>
          {t('onboarding.trustStrip')}
        </Text>
      </LinearGradient>
    </Screen>
  )
}

/**
 * The pager's negative top margin pulls it up under the top bar, whose `zIndex` keeps Skip above
 * the pages and within reach. Each page makes up for this with a top padding of the same
 * `TOP_BAR_HEIGHT`.
 */
const styles = StyleSheet.create({
  screen: { overflow: 'hidden' },
  topBar: {
    zIndex: 1,
    height: TOP_BAR_HEIGHT,
    paddingHorizontal: spacing.lg,
  },
  skip: {
    paddingHorizontal: 14,
    paddingVertical: 7,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.full,
    backgroundColor: colors.card,
  },
  skipText: { fontFamily: type.sans, fontSize: 13, color: colors.textSecondary },
  noSkip: { width: 44 },
  // `PAGE_WIDTH` is measured once: if the window gets wider, the pages stay in its middle.
  pager: { flex: 1, alignSelf: 'center', width: PAGE_WIDTH, marginTop: -TOP_BAR_HEIGHT },
  pages: { height: '100%' },
  dots: {
    flexDirection: 'row',
    justifyContent: 'center',
    gap: 14,
    paddingVertical: isTall ? spacing.lg : spacing.sm,
  },
  dot: { width: 10, height: 6, borderRadius: 3, backgroundColor: colors.brand },
  // As high as the last page needs, so that nothing jumps when it comes.
  actions: {
    width: '100%',
    maxWidth: 480,
    alignSelf: 'center',
    minHeight: 160,
    paddingHorizontal: spacing.xl,
    gap: 10,
  },
  secondary: { borderColor: colors.brand, backgroundColor: colors.brandMuted },
  link: { minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  linkText: { fontFamily: type.sans, fontSize: 14, color: colors.textSecondary },
  linkStrong: { fontFamily: type.sansBold, color: colors.brand },
  trust: { padding: spacing.sm, marginTop: spacing.sm },
  trustText: { fontFamily: type.sansRegular, fontSize: 11, textAlign: 'center', color: colors.textMuted },
})
