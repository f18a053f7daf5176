/*
 * Lays out the spot trading page from the pair held in a shared store. The symbol goes from there
 * to the header, chart, ladder, form and orders, so picking another pair redraws them all for it.
 * The order form's state is created at this level because two neighbours need it: the form itself
 * and the ladder, where a tapped price goes in through form.tapPrice.
 */
import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { colors, spacing } from '#/core/theme/theme'
import { Divider } from '#/core/ui/layout'
import { Screen } from '#/core/ui/Screen'
import { TradeNav } from '#/core/ui/TradeNav'
import { OrderForm } from '#/features/spot/form/OrderForm'
import { useOrderForm } from '#/features/spot/form/useOrderForm'
import { PairChart } from '#/features/spot/orders/PairChart'
import { SpotOrdersSection } from '#/features/spot/orders/SpotOrdersSection'
import { DepthLadder } from '#/market-data/OrderBookLadder'
import { PairPickerModal } from '#/market-data/PairPickerModal'
import { PairHeader } from './PairHeader'
import { useSelectedPair } from './selectedPair'

export function TradeScreen() {
  const symbol = useSelectedPair((selected) => selected.symbol)
  const form = useOrderForm(symbol)
  // While this is false the chart is unmounted, not merely hidden, so PairChart starts afresh when
  // it is shown again.
  const [chartShown, setChartShown] = useState(true)
  // Choosing a pair only writes to the store. This flag goes back to false through onClose alone.
  const [picking, setPicking] = useState(false)
  return (
    <Screen>
      <TradeNav active="spot" topInset={false} />
      <ScrollView keyboardShouldPersistTaps="handled">
        <PairHeader
          symbol={symbol}
          chartShown={chartShown}
          onChart={() => setChartShown(!chartShown)}
          onPick={() => setPicking(true)}
        />
        {chartShown && (
          <View style={styles.chart}>
            <PairChart symbol={symbol} />
          </View>
        )}
        <Divider />
        <View style={styles.trading}>
          <View style={styles.book}>
            <DepthLadder symbol={symbol} showRatioBar showControls onPriceTap={form.tapPrice} />
          </View>
          <View style={styles.form}>
            <OrderForm symbol={symbol} form={form} />
          </View>
        </View>
        <SpotOrdersSection symbol={symbol} />
      </ScrollView>
      <PairPickerModal
        visible={picking}
        onClose={() => setPicking(false)}
        onSelect={(pair) => useSelectedPair.getState().setSymbol(pair)}
      />
    </Screen>
  )
}

/**
 * The two flex numbers are shares of the row: of 400 points left after padding and gap, the ladder
 * gets 180 and the form 220.
 */
const styles = StyleSheet.create({
  chart: { paddingHorizontal: spacing.md, paddingBottom: spacing.md },
  trading: { flexDirection: 'row', gap: spacing.md, padding: spacing.md, backgroundColor: colors.bg },
  book: { flex: 45 },
  form: { flex: 55 },
})
