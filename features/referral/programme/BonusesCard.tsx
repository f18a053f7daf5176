/*
 * Shows what the signup and KYC bonuses pay, with a line for each one that is enabled. It also
 * exports the line itself, which CommissionTiers uses for its levels.
 */
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Num, Title } from '#/core/ui/text'
import type { ReferralRates } from '#/features/referral/referralRecords'

/**
 * The amounts are written as they come, without rounding or grouping: a signupBonus of 5 reads "5
 * USDT".
 */
export function BonusesCard({ rates }: { rates: ReferralRates }) {
  const { t } = useTranslation()
  // Without this the card would stand there with a title and no lines.
  if (!rates.signupEnabled && !rates.kycEnabled) return null
  return (
    <Card>
      <Title style={styles.title}>{t('social.referral.bonuses.title')}</Title>
      {rates.signupEnabled && (
        <TermLine
          name={t('social.referral.bonuses.signupEvent')}
          note={t('referral.bonuses.signupDesc')}
          value={`${rates.signupBonus} USDT`}
        />
      )}
      {rates.kycEnabled && (
        <TermLine
          name={t('social.referral.bonuses.kycEvent')}
          note={t('referral.bonuses.kycDesc')}
          value={`${rates.kycBonus} USDT`}
        />
      )}
    </Card>
  )
}

/** A line that says what a bonus or a level pays. */
export const TermLine = ({ name, note, value }: { name: string; note: string; value: string }) => (
  <Row between style={styles.line}>
    <View style={styles.words}>
      <Body style={styles.name}>{name}</Body>
      <Label style={styles.note}>{note}</Label>
    </View>
    <Num tone="up">{value}</Num>
  </Row>
)

/**
 * The words take the free width, so a long note wraps instead of pushing the value out. Each line
 * draws its own top border, which also parts the first one from the title.
 */
const styles = StyleSheet.create({
  title: { fontSize: 15, paddingBottom: spacing.sm },
  line: {
    gap: spacing.md,
    paddingVertical: spacing.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
  words: { flex: 1, gap: 2 },
  name: { fontFamily: type.sansBold },
  note: { lineHeight: 16 },
})
