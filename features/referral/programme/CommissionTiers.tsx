/*
 * Folds out a list of what each referral level pays, followed by a note. The words of a line
 * depend on the level's number, and its value is the level's share as writeShare puts it.
 */
import { StyleSheet } from 'react-native'
import { useTranslation, type TFunction } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { FoldOut } from '#/core/ui/FoldOut'
import { Card } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import type { ReferralRateTier } from '#/features/referral/referralRecords'
import { writeShare } from '#/features/referral/referralText'
import { TermLine } from './BonusesCard'

/**
 * The lines keep the order of `tiers`, which readRates has sorted by level. The index is part of
 * the key because the same level may occur twice.
 */
export function CommissionTiers({ tiers }: { tiers: ReferralRateTier[] }) {
  const { t } = useTranslation()
  return (
    <Card style={styles.card}>
      <FoldOut
        title={t('social.referral.tiers.commissionTitle')}
        words={{ show: t('referral.tiers.view'), hide: t('referral.tiers.hide') }}
      >
        {tiers.map(({ tier, rate }, index) => (
          <TermLine key={`${tier} ${index}`} {...wordsFor(tier, t)} value={writeShare(rate)} />
        ))}
        <Label style={styles.note}>{t('referral.tiers.upgradeNote')}</Label>
      </FoldOut>
    </Card>
  )
}

function wordsFor(tier: number, t: TFunction): { name: string; note: string } {
  // Level 1 is no hop away, so level 4 is described with n 4 and hops 3.
  const hops = tier - 1
  // These two levels have texts of their own, with the number in the key. Letting in another level
  // here would call for its own pair of texts.
  if (tier === 1 || tier === 2)
    return {
      name: t(`social.referral.tiers.level${tier}`),
      note: t(`referral.tiers.level${tier}Desc`),
    }
  return {
    name: t('social.referral.tiers.levelN', { n: tier, hops }),
    note: t('referral.tiers.levelNDesc', { hops }),
  }
}

const styles = StyleSheet.create({
  card: { paddingVertical: spacing.xs },
  note: { lineHeight: 17, paddingVertical: spacing.md },
})
