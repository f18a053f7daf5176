/*
 * Shows what separates the user from the next fee tier: one bar for volume, one for balance, and a
 * line on the pace when the projection offers one. The card chooses between progress and the
 * message for the highest tier, goalsOf turns the two tiers and the projection into numbers, and
 * the small components below only draw them. Two chips lead on to the orders and the wallet.
 */
import { router } from 'expo-router'
import { Pressable, StyleSheet, View } from 'react-native'
import { IconCheckCircle, IconChevronRight, IconMarkets, IconWallet } from '#/core/icons/icons'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { bothInReadingOrder } from '#/core/texts/readingOrder'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Num, Title } from '#/core/ui/text'
import { tierColor } from './tierLooks'
import type { FeeTier, TierProjection } from './tierRecords'
import { fmtTierThreshold, goalsOf, vipTierLabel, type Goal } from './tierRules'
import { projectionQuery } from './vipQueries'

/** How far it is to the next tier; nothing is left to do in the highest. */
export function ProgressCard({ own, next }: { own: FeeTier; next: FeeTier | undefined }) {
  const { t } = useTranslation()
  // Undefined until the projection is there. The card does not wait for it, since goalsOf can work
  // from the tiers alone.
  const projection = useAccountQuery(projectionQuery).data
  // Whether there is a next tier decides both the heading and the body; the chips stay in either
  // case.
  return (
    <Card style={styles.card}>
      <Row between style={styles.head}>
        <Title style={styles.title}>
          {next ? t('content.fees.progressHeading', { tier: vipTierLabel(next.level, t) }) : t('vip.topTier')}
        </Title>
        <Body style={[styles.bold, { color: tierColor(own.level) }]}>{vipTierLabel(own.level, t)}</Body>
      </Row>
      {next ? (
        <Progress own={own} next={next} projection={projection} />
      ) : (
        <Body style={styles.good}>{t('vip.maxTier')}</Body>
      )}
      <Row style={styles.chips}>
        <NavChip icon={IconMarkets} label={t('vip.viewVolume')} onPress={() => router.push('/orders')} />
        <NavChip icon={IconWallet} label={t('vip.checkBalance')} onPress={() => router.push('/wallet')} />
      </Row>
    </Card>
  )
}

interface ProgressProps {
  own: FeeTier
  /**
   * Required here, as the card renders Progress only when a next tier exists.
   */
  next: FeeTier
  projection: TierProjection | undefined
}

function Progress({ own, next, projection }: ProgressProps) {
  const { t } = useTranslation()
  const tier = vipTierLabel(next.level, t)
  // A volume of 25,000 with 50,000 wanted gives 50 percent; a balance of 5,000 with 1,000 wanted
  // is held at 100. Without a projection the current values are not known: the volume then counts
  // as 0, measured against what the next tier requires, and isReal is false.
  const { isReal, volume, balance } = goalsOf(own, next, projection)
  // Without a projection the status is undefined, so neither of the two status lines appears. The
  // days are text and may be empty even while the status is "projecting", which is why both are
  // checked before the sentence is built.
  const { status, daysToNext = '' } = projection ?? {}
  return (
    <>
      <ProgressBar label={t('p2p.merchant.card.volume30d')} goal={volume} color={colors.green} />
      <ProgressBar label={t('common.balance')} goal={balance} color={colors.blue} />
      {status === 'projecting' && daysToNext !== '' && (
        <Row style={styles.pace}>
          <IconCheckCircle size={16} color={colors.green} />
          <Label style={styles.paceText}>{t('vip.etaDays', { days: daysToNext, tier })}</Label>
        </Row>
      )}
      {status === 'insufficient_activity' && (
        <Label>{t('content.fees.projection.insufficientActivity', { tier })}</Label>
      )}
      <Label style={styles.note}>
        {isReal ? t('content.fees.projection.realNote') : t('vip.progressNote')}
      </Label>
    </>
  )
}

/**
 * The percentage goes straight into the width, so it has to lie between 0 and 100; the track would
 * clip anything longer. The bar is hidden from screen readers because the amounts above it, such
 * as $25K and $50K, already say the same.
 */
const ProgressBar = ({ label, goal, color }: { label: string; goal: Goal; color: string }) => (
  <View style={styles.bar}>
    <Row between>
      <Label style={styles.capitals}>{label}</Label>
      <Num size={13}>{bothInReadingOrder(fmtTierThreshold(goal.current), fmtTierThreshold(goal.wanted))}</Num>
    </Row>
    <View aria-hidden style={styles.track}>
      <View style={[styles.fill, { width: `${goal.percent}%`, backgroundColor: color }]} />
    </View>
  </View>
)

interface NavChipProps {
  /**
   * The component itself, not a rendered element, so that the chip can set size and colour.
   */
  icon: typeof IconWallet
  label: string
  onPress: () => void
}

/**
 * The prop is renamed to a capitalised Icon because JSX takes a lower-case tag for a built-in
 * element.
 */
const NavChip = ({ icon: Icon, label, onPress }: NavChipProps) => (
  <Pressable role="link" onPress={onPress} style={fades(styles.chip)}>
    <Icon size={16} color={colors.green} />
    <Label style={styles.chipText}>{label}</Label>
    <IconChevronRight size={14} color={colors.green} />
  </Pressable>
)

/**
 * Track and fill share one height and must change together. The fill has no minimum width here, so
 * 0 percent leaves the track empty.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  head: { gap: spacing.md },
  title: { flex: 1, fontSize: 15 },
  bold: { fontFamily: type.sansBold },
  good: { color: colors.green },
  bar: { gap: 6 },
  capitals: { textTransform: 'uppercase' },
  track: { height: 22, overflow: 'hidden', borderRadius: radius.full, backgroundColor: colors.bg },
  fill: { height: 22, borderRadius: radius.full },
  pace: { gap: spacing.sm, padding: spacing.sm, borderRadius: radius.md, backgroundColor: colors.greenMuted },
  paceText: { flex: 1, color: colors.green, lineHeight: 16 },
  note: { color: colors.textMuted, fontSize: 11, lineHeight: 15 },
  chips: { flexWrap: 'wrap', gap: spacing.sm },
  chip: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: spacing.sm,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  chipText: { color: colors.green, fontFamily: type.sansBold },
})
