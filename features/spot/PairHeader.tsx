/*
 * Shows the chosen pair above the trading screen: its name, which opens the choice of another, the
 * tools beside it, the last price with its change, and the day's statistics. The header itself
 * only passes on the symbol and the callbacks. `LastPrice` and `Statistics` each subscribe to the
 * market on their own, so the name and tools need not follow the ticks.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { fmtCompact, fmtKnownPrice, fmtPct, pnlTone } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Label, Num, Pill, Span, Text } from '#/core/ui/text'
import { PairTools } from '#/market-data/PairTools'
import { usePair } from '#/market-data/spotPrices'

interface PairHeaderProps {
  symbol: string
  chartShown: boolean
  onChart: () => void
  onPick: () => void
}

/**
 * Holds no state: whether the chart is shown and which pair is chosen are up to the parent.
 */
export function PairHeader({ symbol, chartShown, onChart, onPick }: PairHeaderProps) {
  return (
    <View style={styles.header}>
      <Row between>
        <View role="heading" aria-level={1} style={styles.title}>
          <Pressable onPress={onPick} hitSlop={10} role="button" style={fades()}>
            <Text numberOfLines={1} style={styles.pair}>
              {symbol} <Span style={styles.arrow}>▾</Span>
            </Text>
          </Pressable>
        </View>
        <Row style={styles.tools}>
          <PairTools pair={symbol} chartShown={chartShown} onChart={onChart} />
        </Row>
      </Row>
      <Row style={styles.prices}>
        <LastPrice symbol={symbol} />
        <Statistics symbol={symbol} />
      </Row>
    </View>
  )
}

function LastPrice({ symbol }: { symbol: string }) {
  // Each selector returns finished text and has its own fallback, used while the pair is unknown.
  const price = usePair(symbol, (pair) => fmtKnownPrice(pair.close)) ?? '--'
  // `chg` is a fraction, so 0.025 is handed over as 2.5 percent.
  const change = usePair(symbol, (pair) => fmtPct(pair.chg * 100)) ?? '--'
  // Comes from the sign of the change, and colours both price and pill so that they agree.
  const tone = usePair(symbol, (pair) => pnlTone(pair.chg)) ?? 'plain'
  // More than 10 characters get the smaller size: '0.0000012345' has 12 and is set in 19,
  // '64,250.10' has 9 and is set in 24.
  return (
    <View style={styles.last}>
      <Num fits size={price.length > 10 ? 19 : 24} tone={tone}>
        {price}
      </Num>
      <Pill text={change} tone={tone} />
    </View>
  )
}

function Statistics({ symbol }: { symbol: string }) {
  const { t } = useTranslation()
  const high = usePair(symbol, (pair) => fmtKnownPrice(pair.high)) ?? '--'
  const low = usePair(symbol, (pair) => fmtKnownPrice(pair.low)) ?? '--'
  // A volume of 0 is shown as dashes, like an unknown pair.
  const volume = usePair(symbol, (pair) => (pair.volume > 0 ? fmtCompact(pair.volume) : '--')) ?? '--'
  // The label doubles as the React key, so the three translations must differ from one another.
  // Volume is labelled with the base, the part before the slash.
  const figures = [
    [t('trading.layout.high24h'), high],
    [t('trading.layout.low24h'), low],
    [t('trading.stats.vol', { base: symbol.split('/')[0] }), volume],
  ]
  return (
    <View style={styles.statistics}>
      {figures.map(([label, value]) => (
        <Row key={label} between style={styles.figure}>
          <Label style={styles.small}>{label}</Label>
          <Num size={11} weight="500">
            {value}
          </Num>
        </Row>
      ))}
    </View>
  )
}

/**
 * Price and statistics share the width equally, each with `flex: 1`.
 */
const styles = StyleSheet.create({
  header: { paddingHorizontal: spacing.lg, paddingVertical: spacing.md, gap: spacing.sm },
  title: { flexShrink: 1 },
  pair: { color: colors.text, fontFamily: type.display, fontSize: 18 },
  arrow: { color: colors.textSecondary, fontSize: 14 },
  tools: { gap: spacing.xl },
  prices: { gap: spacing.lg, alignItems: 'flex-start' },
  last: { flex: 1, gap: 6 },
  statistics: { flex: 1, gap: 4 },
  figure: { gap: spacing.sm },
  small: { fontSize: 11 },
})
