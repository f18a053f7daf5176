/*
 * Shows the pairs picked by overviewPairs as small cards beside each other. MarketOverview knows
 * only the symbols, the card adds logo and name, and Figures reads the values that move with the
 * market. Keeping these apart spares the card a render when only a price changes.
 */
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native'
import { fmtPct, fmtPrice } from '#/core/format/numbers'
import { spacing, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { fades } from '#/core/ui/fades'
import { Card, Row } from '#/core/ui/layout'
import { SkeletonCard } from '#/core/ui/Skeleton'
import { Body, Num } from '#/core/ui/text'
import { overviewPairs } from '#/features/markets/marketLists'
import { openMarket } from '#/features/markets/openMarket'
import { Sparkline } from '#/market-data/Sparkline'
import { isRising } from '#/market-data/spotPairs'
import { usePair, usePairSymbols, usePriceListState } from '#/market-data/spotPrices'
import { Reveal } from './Reveal'

/**
 * Used by the skeletons alone. Loaded cards take their height from their contents, so a change
 * there calls for a new value here, or the page shifts when prices arrive.
 */
const CARD_HEIGHT = 112

export function MarketOverview() {
  const symbols = usePairSymbols(overviewPairs)
  const { isFirstRead } = usePriceListState()
  // Without symbols, three skeletons hold the place during the first read; after it the result is
  // false, which React draws as nothing.
  if (symbols.length === 0)
    return (
      isFirstRead && (
        <View style={styles.cards}>
          {[0, 1, 2].map((place) => (
            <SkeletonCard key={place} height={CARD_HEIGHT} style={styles.grows} />
          ))}
        </View>
      )
    )
  return (
    <Reveal delay={80}>
      <View style={styles.cards}>
        {symbols.map((symbol) => (
          <OverviewMiniCard key={symbol} symbol={symbol} />
        ))}
      </View>
    </Reveal>
  )
}

function OverviewMiniCard({ symbol }: { symbol: string }) {
  const [base = ''] = symbol.split('/')
  const logo = usePair(symbol, (pair) => pair.logo)
  return (
    <Pressable role="link" onPress={() => openMarket(symbol)} style={fades(styles.grows)}>
      <Card style={styles.card}>
        <Row style={styles.coin}>
          <CoinLogo coin={base} logo={logo} size={20} />
          <Body numberOfLines={1} style={styles.name}>
            {base}
          </Body>
        </Row>
        <Figures symbol={symbol} />
      </Card>
    </Pressable>
  )
}

function Figures({ symbol }: { symbol: string }) {
  const up = usePair(symbol, isRising)
  // The change is held as a fraction: 0.025 is formatted as 2.5 percent.
  const change = usePair(symbol, (pair) => fmtPct(pair.chg * 100))
  const price = usePair(symbol, (pair) => fmtPrice(pair.close))
  const trend = usePair(symbol, (pair) => pair.trend)
  // Three cards beside each other leave a small phone's curves less room.
  const width = Math.min(92, (useWindowDimensions().width - 2 * spacing.lg - 2 * spacing.sm) / 3 - 22)
  // If side padding and gaps add up to 56, a 360 wide screen gives 304 / 3 - 22, about 79, while a
  // 430 wide one would give about 103 and is held at 92. An undefined up turns the change muted,
  // so it does not pass for a fall.
  return (
    <>
      <Num fits size={12} tone={up === undefined ? 'muted' : up ? 'up' : 'down'}>
        {change}
      </Num>
      <Num fits>{price}</Num>
      <Sparkline data={trend} up={up} width={width} height={24} />
    </>
  )
}

const styles = StyleSheet.create({
  cards: { flexDirection: 'row', gap: spacing.sm },
  grows: { flex: 1 },
  card: { gap: 4, padding: 10, overflow: 'hidden' },
  coin: { gap: 6 },
  name: { flex: 1, fontFamily: type.sansBold },
})
