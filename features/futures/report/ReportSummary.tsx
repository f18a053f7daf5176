/*
 * Draws three cards of totals for the chosen coin: the net result with its parts, the win rate
 * with wins and losses, and the closed volume with the best and worst trade. It computes almost
 * nothing itself, since the reader has already filled in missing sums and settled the win rate.
 * Translated sentences that normally contain their figures are cut into bare labels, so that the
 * figures can stand apart from them. Only the top of the first card can cover several coins.
 */
import { router } from 'expo-router'
import { Pressable, StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { bothInReadingOrder } from '#/core/texts/readingOrder'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Num, Text } from '#/core/ui/text'
import { labelParts, Result } from './figures'
import { formatReportAmount, type ReportCoinSummary } from './reportReader'

/**
 * The two props overlap: with one family chosen, the caller passes the summary itself as the only
 * member of the second list.
 */
interface ReportSummaryProps {
  /** The results in the chosen coin. */
  summary: ReportCoinSummary
  /** The coins whose results stand together on the first card. */
  together: readonly ReportCoinSummary[]
}

export function ReportSummary({ summary, together }: ReportSummaryProps) {
  const { t } = useTranslation()
  // Both fees are positive costs in this coin. They are shown as one negative sum, so 4 and 6
  // become -10.00 USDT.
  const { coin, closeFees, openFees } = summary
  // Looked up with empty values, a text of the form Best · Worst splits at the dot into two
  // headings. The defaults cover a translation without that dot, which gives a single part.
  const [bestLabel = '', worstLabel = ''] = labelParts(
    t('trading.futuresReport.bestWorst', { best: '', worst: '' }),
  )
  // Several coins get a line each, because amounts in different coins cannot be added up;
  // everything below them is about the chosen coin alone. With a gross of 100, fees of 4 and 6 and
  // funding of -5, the card shows 90 after fees and 85 net. A profit factor that is undefined, as
  // with fewer than 10 trades, becomes a dash. The link to liquidated orders appears only when
  // there are some. Closed notional is a volume and not a result, so it is written without a plus
  // sign or colour.
  return (
    <>
      <Card style={styles.card}>
        <Label>
          {t('trading.futuresReport.netRealizedPnl', {
            coin: together.length > 1 ? together.map((one) => one.coin).join(' / ') : coin,
          })}
        </Label>
        {together.length > 1 ? (
          together.map((one) => (
            <Row between key={one.coin}>
              <Body style={styles.name}>{one.coin}</Body>
              <Result value={one.net} coin={one.coin} size={18} />
            </Row>
          ))
        ) : (
          <Result value={summary.net} coin={coin} size={26} />
        )}
        <Label>{t('trading.futuresReport.closesCount', { count: summary.trades })}</Label>
        <Row style={styles.columns}>
          <View style={styles.column}>
            <Label>{labelParts(t('trading.futuresReport.afterFeesExclFunding', { amount: '' }))[0]}</Label>
            <Result value={summary.netOfFees} coin={coin} />
          </View>
          <View style={styles.column}>
            <Label>{t('trading.futuresReport.grossFeesFunding')}</Label>
            <Result value={summary.grossPnl} coin={coin} />
          </View>
        </Row>
        <View style={styles.line}>
          <Label>
            {labelParts(t('trading.futuresReport.feesAndFunding', { fees: '', funding: '' })).join(' · ')}
          </Label>
          <Num size={13}>
            {bothInReadingOrder(
              formatReportAmount(-(closeFees + openFees), coin, true),
              formatReportAmount(summary.funding, coin, true),
              '·',
            )}
          </Num>
        </View>
      </Card>

      <Card style={styles.card}>
        <Row between style={styles.wraps}>
          <Label>{t('trading.futuresReport.winRateAndPf')}</Label>
          <Num>
            {bothInReadingOrder(
              `${summary.winRate.toFixed(1)}%`,
              summary.profitFactor?.toFixed(2) ?? '—',
              '·',
            )}
          </Num>
        </Row>
        <Row between style={styles.wraps}>
          <Label>
            {t('trading.futuresReport.winLossSummary', {
              wins: summary.winCount,
              losses: summary.lossCount,
            })}
          </Label>
          {summary.liquidatedCount > 0 && (
            <Pressable
              role="link"
              hitSlop={10}
              onPress={() => router.push('/orders?tab=futures&scope=history&liquidated=1')}
              style={fades(styles.liquidated)}
            >
              <Text style={styles.liquidatedText}>
                {t('trading.futuresReport.liquidatedCount', { count: summary.liquidatedCount })}
              </Text>
            </Pressable>
          )}
        </Row>
      </Card>

      <Card style={styles.card}>
        <Label>{t('trading.futuresReport.closedNotionalExtremes')}</Label>
        <Num size={18}>{formatReportAmount(summary.closedNotional, coin)}</Num>
        <Label style={styles.small}>{t('trading.futuresReport.closedNotionalTooltip')}</Label>
        <Row style={styles.columns}>
          <View style={styles.column}>
            <Label>{bestLabel}</Label>
            <Result value={summary.bestTradePnl} coin={coin} />
          </View>
          <View style={styles.column}>
            <Label>{worstLabel}</Label>
            <Result value={summary.worstTradePnl} coin={coin} />
          </View>
        </Row>
      </Card>
    </>
  )
}

/**
 * Two columns stand side by side while the row has room for 130 each plus the gap; otherwise the
 * second wraps below. Aligning them at the bottom keeps the figures level when one label takes two
 * lines.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.sm },
  name: { fontFamily: type.sansBold },
  columns: { flexWrap: 'wrap', alignItems: 'flex-end', gap: spacing.md, marginTop: spacing.xs },
  line: { gap: 3 },
  column: { flexGrow: 1, flexBasis: 130, gap: 3 },
  wraps: { flexWrap: 'wrap', gap: spacing.xs },
  small: { fontSize: 11 },
  liquidated: {
    paddingHorizontal: spacing.sm,
    paddingVertical: 4,
    borderRadius: radius.sm,
    backgroundColor: colors.redMuted,
  },
  liquidatedText: {
    color: colors.red,
    fontFamily: type.sansBold,
    fontSize: 13,
    textDecorationLine: 'underline',
  },
})
