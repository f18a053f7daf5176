/*
 * Explains the reward scheme in two separate pieces: a short note on what the rewards are, and a
 * fold-out card with the steps to follow. Both are plain text from the translations, set beside
 * icons, and share the paragraph style. The one choice made here is whether the note also speaks
 * of money, which the caller decides.
 */
import { StyleSheet, View } from 'react-native'
import { IconEarn, IconGift, IconWallet } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { FoldOut } from '#/core/ui/FoldOut'
import { Card, Disc, Row } from '#/core/ui/layout'
import { renderTagged } from '#/core/ui/renderTagged'
import { Label } from '#/core/ui/text'
import { GlyphQuestion, GlyphTarget } from './glyphs'

/** Says what points are for and, if any task pays money, where that goes. */
export function RewardTypeExplainer({ hasNonPoints }: { hasNonPoints: boolean }) {
  // Both notes sit inside one `Label`, so the second runs on from the first as a single paragraph,
  // parted by two spaces. Each passes its own style to `renderTagged`: gold for points, green for
  // money.
  const { t } = useTranslation()
  return (
    <Row style={styles.explainer}>
      <IconEarn size={18} color={colors.gold} />
      <Label style={styles.paragraph}>
        {renderTagged(t('rewards.pointsNote'), styles.points)}
        {hasNonPoints && (
          <>
            {'  '}
            {renderTagged(t('rewards.usdtNote'), styles.money)}
          </>
        )}
      </Label>
    </Row>
  )
}

/**
 * Listed in the order shown. `as const` keeps each key as its literal text, which lets `t` accept
 * it as a known text key; without it the type would widen to a plain string.
 */
const steps = [
  { Glyph: GlyphTarget, key: 'rewards.how1' },
  { Glyph: IconGift, key: 'rewards.how2' },
  { Glyph: IconWallet, key: 'rewards.how3' },
] as const

/**
 * The steps are passed as children of `FoldOut`, which gets the title and the icon for its
 * heading; the card around it adds just a little vertical padding.
 */
export function HowItWorks() {
  const { t } = useTranslation()
  return (
    <Card style={styles.card}>
      <FoldOut title={t('rewards.howItWorks')} icon={<GlyphQuestion size={20} color={colors.gold} />}>
        <View style={styles.steps}>
          {steps.map(({ Glyph, key }) => (
            <Row key={key} style={styles.step}>
              <Disc size={32} color={colors.goldMuted} style={styles.tile}>
                <Glyph size={18} color={colors.gold} />
              </Disc>
              <Label style={styles.paragraph}>{t(key)}</Label>
            </Row>
          ))}
        </View>
      </FoldOut>
    </Card>
  )
}

const styles = StyleSheet.create({
  explainer: { gap: spacing.sm, alignItems: 'flex-start' },
  paragraph: { flex: 1, lineHeight: 18 },
  points: { color: colors.gold, fontFamily: type.sansBold },
  money: { color: colors.green, fontFamily: type.sansBold },
  card: { paddingVertical: spacing.xs },
  steps: { gap: spacing.md, paddingBottom: spacing.md },
  step: { gap: spacing.md },
  tile: { borderRadius: radius.md },
})
