import { memo } from 'react'
import { useTranslation } from 'react-i18next'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { fmtCompact, fmtPct, fmtPriceCompact } from '#/core/format/numbers'
import { colors, font, radius, spacing, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Sparkline } from './Sparkline'
import { usePair } from './spotPrices'
import { usePriceFlash } from './usePriceFlash'

/** A list of these can give its items a fixed size. */
export const MARKET_ROW_HEIGHT = 60

interface MarketRowProps {
  symbol: string
  fav: boolean
  onPress: (symbol: string) => void
  onToggleFav: (symbol: string) => void
}

/** A live market in a list. The row itself never redraws for a price: each of its figures follows the pair alone. */
export const MarketRow = memo(function MarketRow({ symbol, fav, onPress, onToggleFav }: MarketRowProps) {
  const { t } = useTranslation()
  const [base, quote] = symbol.split('/')
  const logo = usePair(symbol, (pair) => pair.logo)
  return (
    <View style={styles.row}>
      <Pressable
        role="button"
        aria-label={`${t('mobile.trade.toggleFavorite', 'Toggle favorite')}: ${symbol}`}
        aria-pressed={fav}
        hitSlop={10}
        onPress={() => onToggleFav(symbol)}
        style={styles.star}
      >
        <Text style={[styles.starText, fav && styles.starred]}>{fav ? '★' : '☆'}</Text>
      </Pressable>
      <Pressable
        role="button"
        onPress={() => onPress(symbol)}
        style={({ pressed }) => [styles.market, pressed && styles.pressed]}
      >
        <CoinLogo coin={base} logo={logo} size={28} />
        <View style={styles.names}>
          <Text numberOfLines={1} style={styles.base}>
            {base}
            <Text style={styles.quote}>/{quote}</Text>
          </Text>
          <Turnover symbol={symbol} />
        </View>
        <Trend symbol={symbol} />
        <Price symbol={symbol} />
        <Change symbol={symbol} />
      </Pressable>
    </View>
  )
})

function Turnover({ symbol }: { symbol: string }) {
  const { t } = useTranslation()
  const text = usePair(symbol, ({ turnover, volume }) =>
    turnover > 0
      ? `${t('mobile.markets.turnover', 'Turnover')} ${fmtCompact(turnover)}`
      : `${t('mobile.markets.volume', 'Vol')} ${fmtCompact(volume)}`,
  )
  return (
    <Text numberOfLines={1} style={[font.mono, styles.turnover]}>
      {text}
    </Text>
  )
}

function Trend({ symbol }: { symbol: string }) {
  const trend = usePair(symbol, (pair) => pair.trend)
  const up = usePair(symbol, (pair) => pair.chg >= 0)
  return <Sparkline data={trend} up={up} width={52} height={22} />
}

function Price({ symbol }: { symbol: string }) {
  const price = usePair(symbol, (pair) => pair.close) ?? NaN
  const flash = usePriceFlash(price)
  return (
    <Text
      numberOfLines={1}
      adjustsFontSizeToFit
      minimumFontScale={0.8}
      style={[font.mono, styles.price, flash && flashes[flash]]}
    >
      {fmtPriceCompact(price)}
    </Text>
  )
}

function Change({ symbol }: { symbol: string }) {
  const text = usePair(symbol, (pair) => fmtPct(pair.chg * 100)) ?? '--'
  return (
    <View style={[styles.change, text.startsWith('-') && styles.falling]}>
      <Text style={[font.mono, styles.changeText]}>{text}</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  row: { height: MARKET_ROW_HEIGHT, flexDirection: 'row' },
  star: { width: 38, alignItems: 'center', justifyContent: 'center' },
  starText: { fontSize: 17, color: colors.textMuted },
  starred: { color: colors.gold },
  market: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingRight: spacing.lg,
  },
  pressed: { backgroundColor: colors.hover },
  names: { flex: 1 },
  base: { color: colors.text, fontSize: 14, fontFamily: type.sansBold },
  quote: { color: colors.textMuted, fontSize: 11, fontFamily: type.sansRegular },
  turnover: { color: colors.textMuted, fontSize: 11, fontFamily: type.sansRegular, paddingTop: 2 },
  price: {
    width: 76,
    color: colors.text,
    fontSize: 14,
    fontFamily: type.tradingMono,
    textAlign: 'right',
  },
  change: {
    width: 66,
    alignItems: 'center',
    paddingVertical: 6,
    borderRadius: radius.sm,
    backgroundColor: colors.green,
  },
  falling: { backgroundColor: colors.red },
  changeText: { color: colors.onBrand, fontSize: 12, fontFamily: type.tradingMonoBold },
})
const flashes = { up: { color: colors.green }, down: { color: colors.red } }
