/*
 * Draws the summary above the commission list: the total in the main coin, a bar for each category
 * and a small chart by month. The sums and shares arrive ready in `summary`, and the code here
 * turns them into text, widths and heights. Coins other than the main one appear just as a count.
 */
import { StyleSheet, View } from 'react-native'
import { fmtAmount, fmtCoins } from '#/core/format/numbers'
import { formatTime, parseUtcMs } from '#/core/format/time'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { ProgressBar } from '#/core/ui/ProgressBar'
import { Label, Num } from '#/core/ui/text'
import type { CommissionBucket, CommissionSummary } from '#/features/referral/referralRules'

/**
 * The `Record` type makes a new bucket without a name a type error.
 */
const names: Record<CommissionBucket, TextKey> = {
  spot: 'content.fees.colSpot',
  futures: 'wallet.history.walletType.contract',
  bonus: 'referral.catBonus',
  other: 'p2p.appeals.type.other',
}

/**
 * A category's bar is held between 2 and 100, so a share of 0.5 is drawn as 2 and stays visible,
 * while the text beside it is made from the real share. The chart needs at least two months, as a
 * single bar would compare with nothing.
 */
export function CommissionSummaryPanel({ summary }: { summary: CommissionSummary }) {
  const { t } = useTranslation()
  const { primaryCoin, total, categories, months, otherCoinCount } = summary
  return (
    <View style={styles.panel}>
      <Row between>
        <Label>{t('referral.analyticsTotal', { coin: primaryCoin })}</Label>
        <Num tone="up" size={17} weight="700">
          {fmtCoins(total, 4)}
        </Num>
      </Row>
      {categories.map(({ key, amount, pct }) => (
        <View key={key} style={styles.category}>
          <Row between>
            <Label>{t(names[key])}</Label>
            <Num size={12}>
              {fmtCoins(amount, 2)} · {fmtAmount(pct, 0)}%
            </Num>
          </Row>
          <ProgressBar percent={Math.min(100, Math.max(2, pct))} />
        </View>
      ))}
      {months.length > 1 && <Months summary={summary} />}
      {otherCoinCount > 0 && <Label>{t('referral.analyticsOtherCoins', { n: otherCoinCount })}</Label>}
    </View>
  )
}

/**
 * Height of the bar for the best month. With `maxMonth` 200, an amount of 50 gets 50 / 200 * 40 =
 * 10, and an amount of 2 gets 0.4, which is raised to 3. A `maxMonth` of 0 skips the division and
 * also gives 3.
 */
const TALLEST = 40
/**
 * The label is made from the first day of the month in UTC. Written in local time, it would fall
 * into the month before wherever clocks are behind UTC.
 */
const monthName = { month: 'short', timeZone: 'UTC' } as const

function Months({ summary: { months, maxMonth } }: { summary: CommissionSummary }) {
  const { t } = useTranslation()
  return (
    <View style={styles.category}>
      <Label>{t('referral.analyticsTrend')}</Label>
      <View style={styles.chart}>
        {months.map(([month, amount]) => (
          <View key={month} style={styles.column}>
            <View
              role="img"
              aria-label={`${month}: ${fmtCoins(amount, 2)}`}
              style={[styles.bar, { height: Math.max(3, maxMonth > 0 ? (amount / maxMonth) * TALLEST : 0) }]}
            />
            <Label numberOfLines={1} style={styles.month}>
              {formatTime(parseUtcMs(`${month}-01`), monthName)}
            </Label>
          </View>
        ))}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  panel: { gap: spacing.md, padding: spacing.md, borderRadius: radius.md, backgroundColor: colors.surface },
  category: { gap: 6 },
  chart: { minHeight: 56, flexDirection: 'row', alignItems: 'flex-end' },
  column: { flex: 1, alignItems: 'center', gap: 3 },
  bar: { width: '70%', borderRadius: 3, backgroundColor: colors.green },
  month: { fontSize: 10 },
})
