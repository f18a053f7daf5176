/*
 * Draws the card with the user's points, the way to the next milestone and three figures. The
 * milestone and the percentage are both worked out from the points in each render, and the bar,
 * the text below it and the last figure use these same two values. While the points are unknown,
 * the calculation goes on with 0, but dashes and a neutral text replace the numbers that would
 * mislead. A link in the middle leads to the reward shop.
 */
import { LinearGradient } from 'expo-linear-gradient'
import { router } from 'expo-router'
import { Pressable, StyleSheet, View } from 'react-native'
import { fmtAmount, percentOfWhole } from '#/core/format/numbers'
import { IconGift, IconMedal, IconTrophy } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Disc, Row } from '#/core/ui/layout'
import { Label, Num } from '#/core/ui/text'
import { GlyphChest, GlyphSparkle } from './glyphs'
import { GradientBar } from './GradientBar'
import { nextMilestone } from './rewardRules'

interface TreasureHeroProps {
  /** Undefined as long as no answer has come. */
  points: number | undefined
  /**
   * Shown only once the points are known, like the total below, so the figures change from dashes
   * to numbers together.
   */
  claimable: number
  total: number
}

export function TreasureHero({ points, claimable, total }: TreasureHeroProps) {
  const { t } = useTranslation()
  // Compares with undefined because 0 is a real answer and must show as a number, not as a dash.
  const known = points !== undefined
  // Lies strictly above the points: 0 gives 100, and exactly 100 already gives 500. It is
  // therefore greater than zero, which the division for the percentage needs.
  const next = nextMilestone(points ?? 0)
  // Measured from zero, not from the milestone before. 1,250 points on the way to 2,500 make 50%,
  // and the bar drops back on reaching a step: 499 of 500 is 99.8%, while 500 of 1,000 is 50%.
  const percent = percentOfWhole(points ?? 0, next)
  return (
    <LinearGradient
      colors={[colors.goldMuted, colors.card, colors.greenMuted]}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 1 }}
      style={styles.card}
    >
      <Row style={styles.head}>
        <Disc size={44} color={colors.goldMuted} style={styles.tile}>
          <GlyphChest size={26} color={colors.gold} />
        </Disc>
        <View style={styles.names}>
          <Label style={styles.eyebrow}>{t('rewards.heroEyebrow')}</Label>
          <Label>{t('rewards.totalPoints')}</Label>
        </View>
        <GlyphSparkle size={20} color={colors.gold} />
      </Row>
      <Row style={styles.points}>
        <Num fits size={36} weight="700" style={styles.shrinks}>
          {known ? fmtAmount(points, 0) : '—'}
        </Num>
        <Num tone="gold">{t('rewards.pts')}</Num>
      </Row>
      <Pressable role="link" onPress={() => router.push('/reward-shop')} style={fades(styles.shop)}>
        <IconGift size={18} color={colors.gold} />
        <Label style={styles.shopText}>{t('rewards.storeSoon')}</Label>
      </Pressable>
      <GradientBar percent={percent} inks={[colors.gold, '#ffd24a', colors.green]} />
      <Row between style={styles.value}>
        <Label style={styles.shrinks}>
          {known
            ? t('rewards.toNextTier', { points: fmtAmount(Math.max(0, next - points), 0) })
            : t('rewards.nextTier')}
        </Label>
        <Num tone="gold" size={12}>
          {fmtAmount(next, 0)}
        </Num>
      </Row>
      <Row style={styles.figures}>
        <Figure
          Glyph={IconGift}
          gold
          value={known ? String(claimable) : '—'}
          label={t('launchpool.claimable')}
        />
        <View style={styles.rule} />
        <Figure Glyph={IconTrophy} value={known ? String(total) : '—'} label={t('rewards.totalTasksLabel')} />
        <View style={styles.rule} />
        <Figure
          Glyph={IconMedal}
          value={known ? `${Math.round(percent)}%` : '—'}
          label={t('rewards.tierLabel')}
        />
      </Row>
    </LinearGradient>
  )
}

interface FigureProps {
  /**
   * The component itself, not a drawn element, so that Figure can set its size and colour.
   */
  Glyph: typeof IconGift
  /**
   * Text rather than a number, because the caller passes a dash as long as the points are unknown.
   */
  value: string
  label: string
  gold?: boolean
}

/**
 * Each figure takes an equal share of the row through flex: 1; minWidth: 0 lets it become narrower
 * than its content, so a long label can't push the others aside.
 */
const Figure = ({ Glyph, value, label, gold = false }: FigureProps) => (
  <View style={styles.figure}>
    <Row style={styles.value}>
      <Glyph size={16} color={gold ? colors.gold : colors.textSecondary} />
      <Num tone={gold ? 'gold' : 'plain'} size={17} weight="700">
        {value}
      </Num>
    </Row>
    <Label fits style={styles.caption}>
      {label}
    </Label>
  </View>
)

/**
 * Some entries serve in two places: "value" spaces the line under the bar and the icon with its
 * number in a figure, and "shrinks" is used for the points and for the milestone text. A change to
 * either shows in both.
 */
const styles = StyleSheet.create({
  card: {
    gap: spacing.sm,
    padding: spacing.lg,
    borderRadius: radius.xl,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.gold,
  },
  head: { gap: spacing.md },
  tile: { borderRadius: radius.md },
  names: { flex: 1, minWidth: 0, gap: 2 },
  eyebrow: { color: colors.gold, fontFamily: type.sansBold, fontSize: 11, letterSpacing: 1.5 },
  points: { gap: 6, alignItems: 'baseline' },
  shrinks: { flexShrink: 1 },
  shop: { minHeight: 36, flexDirection: 'row', alignItems: 'center', gap: 6 },
  shopText: { flex: 1, color: colors.gold, fontFamily: type.sansBold },
  figures: { marginTop: spacing.sm, alignItems: 'flex-start' },
  figure: { flex: 1, minWidth: 0, alignItems: 'center', gap: 2 },
  value: { gap: 6 },
  caption: { fontSize: 11, textAlign: 'center' },
  rule: { width: StyleSheet.hairlineWidth, height: 28, backgroundColor: colors.border },
})
