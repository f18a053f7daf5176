/*
 * Shows the order book ladder for one of four pairs, chosen in a segmented control. The chosen
 * symbol is the sole state, and a change hands the ladder another pair. The labels keep what
 * stands before the slash: 'PEPE/USDT' becomes 'PEPE'.
 */
import { useState } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { Segmented } from '#/core/inputs/Segmented'
import { Screen } from '#/core/ui/Screen'
import { DepthLadder } from '#/market-data/OrderBookLadder'

/** Four kinds of order book: the market's, one with tiny prices, the exchange's own, and none. */
const pairs = ['BTC/USDT', 'PEPE/USDT', 'NRV/USDT', 'EURC/USDT']

export function BookScreen() {
  const [symbol, setSymbol] = useState(pairs[0]!)
  return (
    <Screen>
      <ScrollView contentContainerStyle={styles.page}>
        <Segmented
          value={symbol}
          onChange={setSymbol}
          options={pairs.map((value) => ({ value, label: value.split('/')[0]! }))}
        />
        <DepthLadder symbol={symbol} showControls showRatioBar />
      </ScrollView>
    </Screen>
  )
}

const styles = StyleSheet.create({ page: { width: 206, gap: 12, padding: 8 } })
