/*
 * Draws a card that compares the tiers by one kind of fee, a bar for each tier. The kind picks
 * title, colour and fee field, and discountBars supplies the widths. A bar's length stands for the
 * discount while the number inside is the fee itself, so longer bars go with lower fees.
 */
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { Label, Num, Title } from '#/core/ui/text'
import { tierColor } from './tierLooks'
import type { FeeTier } from './tierRecords'
import { discountBars, fmtFeePct } from './tierRules'

/**
 * The keys are also field names of FeeTier, which lets the same kind serve for the look and for
 * reading the fee.
 */
const looks = {
  spotFee: { title: 'vip.spotFeesCard', color: colors.green },
  futuresFee: { title: 'vip.futuresFeesCard', color: colors.blue },
} as const

export function DiscountBars({ kind, tiers }: { kind: 'spotFee' | 'futuresFee'; tiers: FeeTier[] }) {
  const { t } = useTranslation()
  const { title, color } = looks[kind]
  // Widths are matched to tiers by index, so both must keep the same order. Fees of 0.1 %, 0.08 %
  // and 0.02 % give widths of about 8, 25 and 100 percent.
  const widths = discountBars(tiers, kind)
  return (
    <Card style={styles.card}>
      <Row between style={styles.head}>
        <Title style={styles.title}>{t(title)}</Title>
        <Label style={styles.hint}>{t('content.fees.barLowerIsBetter')}</Label>
      </Row>
      {tiers.map((tier, index) => (
        <Row key={`${tier.level} ${tier.name}`} style={styles.row}>
          <Label numberOfLines={1} fits style={[styles.name, { color: tierColor(tier.level) }]}>
            {tier.level === 0 ? t('content.fees.tierStandardShort') : `VIP ${tier.level}`}
          </Label>
          <View style={styles.track}>
            <View style={[styles.fill, { width: `${widths[index]}%`, backgroundColor: color }]}>
              <Num fits size={11} style={styles.fee}>
                {fmtFeePct(tier[kind])}
              </Num>
            </View>
          </View>
        </Row>
      ))}
    </Card>
  )
}

/**
 * The fixed width of the names makes all bars start at the same place. The fill's minimum width
 * leaves room for the fee where the percentage alone would be too narrow.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.sm },
  head: { gap: spacing.sm, flexWrap: 'wrap' },
  title: { fontSize: 15 },
  hint: { fontSize: 11 },
  row: { gap: spacing.sm },
  name: { width: 44 },
  track: {
    flex: 1,
    minHeight: 22,
    overflow: 'hidden',
    borderRadius: radius.full,
    backgroundColor: colors.bg,
  },
  fill: { minWidth: 56, minHeight: 22, justifyContent: 'center', borderRadius: radius.full },
  fee: { color: colors.onBrand, paddingHorizontal: spacing.sm },
})
