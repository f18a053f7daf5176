/*
 * A small calculator for what inviting friends might earn. The two typed texts come from the
 * caller and go back through `onType`, and the result is worked out anew on each render, so there
 * is no sum to keep in step.
 */
import { StyleSheet, View } from 'react-native'
import { fmtUsd } from '#/core/format/numbers'
import { Input } from '#/core/inputs/Input'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Labelled, Row } from '#/core/ui/layout'
import { Body, Label, Num } from '#/core/ui/text'
import { estimateMonthlyEarnings } from '#/features/referral/referralRules'

/**
 * Kept as text, exactly as typed. As numbers, an unfinished entry such as '1.' would lose its
 * point while the user is still typing.
 */
export interface Estimate {
  friends: string
  volume: string
}

interface EstimatePanelProps {
  /**
   * Gets both fields at once, so a change to one must carry the other along, as the spread of
   * `typed` does.
   */
  typed: Estimate
  onType: (typed: Estimate) => void
  l1Share: number
}

/**
 * `l1Share` is a fraction, and the note shows it in whole per cent: 0.2 becomes 20. The yearly
 * figure is twelve times the monthly one, so 25 a month gives 300, without growth or compounding.
 * The placeholders are hints and don't enter the estimate.
 */
export function EstimatePanel({ typed, onType, l1Share }: EstimatePanelProps) {
  const { t } = useTranslation()
  const monthly = estimateMonthlyEarnings(typed.friends, typed.volume, l1Share)
  return (
    <View style={styles.panel}>
      <Body style={styles.title}>{t('social.referral.calc.title')}</Body>
      <Row style={styles.fields}>
        <Labelled label={t('referral.calcFriends')} style={styles.field}>
          <Input
            compact
            aria-label={t('referral.calcFriends')}
            keyboardType="decimal-pad"
            placeholder="5"
            value={typed.friends}
            onChangeText={(friends) => onType({ ...typed, friends })}
          />
        </Labelled>
        <Labelled label={t('referral.calcVolume')} style={styles.field}>
          <Input
            compact
            aria-label={t('referral.calcVolume')}
            keyboardType="decimal-pad"
            placeholder="10000"
            value={typed.volume}
            onChangeText={(volume) => onType({ ...typed, volume })}
          />
        </Labelled>
      </Row>
      <Row between>
        <Sum label={t('referral.calcMonthly')} value={monthly} />
        <Sum label={t('referral.calcYearly')} value={monthly * 12} />
      </Row>
      <Label style={styles.note}>{t('referral.calcDisclaimer', { pct: Math.round(l1Share * 100) })}</Label>
    </View>
  )
}

const Sum = ({ label, value }: { label: string; value: number }) => (
  <View style={styles.sum}>
    <Label>{label}</Label>
    <Num tone="up" size={16} weight="700">
      {fmtUsd(value)}
    </Num>
  </View>
)

const styles = StyleSheet.create({
  panel: { gap: spacing.md, padding: spacing.md, borderRadius: radius.md, backgroundColor: colors.surface },
  title: { fontFamily: type.sansBold },
  fields: { gap: spacing.md, alignItems: 'flex-end' },
  field: { flex: 1, minWidth: 0 },
  sum: { gap: 2 },
  note: { fontSize: 11, lineHeight: 15 },
})
