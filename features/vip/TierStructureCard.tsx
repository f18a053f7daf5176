/*
 * Shows the whole fee table, a block for each tier with its fees, its requirements and its
 * discount against the first tier. The query is passed in whole, because QueryView needs its state
 * and the retry button its refetch. Tier works out the values of one block and TierCell draws each
 * of them under its label.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { StyleSheet, View } from 'react-native'
import { IconInfo } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { LoadFailed } from '#/core/ui/states'
import { Body, Label, Num, Pill, Title, type NumTone } from '#/core/ui/text'
import { lookOf, TIER_ICONS, tierColor } from './tierLooks'
import type { FeeTier } from './tierRecords'
import { discountOf, fmtFeePct, fmtTierThreshold, vipTierLabel } from './tierRules'

interface TierStructureCardProps {
  tiers: UseQueryResult<FeeTier[]>
  /**
   * Undefined while the user's tier is not known; it equals no level, so no tier is marked.
   */
  ownLevel: number | undefined
}

export function TierStructureCard({ tiers, ownLevel }: TierStructureCardProps) {
  const { t } = useTranslation()
  const failed = t('vip.tiersUnavailable')
  // Discounts are measured against the spot fee of the first tier in the list. That is the lowest
  // level only because readTiers sorts by level; another order would change the percentages. The
  // key joins level and name, since levels are cut to whole numbers: 3 and 3.7 both become level 3
  // but can differ in name.
  return (
    <Card>
      <Row between style={styles.head}>
        <Title style={styles.title}>{t('vip.tierStructure')}</Title>
        <Row style={styles.kind}>
          <IconInfo size={13} color={colors.textMuted} />
          <Label style={styles.faint}>{t('vip.makerTaker')}</Label>
        </Row>
      </Row>
      <QueryView
        query={tiers}
        failedText={failed}
        // There is always at least one tier: an empty list counts as a failed request.
        empty={<LoadFailed text={failed} retrying={tiers.isFetching} onRetry={() => void tiers.refetch()} />}
      >
        {(all) =>
          all.map((tier) => (
            <Tier
              key={`${tier.level} ${tier.name}`}
              tier={tier}
              base={all[0]?.spotFee ?? 0}
              isOwn={tier.level === ownLevel}
            />
          ))
        }
      </QueryView>
    </Card>
  )
}

function Tier({ tier, base, isOwn }: { tier: FeeTier; base: number; isOwn: boolean }) {
  const { t } = useTranslation()
  const { level, spotFee, futuresFee, volumeReq, balanceReq } = tier
  const color = tierColor(level)
  // lookOf limits the index to 0 through 5, so level 9 gets the last icon. The assertion relies on
  // whole levels, which mapTier provides.
  const Icon = TIER_ICONS[lookOf(level)]!
  // Only the spot fee counts for the discount: 0.0008 against a base of 0.001 gives 0.2, written
  // as −20%. A fee above the base gives 0, and the number is then left out.
  const discount = level === 0 ? 0 : discountOf(spotFee, base)
  // The standard tier requires nothing and gets a dash. On other levels 50,000 becomes "≥ $50K".
  const atLeast = (dollars: number) => (level === 0 ? '—' : `≥ ${fmtTierThreshold(dollars)}`)
  return (
    <View style={[styles.tier, isOwn && styles.own]}>
      <Row style={styles.name}>
        <Icon size={18} color={color} />
        <Body style={[styles.bold, { color }]}>{vipTierLabel(level, t)}</Body>
        {isOwn && <Pill tone="up" text={t('content.fees.you')} style={styles.pill} />}
        {discount > 0 && (
          <Num tone="up" style={styles.discount}>
            −{Math.round(discount * 100)}%
          </Num>
        )}
      </Row>
      <View style={styles.cells}>
        <TierCell label={t('content.fees.spotFee')} value={fmtFeePct(spotFee)} tone="up" />
        <TierCell label={t('content.fees.futuresFee')} value={fmtFeePct(futuresFee)} />
        <TierCell label={t('p2p.merchant.card.volume30d')} value={atLeast(volumeReq)} />
        <TierCell label={t('common.balance')} value={atLeast(balanceReq)} />
      </View>
    </View>
  )
}

/**
 * Without a tone the value keeps the default look of Num; of the four cells, the spot fee alone
 * passes one.
 */
const TierCell = ({ label, value, tone }: { label: string; value: string; tone?: NumTone }) => (
  <View style={styles.cell}>
    <Label style={styles.cellName}>{label}</Label>
    <Num tone={tone}>{value}</Num>
  </View>
)

/**
 * A tier's negative margin and equal padding cancel out for its content, while its top line and
 * the tint of the own tier reach further out on both sides. Cells of half the width form two
 * columns; a column gap would push the second one onto the next line, so only a row gap is set.
 */
const styles = StyleSheet.create({
  head: { gap: spacing.sm, flexWrap: 'wrap', paddingBottom: spacing.sm },
  title: { fontSize: 15 },
  kind: { gap: 4 },
  faint: { color: colors.textMuted, fontSize: 11 },
  tier: {
    gap: spacing.sm,
    marginHorizontal: -spacing.lg,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
  // So pale that the muted name of the lowest level can be read on it.
  own: { backgroundColor: 'rgba(0, 214, 143, 0.07)' },
  name: { gap: spacing.sm },
  bold: { fontFamily: type.sansBold },
  pill: { alignSelf: 'center' },
  discount: { marginLeft: 'auto' },
  cells: { flexDirection: 'row', flexWrap: 'wrap', rowGap: spacing.sm },
  cell: { width: '50%', gap: 2 },
  cellName: { fontSize: 10, textTransform: 'uppercase' },
})
