/*
 * Draws a single page of the introduction: a picture on a glow, a row of chips and three texts,
 * all moving with the swipe. The sizes are taken from the window once, when the module loads, and
 * are shared with the pager. `followPage` turns the pager's offset into a value for one page and
 * is used here for picture and words and by the pager for its dots. It holds only as long as the
 * pages lie side by side, each exactly `PAGE_WIDTH` wide.
 */
import { useId } from 'react'
import { Animated, Dimensions, Image, StyleSheet, View } from 'react-native'
import { Circle, Defs, RadialGradient, Stop, Svg } from 'react-native-svg'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Text } from '#/core/ui/text'
import type { WelcomePage } from './welcomePages'

const screen = Dimensions.get('window')
/**
 * The unit of every scroll position: page `index` rests at `index * PAGE_WIDTH`. Pager, pages and
 * `followPage` must all use this same width.
 */
export const PAGE_WIDTH = screen.width
/**
 * Picks the larger gaps and letters: a window 844 high gets them, one of 667 does not.
 */
export const isTall = screen.height > 750
/**
 * The tightest of three limits wins. A window of 390 by 844 gives 265, 270 and 260, so 260; one of
 * 375 by 667 gives 255, 213 and 260, so about 213.
 */
const pictureSize = Math.min(screen.width * 0.68, screen.height * 0.32, 260)
/** The pages reach up behind the top bar, so that the glow of a picture is not cut off there. */
export const TOP_BAR_HEIGHT = 52

interface WelcomePageViewProps {
  page: WelcomePage
  index: number
  current: boolean
  /** The pager's scroll offset. */
  scroll: Animated.Value
}

export function WelcomePageView({ page, index, current, scroll }: WelcomePageViewProps) {
  const { t } = useTranslation()
  // Binds this page's position. With a width of 400, page 1 has its neighbours at 0 and 800, so
  // halfway in, at 200, `follow(70, 0, -70)` gives 35 and `follow(0, 1, 0)` gives 0.5. Further
  // away the value is clamped; otherwise page 2 would get an opacity of -1 while page 0 is in
  // view. `followPage` is defined further down, which works because it is called only while
  // rendering.
  const follow = (before: number, at: number, after: number) => followPage(scroll, index, before, at, after)
  // All pages stay mounted side by side, so those out of view are hidden from screen readers
  // through `current`. The picture shifts by 70 and the words by 40, so the two move at different
  // speeds during a swipe.
  return (
    <View
      style={styles.page}
      aria-hidden={!current}
      importantForAccessibility={current ? 'auto' : 'no-hide-descendants'}
    >
      <Animated.View
        style={[
          styles.visual,
          { transform: [{ translateX: follow(70, 0, -70) }, { scale: follow(0.88, 1, 0.88) }] },
        ]}
      >
        <View style={styles.picture}>
          <Glow />
          <Image source={page.picture} resizeMode="contain" style={styles.image} accessible={false} />
        </View>
        <View style={styles.chips}>
          {page.chips.map((chip) => (
            <Row key={chip} style={styles.chip}>
              <View style={styles.chipDot} />
              <Text style={styles.chipText} tight>
                {chip}
              </Text>
            </Row>
          ))}
        </View>
      </Animated.View>
      <Animated.View
        style={[styles.words, { opacity: follow(0, 1, 0), transform: [{ translateX: follow(40, 0, -40) }] }]}
      >
        <Text style={styles.eyebrow} tight>
          {t(`onboarding.${page.key}.eyebrow`)}
        </Text>
        <Text style={styles.title} role="heading" tight>
          {t(`onboarding.${page.key}.title`)}
        </Text>
        <Text style={styles.body} tight>
          {t(`onboarding.${page.key}.body`)}
        </Text>
      </Animated.View>
    </View>
  )
}

/** Animates a value with the swipe: `at` when this page is in view, `before` and `after` when a neighbour is. */
export const followPage = (
  scroll: Animated.Value,
  index: number,
  before: number,
  at: number,
  after: number,
) =>
  scroll.interpolate({
    inputRange: [(index - 1) * PAGE_WIDTH, index * PAGE_WIDTH, (index + 1) * PAGE_WIDTH],
    outputRange: [before, at, after],
    extrapolate: 'clamp',
  })

function Glow() {
  // One glow is mounted per page, and on the web `url(#…)` is looked up in the whole document, so
  // each gradient needs an id of its own.
  const glow = useId()
  return (
    <View style={styles.glow}>
      <Svg width="100%" height="100%" viewBox="0 0 100 100">
        <Defs>
          <RadialGradient id={glow} cx="50" cy="50" r="50" gradientUnits="userSpaceOnUse">
            <Stop offset="0" stopColor={colors.brand} stopOpacity="0.28" />
            <Stop offset="0.6" stopColor={colors.brand} stopOpacity="0.08" />
            <Stop offset="1" stopColor={colors.brand} stopOpacity="0" />
          </RadialGradient>
        </Defs>
        <Circle cx="50" cy="50" r="50" fill={`url(#${glow})`} />
      </Svg>
    </View>
  )
}

/**
 * The glow reaches 20% beyond the picture on every side: around a picture of 260 it measures 364.
 * The page's top padding keeps the content clear of the top bar, behind which the page itself
 * extends.
 */
const styles = StyleSheet.create({
  page: {
    flexGrow: 1,
    width: PAGE_WIDTH,
    maxHeight: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    gap: isTall ? spacing.xl : spacing.md,
    paddingTop: TOP_BAR_HEIGHT,
    paddingHorizontal: spacing.xl,
  },
  visual: { flexShrink: 1, alignItems: 'center', gap: isTall ? spacing.lg : spacing.sm },
  // On a short screen, or with large letters, the words keep their room and the picture gives way.
  picture: { width: pictureSize, height: pictureSize, flexShrink: 1 },
  image: { width: '100%', height: '100%' },
  glow: { position: 'absolute', top: '-20%', bottom: '-20%', left: '-20%', right: '-20%' },
  chips: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: spacing.sm },
  chip: {
    gap: 6,
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.full,
    backgroundColor: colors.card,
  },
  chipDot: { width: 5, height: 5, borderRadius: 3, backgroundColor: colors.brand },
  chipText: { fontFamily: type.sans, fontSize: 11.5, color: colors.textSecondary },
  words: { alignItems: 'center', gap: isTall ? spacing.md : spacing.sm },
  eyebrow: {
    overflow: 'hidden',
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: radius.full,
    backgroundColor: colors.brandMuted,
    fontFamily: type.sansBold,
    fontSize: 11,
    letterSpacing: 1.4,
    color: colors.brand,
  },
  title: {
    fontFamily: type.display,
    fontSize: isTall ? 32 : 26,
    lineHeight: isTall ? 38 : 31,
    textAlign: 'center',
    color: colors.text,
  },
  body: {
    maxWidth: 320,
    fontFamily: type.sansRegular,
    fontSize: isTall ? 15 : 14,
    lineHeight: isTall ? 22 : 20,
    textAlign: 'center',
    color: colors.textSecondary,
  },
})
