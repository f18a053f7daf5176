/*
 * Draws the candle chart of the tab's contract and the bar that shows or hides it. ContractChart
 * gathers pair, positions, orders and mark price, lets chartLines turn them into lines and
 * markers, and gives these to CandleChart. A tapped line hands back the position it carries, which
 * goes into the tab's state as levelsOf. ChartToggleBar shares no props with the chart: it works
 * through chartShown and toggleChart.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Text } from '#/core/ui/text'
import { entrustsQuery, positionsQuery } from '#/features/futures/futuresQueries'
import { isInverse } from '#/features/futures/rules/contracts'
import { streamSymbol } from '#/features/futures/rules/pairs'
import { useTabContract } from '#/features/futures/tabQueries'
import { showInTab, toggleChart, useFuturesTab } from '#/features/futures/tabState'
import { CandleChart } from '#/market-data/CandleChart'
import { useContractMark } from '#/market-data/futures/useFuturesStream'
import { buildEntryMarkers, buildFuturesChartLines, type FuturesChartLine } from './chartLines'

/** Candles with the user's positions and orders. A tap on a position's entry edits its take-profit and stop-loss. */
export function ContractChart() {
  const symbol = useFuturesTab((tab) => streamSymbol(tab.pair))
  // Decides whose lines appear, coin-margined or USDT-margined. Both kinds can share one stream
  // symbol, so the symbol alone can't tell them apart.
  const inverse = isInverse(useTabContract())
  // Empty while there is no answer, so the candles are drawn without lines meanwhile.
  const positions = useAccountQuery(positionsQuery).data ?? []
  const entrusts = useAccountQuery(entrustsQuery).data ?? []

  const mark = useContractMark(symbol, (price) => price)

  // Entry, take-profit and stop-loss lines are clickable and carry a position; order and
  // liquidation lines do neither.
  const handleChartLinePress = ({ data }: FuturesChartLine) => showInTab({ levelsOf: data })
  return (
    <View style={styles.chart}>
      <CandleChart
        symbol={symbol}
        height={240}
        lines={buildFuturesChartLines(symbol, inverse, positions, entrusts, mark)}
        markers={buildEntryMarkers(symbol, inverse, positions)}
        onLinePress={handleChartLinePress}
      />
    </View>
  )
}

/** Always in reach at the foot of the tab. */
export function ChartToggleBar() {
  const { t } = useTranslation()
  const pair = useFuturesTab((tab) => tab.pair)
  const shown = useFuturesTab((tab) => tab.chartShown)
  // The arrow points down while the chart is shown and up while it is hidden. hitSlop widens the
  // tap area of the small text by 12 points on each side.
  return (
    <Row between style={styles.bar}>
      <Text numberOfLines={1} style={styles.title}>
        {t('markets.futures.form.chartOf', { pair })}
      </Text>
      <Pressable
        role="button"
        aria-label={t(shown ? 'markets.futures.form.chartHideLabel' : 'markets.futures.form.chartShowLabel')}
        hitSlop={12}
        onPress={toggleChart}
        style={fades(styles.toggle)}
      >
        <Text style={styles.action}>
          {t(shown ? 'markets.futures.form.chartHide' : 'markets.futures.form.chartShow')}
        </Text>
        <Text style={styles.arrow}>{shown ? '∨' : '∧'}</Text>
      </Pressable>
    </Row>
  )
}

/**
 * title may shrink and is cut to one line, so a long pair leaves the toggle in view.
 */
const styles = StyleSheet.create({
  chart: {
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    backgroundColor: colors.bg,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
  bar: {
    gap: spacing.md,
    height: 42,
    paddingHorizontal: spacing.lg,
    backgroundColor: colors.card,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
  title: { flexShrink: 1, color: colors.text, fontFamily: type.displayMedium, fontSize: 13 },
  toggle: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  action: { color: colors.textSecondary, fontSize: 12 },
  arrow: { color: colors.textSecondary, fontSize: 12 },
})
