/*
 * Switches between a live list of all pairs and the order book of one pair, by a row of buttons.
 * The chosen symbol is the only state. The list takes its tuning from the address of the page, so
 * its settings can be compared without a change to the code.
 */
import { LegendList } from '@legendapp/list/react-native'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { Button } from '#/core/ui/Button'
import { Screen } from '#/core/ui/Screen'
import { MARKET_ROW_HEIGHT, MarketRow } from '#/market-data/MarketRow'
import { DepthLadder } from '#/market-data/OrderBookLadder'
import { usePairSymbols, type SpotPair } from '#/market-data/spotPrices'

/** All spot markets live, and an order book. For developers, and for the measurements of `npm run bench`. */
export function PricesScreen() {
  // An empty string stands for the whole list. It is falsy, which is why the first button falls
  // back to the title 'All' and why Markets is drawn in place of the ladder.
  const [book, setBook] = useState('')
  return (
    <Screen>
      <View style={styles.choice}>
        {['', 'BTC/USDT', 'PEPE/USDT', 'NRV/USDT', 'EURC/USDT'].map((symbol) => (
          <Button
            key={symbol}
            size="sm"
            variant="outline"
            title={symbol || 'All'}
            onPress={() => setBook(symbol)}
          />
        ))}
      </View>
      {book ? (
        <View style={styles.book}>
          <DepthLadder symbol={book} showControls showRatioBar onPriceTap={(price) => console.log(price)} />
        </View>
      ) : (
        <Markets />
      )}
    </Screen>
  )
}

/**
 * Largest first, on a copy, because sort would reorder the caller's array. Volume steps in when
 * turnover is zero or absent: a pair with turnover 0 and volume 500 ranks above one with turnover
 * 300.
 */
const byTurnover = (pairs: SpotPair[]) =>
  [...pairs].sort((one, other) => (other.turnover || other.volume) - (one.turnover || one.volume))

function Markets() {
  const symbols = usePairSymbols(byTurnover)
  // With '?r&d=500' rows are recycled and the draw distance is 500. Without either, recycling is
  // off and the distance is 250. An empty 'd=' counts as 0, since the fallback covers only a
  // missing parameter.
  const q = new URLSearchParams(location.search)
  return (
    <LegendList
      data={symbols}
      keyExtractor={(symbol) => symbol}
      renderItem={({ item }) => (
        <MarketRow symbol={item} fav={false} onPress={setNothing} onToggleFav={setNothing} />
      )}
      recycleItems={q.has('r')}
      drawDistance={Number(q.get('d') ?? 250)}
      getFixedItemSize={() => MARKET_ROW_HEIGHT}
      style={styles.list}
    />
  )
}
/**
 * One shared function, so rows get the same handler on every render.
 */
const setNothing = () => {}

const styles = StyleSheet.create({
  choice: { flexDirection: 'row', flexWrap: 'wrap', gap: 4, padding: 8 },
  book: { width: 190, padding: 8 },
  list: { flex: 1 },
})
