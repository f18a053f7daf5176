/*
 * Lists market pairs for the category chosen in the chips. HomeCoins works out only which symbols
 * to show and in which order; the rows and their small children read their own fields of a pair by
 * symbol. Below the chips stands one of four things: a skeleton, a failure with a retry button, a
 * note that nothing is there, or the rows.
 */
import { useDeferredValue, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { closedReason } from '#/core/api/failure'
import { fmtCompact, fmtPrice } from '#/core/format/numbers'
import { useWatchlist } from '#/core/session/watchlist'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { PressableRow } from '#/core/ui/PressableRow'
import { SkeletonList } from '#/core/ui/Skeleton'
import { Body, Label, Num, Span } from '#/core/ui/text'
import { CategoryChips } from '#/features/markets/CategoryChips'
import { ChangeBadge } from '#/features/markets/ChangeBadge'
import { arrangeMarkets, type MarketCategory } from '#/features/markets/marketLists'
import { openMarket } from '#/features/markets/openMarket'
import { usePair, usePairSymbols, usePriceListState, type SpotPair } from '#/market-data/spotPrices'

/**
 * Limits every category but the favorites.
 */
const MOST = 10
/**
 * One pair is enough to tell whether any are known, and the short list spares the hook a longer
 * one.
 */
const firstPair = (pairs: SpotPair[]) => pairs.slice(0, 1)

export function HomeCoins() {
  const { t } = useTranslation()
  const [category, setCategory] = useState<MarketCategory>('hot')
  const favorites = useWatchlist((watchlist) => watchlist.favorites)
  const { isFirstRead, isError, error, isFetching, refetch } = usePriceListState()
  // Asked without regard to the category, so that an empty category is not mistaken for a list
  // that could not be read.
  const isKnown = usePairSymbols(firstPair).length > 0
  // With 14 favorites all 14 appear, as the user picked them; 14 pairs in another category are cut
  // to the first 10.
  const symbols = usePairSymbols((pairs) => {
    const arranged = arrangeMarkets(pairs, category, favorites)
    return category === 'favorites' ? arranged : arranged.slice(0, MOST)
  })
  // First only the two rows that are in sight: those below the edge of the screen follow once the rest is rendered.
  const rows = useDeferredValue(symbols, symbols.slice(0, 2))
  // The order of these cases matters. A failed refetch with pairs already known falls through to
  // the rows, so older prices stay in view instead of an error. The empty note looks at symbols
  // and not at the deferred rows, which may still hold the previous category for a moment.
  return (
    <View style={styles.column}>
      <CategoryChips value={category} onChange={setCategory} />
      {isFirstRead ? (
        <SkeletonList rows={5} style={styles.coming} />
      ) : isError && !isKnown ? (
        <View style={styles.failure}>
          <Body style={styles.none}>{closedReason(error) ?? t('home.coins.none')}</Body>
          <Button
            variant="outline"
            size="sm"
            title={t('common.retry')}
            loading={isFetching}
            onPress={() => void refetch()}
          />
        </View>
      ) : symbols.length === 0 ? (
        <Body style={styles.none}>
          {category === 'favorites' ? t('home.coins.noFavorites') : t('home.coins.none')}
        </Body>
      ) : (
        <View>
          {rows.map((symbol) => (
            <CoinListRow key={symbol} symbol={symbol} />
          ))}
        </View>
      )}
    </View>
  )
}

/** A new price renders its own figure, not the row around it. */
function CoinListRow({ symbol }: { symbol: string }) {
  // 'BTC/USDT' gives BTC and USDT. The defaults keep both values strings when the symbol has no
  // slash.
  const [base = '', quote = ''] = symbol.split('/')
  const logo = usePair(symbol, (pair) => pair.logo)
  return (
    <PressableRow role="link" onPress={() => openMarket(symbol)} style={styles.row}>
      <CoinLogo coin={base} logo={logo} size={30} />
      <View style={styles.names}>
        <Body numberOfLines={1} style={styles.base}>
          {base}
          <Span style={styles.quote}>/{quote}</Span>
        </Body>
        <Traded symbol={symbol} />
      </View>
      <Price symbol={symbol} />
      <ChangeBadge symbol={symbol} />
    </PressableRow>
  )
}

function Traded({ symbol }: { symbol: string }) {
  const { t } = useTranslation()
  // A turnover of 0 falls back to the volume: turnover 0 with volume 1500 shows the 1500 in
  // compact form.
  const traded = usePair(symbol, (pair) => fmtCompact(pair.turnover || pair.volume))
  return <Label numberOfLines={1} fits>{`${t('mobile.markets.volume')} ${traded}`}</Label>
}

/**
 * A component of its own, so that the price is read here and not in the row, which would otherwise
 * render its logo and names again.
 */
function Price({ symbol }: { symbol: string }) {
  return (
    <Num fits size={15} style={styles.price}>
      {usePair(symbol, (pair) => fmtPrice(pair.close))}
    </Num>
  )
}

const styles = StyleSheet.create({
  column: { gap: spacing.sm },
  coming: { paddingHorizontal: 0, paddingTop: 0 },
  none: { color: colors.textMuted, textAlign: 'center', paddingVertical: spacing.lg },
  failure: { alignItems: 'center', paddingBottom: spacing.lg },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, minHeight: 56 },
  names: { flex: 1, gap: 2 },
  base: { fontFamily: type.sansBold, fontSize: 15 },
  quote: { color: colors.textMuted, fontFamily: type.sansRegular, fontSize: 12 },
  price: { flexShrink: 1 },
})
