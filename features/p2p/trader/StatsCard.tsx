/*
 * Lays a trader's record out as two rows of three figures. Values are turned into text first, and
 * a dash stands in where there is nothing to measure, so that a newcomer's blank record doesn't
 * read as a bad one.
 */
import { StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Card, Divider, Row } from '#/core/ui/layout'
import { Label, Num, type NumTone } from '#/core/ui/text'
import { minutesOf, shareOf, wholePercent } from './traderFigures'
import type { P2PTraderProfile } from './traderRecord'

/** How somebody trades, in six figures. */
export function StatsCard({ trader }: { trader: P2PTraderProfile }) {
  const { t } = useTranslation()
  const { totalTrades, completionRate, positiveFeedback, negativeFeedback, registeredDays } = trader
  // `minutesOf` returns undefined when it has no figure to give, and that becomes the dash. Both
  // the release and the pay time go through here.
  const minutes = (seconds: number) => {
    const m = minutesOf(seconds)
    return m === undefined ? '—' : t('p2p.trader.minutes', { m })
  }
  // Undefined here also ends up as a dash, while the label still shows the number of ratings
  // behind the share.
  const share = shareOf(positiveFeedback, negativeFeedback)
  // Years start at 365 days: 364 stays in days, 365 gives `1.0` and 547 gives `1.5`. Zero days is
  // caught where the figure is shown, so it never appears as an age.
  const age =
    registeredDays >= 365
      ? t('p2p.trader.ageYears', { y: (registeredDays / 365).toFixed(1) })
      : t('p2p.trader.ageDays', { d: registeredDays })
  return (
    <Card style={styles.card}>
      <Row style={styles.row}>
        <Stat label={t('p2p.trader.stat.orders')} value={fmtAmount(totalTrades)} />
        <Stat
          tone="up"
          label={t('p2p.trader.stat.completion')}
          value={totalTrades > 0 ? `${wholePercent(completionRate)}%` : '—'}
        />
        <Stat label={t('p2p.trader.stat.avgRelease')} value={minutes(trader.avgReleaseTime)} />
      </Row>
      <Divider />
      <Row style={styles.row}>
        <Stat label={t('p2p.trader.stat.avgPay')} value={minutes(trader.avgPayTime)} />
        <Stat
          tone="up"
          label={t('p2p.trader.stat.positive', { count: positiveFeedback + negativeFeedback })}
          value={share === undefined ? '—' : `${share}%`}
        />
        <Stat label={t('p2p.trader.stat.accountAge')} value={registeredDays === 0 ? '—' : age} />
      </Row>
    </Card>
  )
}

/**
 * One figure over its label. Equal flex gives the three in a row the same width, however long
 * their texts are.
 */
const Stat = ({ label, value, tone }: { label: string; value: string; tone?: NumTone }) => (
  <View style={styles.stat}>
    <Num fits size={18} weight="700" tone={tone}>
      {value}
    </Num>
    <Label fits style={styles.label}>
      {label}
    </Label>
  </View>
)

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  row: { alignItems: 'flex-start', gap: spacing.sm },
  stat: { flex: 1, alignItems: 'center', gap: 2 },
  label: { fontSize: 11, textAlign: 'center' },
})
