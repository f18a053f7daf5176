/*
 * Draws one market as a row of fixed height. The row itself takes little more than a symbol, and
 * Traded, Trend and Price each look up their own values by that symbol through usePair. The star
 * stands beside the pressable part, not inside it, so a tap on it does not open the market as
 * well.
 */
import { memo } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { fmtCompact, fmtPriceCompact } from '#/core/format/numbers'
import { pressedState } from '#/core/inputs/ToggleButton'
import { useTranslation } from '#/core/texts/i18n'
import { colors, font, spacing, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { fades } from '#/core/ui/fades'
import { PressableRow } from '#/core/ui/PressableRow'
import { Figure, Span } from '#/core/ui/text'
import { ChangeBadge } from '#/features/markets/ChangeBadge'
import { Sparkline } from '#/market-data/Sparkline'
import { isRising } from '#/market-data/spotPairs'
import { usePair } from '#/market-data/spotPrices'
import { usePriceFlash } from './usePriceFlash'

/** Every row has this height: lists need it for `rowHeight`. */
export const MARKET_ROW_HEIGHT = 60

/**
 * The callbacks receive the symbol instead of closing over it. One function can then serve the
 * whole list, and memo can skip rows whose props stay the same; an inline function from the parent
 * would undo that.
 */
interface MarketRowProps {
  symbol: string
  fav: boolean
  onPress: (symbol: string) => void
  onToggleFav: (symbol: string) => void
  /** Without the curve, where names and prices need the room. */
  narrow: boolean
}

/** A live market in a list. Each live text renders by itself, not the row around it. */
export const MarketRow = memo(function MarketRow(props: MarketRowProps) {
  const { symbol, fav, onPress, onToggleFav, narrow } = props
  const { t } = useTranslation()
  // "BTC/USDT" becomes "BTC" and "USDT". The slash has to be there, as quote has no fallback.
  const [base, quote] = symbol.split('/')
  const logo = usePair(symbol, (pair) => pair.logo)
  return (
    <View style={styles.row}>
      <Pressable
        role="button"
        aria-label={`${t('mobile.trade.toggleFavorite')}: ${symbol}`}
        {...pressedState(fav)}
        onPress={() => onToggleFav(symbol)}
        style={fades(styles.star)}
      >
        <Figure style={fav ? styles.starred : styles.unstarred}>{fav ? '★' : '☆'}</Figure>
      </Pressable>
      <PressableRow role="button" onPress={() => onPress(symbol)} style={styles.market} lit={colors.hover}>
        <CoinLogo coin={base} logo={logo} size={28} />
        <View style={styles.names}>
          <Figure style={styles.base}>
            {base}
            <Span style={styles.quote}>{`/${quote}`}</Span>
          </Figure>
          <Traded symbol={symbol} />
        </View>
        {!narrow && <Trend symbol={symbol} />}
        <Price symbol={symbol} />
        <ChangeBadge symbol={symbol} />
      </PressableRow>
    </View>
  )
})

function Traded({ symbol }: { symbol: string }) {
  const { t } = useTranslation()
  const turnover = t('mobile.markets.turnover')
  const volume = t('mobile.markets.volume')
  // The selector returns the finished text, so a change too small to show gives an equal result.
  // Without a turnover the label switches too: a turnover of 0 and a volume of 6 show as volume.
  const traded = usePair(symbol, (pair) =>
    pair.turnover > 0 ? `${turnover} ${fmtCompact(pair.turnover)}` : `${volume} ${fmtCompact(pair.volume)}`,
  )
  return (
    <Figure fits style={styles.turnover}>
      {traded}
    </Figure>
  )
}

function Trend({ symbol }: { symbol: string }) {
  const points = usePair(symbol, (pair) => pair.trend)
  const up = usePair(symbol, isRising)
  return <Sparkline data={points} up={up} width={52} height={22} />
}

function Price({ symbol }: { symbol: string }) {
  // An unknown price is NaN, not 0: usePriceFlash sees no direction in it, so the first real price
  // does not flash as a rise. NaN is also equal to itself under the Object.is used there, so it
  // sets no state on every render.
  const price = usePair(symbol, (pair) => pair.close) ?? NaN
  const flash = usePriceFlash(price, 600, symbol)
  return (
    <Figure fits style={[styles.price, flash && styles[flash]]}>
      {fmtPriceCompact(price)}
    </Figure>
  )
}

/**
 * The keys up and down are looked up by the value of Flash, so they must keep those names. Only
 * names takes the width left over; ROOM_BESIDE_NAMES in MarketsScreen sums up the rest, so a
 * change to a width, gap or padding here has to be carried over there.
 */
const styles = StyleSheet.create({
  row: { height: MARKET_ROW_HEIGHT, flexDirection: 'row' },
  star: { width: 34, alignItems: 'center', justifyContent: 'center' },
  starred: { fontSize: 17, color: colors.gold },
  unstarred: { fontSize: 17, color: colors.textMuted },
  market: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    paddingRight: spacing.lg,
  },
  names: { flex: 1 },
  base: { color: colors.text, fontSize: 14, fontFamily: type.sansBold },
  quote: { color: colors.textMuted, fontSize: 11, fontFamily: type.sansRegular },
  turnover: {
    paddingTop: 2,
    color: colors.textMuted,
    fontSize: 11,
    fontFamily: type.sansRegular,
    ...font.mono,
  },
  price: {
    minWidth: 62,
    maxWidth: 70,
    color: colors.text,
    fontSize: 14,
    fontFamily: type.tradingMono,
    textAlign: 'right',
    ...font.mono,
  },
  up: { color: colors.green },
  down: { color: colors.red },
})
