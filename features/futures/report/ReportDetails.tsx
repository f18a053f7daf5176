/*
 * Draws the part of the report below the summary: a card with the daily results, and a card that
 * switches between contracts and funding entries. Nothing here holds state. The caller passes rows
 * already filtered to one coin, the open tab and the number of revealed entries, and hears about
 * taps through callbacks. Rows are drawn in the order they arrive, except the daily list, which is
 * turned round.
 */
import { StyleSheet, View } from 'react-native'
import { Segmented } from '#/core/inputs/Segmented'
import { useTranslation, type TextIn } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Num } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { Result } from './figures'
import { FuturesReportChart } from './FuturesReportChart'
import {
  formatReportAmount,
  UNATTRIBUTED_FUNDING_SYMBOL,
  type ReportDailyPoint,
  type ReportFundingLog,
  type ReportSymbolRow,
} from './reportReader'

/**
 * Counts points, not calendar days, and limits only the written list; the chart gets every point.
 */
const DAYS_LISTED = 14

interface DailyCardProps {
  coin: string
  daily: readonly ReportDailyPoint[]
  /**
   * Belongs to the whole report, so it stays the same when another coin is chosen.
   */
  closedWithoutHistory: number
}

export function DailyCard({ coin, daily, closedWithoutHistory }: DailyCardProps) {
  const { t } = useTranslation()
  // With 30 points the list shows indexes 29 down to 16, so the last point comes first. The slice
  // makes a copy, without which reverse would reorder the caller's array, and with it the chart's
  // data. Positions serve as keys because nothing ensures that dates are present or unique.
  return (
    <Card style={styles.card}>
      <Label>{t('trading.futuresReport.dailyNetSeries', { coin })}</Label>
      <FuturesReportChart daily={daily} coin={coin} />
      {daily.length === 0 && <Label>{t('trading.futuresReport.noDailySettlements', { coin })}</Label>}
      {daily
        .slice(-DAYS_LISTED)
        .reverse()
        .map(({ date, net }, day) => (
          <Row between key={day}>
            <Label>{date}</Label>
            <Result value={net} coin={coin} size={13} />
          </Row>
        ))}
      {closedWithoutHistory > 0 && (
        <Label>{t('trading.futuresReport.earlierClosesOmitted', { count: closedWithoutHistory })}</Label>
      )}
    </Card>
  )
}

/**
 * The screen makes the tab part of its list name, so switching tabs also returns funding to its
 * first page.
 */
export type ReportTab = 'symbols' | 'funding'

interface BreakdownProps {
  tab: ReportTab
  onTab: (tab: ReportTab) => void
  contracts: readonly ReportSymbolRow[]
  /**
   * The full list for the coin, of which only the first entries are drawn; its length feeds the
   * tab label and the progress in the link.
   */
  funding: readonly ReportFundingLog[]
  /** How many funding entries are revealed. */
  shown: number
  onMore: () => void
}

export function Breakdown({ tab, onTab, contracts, funding, shown, onMore }: BreakdownProps) {
  const { t } = useTranslation()
  // Takes the full length, so a tab with 45 entries says 45 even while 20 are revealed.
  const label = (key: TextIn<'trading.futuresReport'>, count: number) =>
    t(`trading.futuresReport.${key}`, { count })
  // A funding entry is named by its symbol, else by its reference, else by a dash. The link shows
  // progress such as (20/45) and disappears once both numbers meet.
  return (
    <>
      <Segmented
        compact
        fitted
        options={[
          { value: 'symbols', label: label('tabByContract', contracts.length) },
          { value: 'funding', label: label('tabFunding', funding.length) },
        ]}
        value={tab}
        onChange={onTab}
      />
      <Card style={styles.card}>
        {tab === 'symbols' ? (
          contracts.length === 0 ? (
            <Label>{t('trading.futuresReport.noContractBreakdown')}</Label>
          ) : (
            contracts.map((row, index) => <ContractEntry key={index} row={row} first={index === 0} />)
          )
        ) : funding.length === 0 ? (
          <Label>{t('trading.futuresReport.noFundingEntries')}</Label>
        ) : (
          funding.slice(0, shown).map((entry, index) => (
            <Row between key={index} style={[styles.entry, index > 0 && styles.lineAbove]}>
              <View style={styles.what}>
                <Body style={styles.name}>{entry.symbol || entry.ref || '—'}</Body>
                <Label>{entry.time}</Label>
              </View>
              <Result value={entry.amount} coin={entry.coin} size={13} />
            </Row>
          ))
        )}
        {tab === 'funding' && shown < funding.length && (
          <TextLink
            size="md"
            role="button"
            title={`${t('wallet.history.loadMore')} (${shown}/${funding.length})`}
            onPress={onMore}
            style={styles.more}
          />
        )}
      </Card>
    </>
  )
}

function ContractEntry({ row, first }: { row: ReportSymbolRow; first: boolean }) {
  const { t } = useTranslation()
  // Every figure of the row is in this one coin, so none needs converting.
  const { symbol, coin, trades, winCount, fees, funding, net } = row
  // Worked out from the counts, 7 wins in 10 trades giving 70.0. A row without trades gets 0,
  // where the division would print NaN.
  const winRate = trades > 0 ? (winCount / trades) * 100 : 0
  // Fees are stored as positive costs and turned negative for display, so 4 reads -4.00 USDT,
  // while funding keeps its own sign. The comparison with the unattributed symbol relies on the
  // reader having put symbols in upper case.
  return (
    <View style={[styles.entry, !first && styles.lineAbove]}>
      <Row between style={styles.wraps}>
        <Body style={[styles.name, styles.what]}>
          {symbol === UNATTRIBUTED_FUNDING_SYMBOL ? t('trading.futuresReport.unattributedFunding') : symbol}
        </Body>
        <Result value={net} coin={coin} />
      </Row>
      <Row between style={styles.wraps}>
        <Label>
          {t('trading.futuresReport.colTrades')} {trades} · {t('trading.futuresReport.colWinRate')}{' '}
          {winRate.toFixed(1)}%
        </Label>
        <Num tone="muted" weight="500" size={12}>
          {t('trading.futuresReport.colFees')} {formatReportAmount(-fees, coin, true)} ·{' '}
          {t('trading.futuresReport.colFunding')} {formatReportAmount(funding, coin, true)}
        </Num>
      </Row>
    </View>
  )
}

/**
 * The top padding of lineAbove wins over the vertical padding of entry, being the more specific
 * one. The shrinking name leaves room for the amount beside it.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.sm },
  entry: { gap: 4, paddingVertical: spacing.xs },
  lineAbove: {
    paddingTop: spacing.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
  what: { flexShrink: 1, gap: 2 },
  name: { fontFamily: type.sansBold },
  wraps: { flexWrap: 'wrap', columnGap: spacing.md, rowGap: 2 },
  more: { alignItems: 'center' },
})
