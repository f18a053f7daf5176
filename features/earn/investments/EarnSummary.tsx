/*
 * Draws the totals of one plan as a card. The numbers come ready from summarize, as texts per coin
 * for what is staked and earned; this code chooses the wording for staking or mining and the
 * layout.
 */
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Divider, Row } from '#/core/ui/layout'
import { Label, Num } from '#/core/ui/text'
import { EarnSectionLabel } from '#/features/earn/EarnPage'
import { MINING, type EarnOrder, type PlanType } from '#/features/earn/earnRecords'
import { summarize } from './investmentRules'

interface EarnSummaryProps {
  /** All orders of the plan, ended ones too. */
  orders: readonly EarnOrder[]
  /**
   * Changes the labels alone; the orders must already belong to this plan.
   */
  planType: PlanType
}

export function EarnSummary({ orders, planType }: EarnSummaryProps) {
  const { t } = useTranslation()
  // Staked and earned are lists because amounts in different coins cannot be added up.
  const { active, staked, earned, averageRate } = summarize(orders)
  const mining = planType === MINING
  // Each total carries its coin, so its text can serve as the key. A single total is set at 26,
  // several at 20. The earned sums are joined with line breaks, one coin to a line, and an average
  // of 23.25 shows as 23.3%.
  return (
    <Card style={styles.card}>
      <View style={styles.edge} />
      <EarnSectionLabel>{t(mining ? 'earn.page.totalMined' : 'earn.page.totalStaked')}</EarnSectionLabel>
      <View>
        {staked.map((total) => (
          <Num key={total} size={staked.length > 1 ? 20 : 26}>
            {total}
          </Num>
        ))}
      </View>
      <Label>{t('earn.activeCount', { n: active })}</Label>
      <Divider />
      <Row style={styles.stats}>
        <Stat
          label={t(mining ? 'nav.commandPalette.page.rewards' : 'earn.page.earned')}
          value={earned.join('\n')}
          tone="up"
          wide
        />
        <Stat label={t('earn.page.statusActive')} value={String(active)} />
        <Stat
          label={t(mining ? 'earn.avgRewardRate' : 'earn.page.avgApy')}
          value={`${averageRate.toFixed(1)}%`}
        />
      </Row>
    </Card>
  )
}

interface StatProps {
  label: string
  value: string
  tone?: 'up'
  wide?: boolean
}

function Stat({ label, value, tone, wide = false }: StatProps) {
  return (
    <View style={[styles.stat, wide && styles.wide]}>
      <Label>{label}</Label>
      <Num tone={tone}>{value}</Num>
    </View>
  )
}

/**
 * The gold edge is placed absolutely and takes no room from the content; the card's hidden
 * overflow keeps it inside the card. Using start instead of left puts it on the right in
 * right-to-left languages.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.sm, overflow: 'hidden' },
  edge: { position: 'absolute', start: 0, top: 0, bottom: 0, width: 4, backgroundColor: colors.gold },
  stats: { alignItems: 'flex-start', gap: spacing.md },
  stat: { flex: 1, gap: 3 },
  // Room for sums of several coins.
  wide: { flex: 1.5 },
})
