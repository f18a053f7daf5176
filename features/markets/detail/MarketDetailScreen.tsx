/*
 * Shows one trading pair: its price, its 24-hour figures and a candle chart with lines for the
 * user's futures positions. The symbol comes from the route, is normalised once, and is handed
 * down to the header, statistics and chart, which read their own data for it. The button at the
 * bottom stores the pair as the selected one and opens the trade page.
 */
import { router, Stack, useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { fmtCompact, fmtKnownPrice, fmtPct, fmtPrice, pnlTone } from '#/core/format/numbers'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Card, Row } from '#/core/ui/layout'
import { Screen } from '#/core/ui/Screen'
import { Label, Num, Pill } from '#/core/ui/text'
import { buildFuturesChartLines } from '#/features/futures/chart/chartLines'
import { entrustsQuery } from '#/features/futures/futuresQueries'
import { TpSlSheet } from '#/features/futures/protection/TpSlSheet'
import type { FuturesPosition } from '#/features/futures/rules/positions'
import { useSelectedPair } from '#/features/spot/selectedPair'
import { CandleChart } from '#/market-data/CandleChart'
import { usePair } from '#/market-data/spotPrices'
import { chartPositionsQuery } from './detailQueries'
import { normalizeSymbol } from './detailRules'

export function MarketDetailScreen() {
  const { t } = useTranslation()
  const symbol = normalizeSymbol(useLocalSearchParams().symbol)
  const goTrade = () => {
    // The pair is selected before the navigation, so the trade page can find it already set.
    // getState reaches the store without subscribing this screen to it.
    useSelectedPair.getState().setSymbol(symbol)
    router.push('/trade')
  }
  return (
    <Screen edges={['bottom']}>
      <Stack.Screen options={{ title: symbol }} />
      <ScrollView
        // Otherwise the page jumps when the user touches the chart.
        scrollsChildToFocus={false}
        contentContainerStyle={styles.content}
      >
        <PriceHeader symbol={symbol} />
        <Statistics symbol={symbol} />
        <ChartWithPositions symbol={symbol} />
      </ScrollView>
      <View style={styles.footer}>
        <Button title={t('p2p.home.col.trade')} onPress={goTrade} />
      </View>
    </Screen>
  )
}

function PriceHeader({ symbol }: { symbol: string }) {
  const logo = usePair(symbol, (pair) => pair.logo)
  // Dashes stand in when there is no price to show; change and tone fall back to zero and plain,
  // so the header keeps its shape.
  const price = usePair(symbol, (pair) => fmtKnownPrice(pair.close)) ?? '--'
  // chg is a fraction, so 0.025 is passed on as 2.5.
  const change = usePair(symbol, (pair) => fmtPct(pair.chg * 100)) ?? fmtPct(0)
  const tone = usePair(symbol, (pair) => pnlTone(pair.chg)) ?? 'plain'
  return (
    <Row style={styles.header}>
      <CoinLogo coin={symbol} logo={logo} size={40} />
      <Num fits size={28} tone={tone} style={styles.grows}>
        {price}
      </Num>
      <Pill text={change} tone={tone} style={styles.change} />
    </Row>
  )
}

function Statistics({ symbol }: { symbol: string }) {
  const { t } = useTranslation()
  // BTC/USDT gives base BTC and quote USDT. Without a slash, quote is empty instead of undefined.
  const [base = '', quote = ''] = symbol.split('/')
  const high = usePair(symbol, (pair) => fmtPrice(pair.high))
  const low = usePair(symbol, (pair) => fmtPrice(pair.low))
  const volume = usePair(symbol, (pair) => fmtCompact(pair.volume))
  // Without a reported turnover it is estimated from the closing price: a volume of 100 at a close
  // of 250 gives 25,000.
  const turnover = usePair(symbol, (pair) =>
    fmtCompact(pair.turnover > 0 ? pair.turnover : pair.volume * pair.close),
  )
  const figures = [
    [t('markets.gold.high24h'), high],
    [t('markets.gold.low24h'), low],
    [t('market.volume24h', { base }), volume],
    [t('market.turnover24h', { quote }), turnover],
  ]
  return (
    <Card style={styles.statistics}>
      {figures.map(([label, value]) => (
        <View key={label} style={styles.figure}>
          <Label>{label}</Label>
          <Num fits>{value ?? '--'}</Num>
        </View>
      ))}
    </Card>
  )
}

/**
 * A tap on a chart line puts the position it carries into edited, which is what the sheet works
 * on; closing the sheet sets it back to undefined.
 */
function ChartWithPositions({ symbol }: { symbol: string }) {
  const { data: positions } = useAccountQuery(chartPositionsQuery)
  const { data: entrusts = [] } = useAccountQuery(entrustsQuery)
  const [edited, setEdited] = useState<FuturesPosition>()
  // Positions not yet read count as none for the chart, while the sheet receives the undefined
  // itself.
  const lines = buildFuturesChartLines(symbol, false, positions ?? [], entrusts)
  return (
    <>
      <CandleChart symbol={symbol} height={360} lines={lines} onLinePress={({ data }) => setEdited(data)} />
      <TpSlSheet position={edited} positions={positions} onClose={() => setEdited(undefined)} />
    </>
  )
}

/**
 * Figures take half the width and wrap, so the four of them form two rows of two.
 */
const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.lg },
  header: { gap: spacing.md },
  grows: { flex: 1 },
  change: { minWidth: 76, alignItems: 'center', alignSelf: 'center' },
  statistics: { flexDirection: 'row', flexWrap: 'wrap', rowGap: spacing.md },
  figure: { width: '50%', gap: 3, paddingEnd: spacing.sm },
  footer: { paddingHorizontal: spacing.lg, paddingVertical: spacing.md },
})
