/*
 * Shows the account's results as three figures above the list of closed trades, with a button to
 * reread that list. The figures come from the account and the trades from terminalHistoryQuery, so
 * the two are separate reads and the figures are not summed from the cards below.
 */
import { ScrollView, StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { radius, spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { readAgain } from '#/core/ui/pullToRefresh'
import { fmtProfit, winRateText } from '#/features/forex/forexRules'
import { ink } from '#/features/forex/terminal/ink'
import { InkButton, Words } from '#/features/forex/terminal/InkParts'
import { useAccountFigures } from './AccountStrip'
import { profitColor } from './CardParts'
import { ClosedList, terminalHistoryQuery } from './ClosedList'

export function HistoryTab() {
  const { t } = useTranslation()
  // The account can be undefined, so each figure below has to cope with that on its own.
  const account = useAccountFigures()
  // A missing account gives '--' for the win rate and the trades, while a real count of 0 still
  // shows as '0' because ?? replaces just null and undefined. The '—' is handed to winRateText for
  // an account that is there. Two figures carry no color, so it reaches Words as undefined.
  const figures = [
    {
      name: t('markets.forex.totalRealized'),
      value: fmtProfit(account?.totalPnl).text,
      color: profitColor(account?.totalPnl),
    },
    { name: t('trading.futuresReport.colWinRate'), value: account ? winRateText(account, '—') : '--' },
    { name: t('trading.futuresReport.colTrades'), value: String(account?.totalTrades ?? '--') },
  ]
  // The heading row stands outside the ScrollView, so the refresh button stays in reach however
  // far the trades are scrolled.
  return (
    <View style={styles.page}>
      <Row between style={styles.head}>
        <Words role="heading" bold size={18}>
          {t('markets.forex.tradingHistory')}
        </Words>
        <InkButton
          title="↻"
          label={t('common.refresh')}
          onPress={() => void readAgain([terminalHistoryQuery])}
        />
      </Row>
      <ScrollView contentContainerStyle={styles.content}>
        <View style={styles.figures}>
          {figures.map(({ name, value, color }) => (
            <View key={name} style={styles.figure}>
              <Words size={11} color={ink.textSecondary} style={styles.centred}>
                {name}
              </Words>
              <Words bold fits size={15} color={color}>
                {value}
              </Words>
            </View>
          ))}
        </View>
        <ClosedList />
      </ScrollView>
    </View>
  )
}

/**
 * space-between lines up the values at the foot of the row even when one translated name wraps
 * onto two lines and its neighbours don't.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  head: {
    minHeight: 52,
    paddingHorizontal: spacing.md,
  },
  content: { gap: spacing.md, padding: spacing.md, paddingTop: 0 },
  figures: {
    flexDirection: 'row',
    gap: 8,
    padding: spacing.md,
    borderRadius: radius.md,
    backgroundColor: ink.panel,
  },
  figure: { flex: 1, alignItems: 'center', justifyContent: 'space-between', gap: 4 },
  centred: { textAlign: 'center' },
})
