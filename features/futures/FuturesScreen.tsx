import { useLocalSearchParams } from 'expo-router'
import { useEffect, useLayoutEffect, useRef } from 'react'
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native'
import { colors, spacing } from '#/core/theme/theme'
import { Divider } from '#/core/ui/layout'
import { Screen } from '#/core/ui/Screen'
import { TradeNav } from '#/core/ui/TradeNav'
import { useFuturesStream } from '#/market-data/futures/useFuturesStream'
import { ChartToggleBar, ContractChart } from './chart/ContractChart'
import { choosePair } from './form/draft'
import { OrderForm } from './form/OrderForm'
import { useFittingDraft } from './form/useFittingDraft'
import { ContractHeader } from './header/ContractHeader'
import { OrderBookColumn } from './OrderBookColumn'
import { PositionsPanel } from './positions/PositionsPanel'
import { streamSymbol } from './rules/pairs'
import { FuturesSheets } from './sheets/FuturesSheets'
import { useFuturesTab } from './tabState'

/** How much above the chart stays in sight when the page scrolls to it: the order buttons. */
const LEFT_ABOVE_CHART = 200

/** Figures subscribe to the market themselves, so that a price tick renders them and not the whole tab. */
export function FuturesScreen() {
  const coinM = useLocalSearchParams().coinM === '1'
  const chartShown = useFuturesTab((tab) => tab.chartShown)
  useFuturesStream(useFuturesTab((tab) => streamSymbol(tab.pair)))
  useFittingDraft()
  const scroll = useRef<ScrollViewInstance>(null)
  useLayoutEffect(() => {
    const isLinear = useFuturesTab.getState().pair.includes('/')
    if (isLinear !== coinM) return
    choosePair(coinM ? 'BTCUSD' : 'BTC/USDT')
    // USDT-M and Coin-M share this screen: the other one starts at the top, wherever this one was scrolled to.
    scroll.current?.scrollTo({ y: 0, animated: false })
  }, [coinM])

  const chartTop = useRef(0)
  const chartCalls = useFuturesTab((tab) => tab.chartCalls)
  const followed = useRef(chartCalls)
  useEffect(() => {
    // This effect runs again when the user comes back to the tab, without having asked for the chart.
    if (chartCalls !== followed.current) scroll.current?.scrollTo({ y: chartTop.current - LEFT_ABOVE_CHART })
    followed.current = chartCalls
  }, [chartCalls])

  return (
    <Screen>
      <TradeNav active={coinM ? 'coinm' : 'futures'} topInset={false} />
      <ScrollView ref={scroll} keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        <ContractHeader />
        <Divider />
        <View style={styles.trading}>
          <View style={styles.book}>
            <OrderBookColumn />
          </View>
          <View style={styles.form}>
            <OrderForm />
          </View>
        </View>
        <View onLayout={({ nativeEvent }) => void (chartTop.current = nativeEvent.layout.y)}>
          {chartShown && <ContractChart />}
        </View>
        <Divider />
        <View style={styles.positions}>
          <PositionsPanel />
        </View>
      </ScrollView>
      <ChartToggleBar />
      <FuturesSheets coinM={coinM} />
    </Screen>
  )
}

const styles = StyleSheet.create({
  content: { paddingBottom: 56 },
  trading: { flexDirection: 'row', gap: 10, padding: spacing.md, backgroundColor: colors.bg },
  book: { flex: 45 },
  form: { flex: 55 },
  positions: { paddingHorizontal: spacing.lg },
})
