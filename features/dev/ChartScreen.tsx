/*
 * Puts candle charts and a TradingView chart on one scrolling page. The first chart carries price
 * lines and markers, and pressing a line writes its type into the text below. The other candle
 * charts get nothing but a symbol, one of them a pair named as not traded.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { ScrollView } from 'react-native'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Screen } from '#/core/ui/Screen'
import { Text } from '#/core/ui/text'
import { CandleChart, type ChartMarker, type ChartPriceLine } from '#/market-data/CandleChart'
import { usePair } from '#/market-data/spotPrices'
import { TradingViewChart } from '#/market-data/TradingViewChart'

/** Every kind of chart on one page, for developers. */
export function ChartScreen() {
  const [pressed, setPressed] = useState('nothing')
  // Where the price stood at first: the lines should not run away from the tests.
  const price = usePair('BTC/USDT', ({ close }) => close)
  // The price may still be undefined on the first render. The next line then stores the first one
  // that arrives, during rendering, and its check for undefined keeps that from repeating.
  const [start, setStart] = useState(price)
  if (start === undefined && price !== undefined) setStart(price)

  return (
    <Screen>
      <ScrollView contentContainerStyle={{ gap: spacing.lg, padding: spacing.md }}>
        <CandleChart
          symbol="BTC/USDT"
          height={340}
          lines={start ? linesAround(start) : []}
          markers={markers}
          onLinePress={(line) => setPressed(String(line.type))}
        />
        <Text style={{ color: colors.text }}>Pressed: {pressed}</Text>
        <Button
          variant="outline"
          title="Full screen"
          onPress={() => router.push({ pathname: '/chart/[symbol]', params: { symbol: 'BTC/USDT' } })}
        />
        <CandleChart symbol="XRP/USDT" />
        <CandleChart symbol="NOT/TRADED" />
        <TradingViewChart tvSymbol="NASDAQ:AAPL" height={200} overlayLabel="Prices of another market" />
      </ScrollView>
    </Screen>
  )
}

/**
 * Places the lines by factors of the price: at 100,000 the position lies at 99,700, the target at
 * 101,200 and the liquidation at 98,500. The last one is marked as not clickable.
 */
const linesAround = (price: number): ChartPriceLine[] => [
  {
    type: 'position',
    side: 'long',
    price: price * 0.997,
    color: colors.green,
    leftBadge: 'Long 0.25',
    rightBadge: '+$482.10',
    rightBadgeColor: colors.green,
  },
  { type: 'tp', price: price * 1.012, color: colors.green, dashed: true, title: 'TP' },
  { type: 'liq', price: price * 0.985, color: colors.red, dashed: true, title: 'Liq', clickable: false },
]

const hour = 3_600_000
/**
 * The times are worked out once, when the module loads, so the markers keep their place however
 * often the screen renders.
 */
const markers: ChartMarker[] = [
  {
    time: Date.now() - 30 * hour,
    position: 'belowBar',
    color: colors.green,
    shape: 'circle',
    text: 'B',
    size: 1,
  },
  {
    time: Date.now() - 9 * hour,
    position: 'aboveBar',
    color: colors.red,
    shape: 'circle',
    text: 'S',
    size: 1,
  },
]
