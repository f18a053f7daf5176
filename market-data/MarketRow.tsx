import { memo } from 'react'
import { StyleSheet, type TextStyle } from 'react-native'
import { fmtCompact, fmtPct, fmtPriceCompact } from '#/core/format/numbers'
import { Box, PressBox } from '#/core/platform/Box'
import { Figure } from '#/core/platform/Figure'
import { type TFunction, useTranslation } from '#/core/texts/i18n'
import { colors, font, radius, spacing, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { pressedState } from '#/core/ui/ToggleButton'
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
  /** Without the curve, where names and prices need the room. */
  narrow?: boolean
}

/** A live market in a list. The row itself never redraws for a price: each of its figures follows the pair alone. */
export const MarketRow = memo(function MarketRow(props: MarketRowProps) {
  const { symbol, fav, onPress, onToggleFav, narrow = false } = props
  const { t } = useTranslation()
  const [base, quote] = symbol.split('/')
  const logo = usePair(symbol, (pair) => pair.logo)
  return (
    <Box style={styles.row}>
      <PressBox
        aria-label={`${t('mobile.trade.toggleFavorite', 'Toggle favorite')}: ${symbol}`}
        {...pressedState(fav)}
        hitSlop={10}
        onPress={() => onToggleFav(symbol)}
        style={styles.star}
      >
        <Figure style={[styles.starText, fav ? styles.starred : undefined]}>{fav ? '★' : '☆'}</Figure>
      </PressBox>
      <PressBox onPress={() => onPress(symbol)} pressedColor={colors.hover} style={styles.market}>
        <CoinLogo coin={base} logo={logo} size={28} />
        <Box style={styles.names}>
          <Figure maxFontSizeMultiplier={1.3} style={styles.base}>
            {base}
            <Figure inline style={styles.quote}>
              {`/${quote}`}
            </Figure>
          </Figure>
          <Turnover symbol={symbol} t={t} />
        </Box>
        {!narrow && <Trend symbol={symbol} />}
        <Price symbol={symbol} />
        <Change symbol={symbol} />
      </PressBox>
    </Box>
  )
})

function Turnover({ symbol, t }: { symbol: string; t: TFunction }) {
  const text = usePair(symbol, ({ turnover, volume }) =>
    turnover > 0
      ? `${t('mobile.markets.turnover', 'Turnover')} ${fmtCompact(turnover)}`
      : `${t('mobile.markets.volume', 'Vol')} ${fmtCompact(volume)}`,
  )
  return (
    <Figure maxFontSizeMultiplier={1.3} style={styles.turnover}>
      {text ?? ''}
    </Figure>
  )
}

function Trend({ symbol }: { symbol: string }) {
  const trend = usePair(symbol, (pair) => pair.trend)
  const up = usePair(symbol, (pair) => pair.chg >= 0)
  return <Sparkline data={trend} up={up} width={52} height={22} />
}

function Price({ symbol }: { symbol: string }) {
  const price = usePair(symbol, (pair) => pair.close) ?? NaN
  const flash = usePriceFlash(price, 600, symbol)
  return (
    <Figure fits maxFontSizeMultiplier={1.3} style={[styles.price, flash && styles[flash]]}>
      {fmtPriceCompact(price)}
    </Figure>
  )
}

function Change({ symbol }: { symbol: string }) {
  const text = usePair(symbol, (pair) => fmtPct(pair.chg * 100)) ?? '--'
  return (
    <Figure maxFontSizeMultiplier={1.2} style={text.startsWith('-') ? styles.falling : styles.rising}>
      {text}
    </Figure>
  )
}

const change: TextStyle = {
  width: 66,
  paddingVertical: 6,
  borderRadius: radius.sm,
  color: colors.onBrand,
  fontSize: 12,
  fontFamily: type.tradingMonoBold,
  textAlign: 'center',
  ...font.mono,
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
    width: 76,
    color: colors.text,
    fontSize: 14,
    fontFamily: type.tradingMono,
    textAlign: 'right',
    ...font.mono,
  },
  rising: { ...change, backgroundColor: colors.green },
  falling: { ...change, backgroundColor: colors.red },
  up: { color: colors.green },
  down: { color: colors.red },
})
