/*
 * Shows the markets under a search field and category chips. MarketsScreen holds what is typed and
 * chosen and passes deferred copies to MarketList, which filters and orders the pairs and hands
 * bare symbols to the rows. When no symbol is left, NoMarkets works out the reason from the query
 * state, the search and the category.
 */
import { useDeferredValue, useState } from 'react'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { closedReason } from '#/core/api/failure'
import { SearchInput } from '#/core/inputs/SearchInput'
import { LiveList } from '#/core/lists/LiveList'
import { useWatchlist } from '#/core/session/watchlist'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { Screen } from '#/core/ui/Screen'
import { SkeletonList } from '#/core/ui/Skeleton'
import { Empty } from '#/core/ui/states'
import { Title } from '#/core/ui/text'
import { tapFeedback } from '#/core/ui/toast'
import { CategoryChips } from '#/features/markets/CategoryChips'
import { arrangeMarkets, searchPairs, type MarketCategory } from '#/features/markets/marketLists'
import { openMarket } from '#/features/markets/openMarket'
import { usePairSymbols, usePriceListState } from '#/market-data/spotPrices'
import { MARKET_ROW_HEIGHT, MarketRow } from './MarketRow'

/**
 * Defined outside the components so that each row gets the same function and the memo of MarketRow
 * holds. getState reaches the store without subscribing to it.
 */
function toggleFavorite(symbol: string) {
  tapFeedback()
  useWatchlist.getState().toggle(symbol)
}

/**
 * One shared array, because a fresh [] from the selector would differ from the last one each time
 * and look like a change.
 */
const none: string[] = []

/** Width of a row, curve included, without the column of names: only that column grows with the font size. */
const ROOM_BESIDE_NAMES = 270

export function MarketsScreen() {
  const { t } = useTranslation()
  const [typed, setTyped] = useState('')
  const [chosen, setChosen] = useState<MarketCategory>('hot')
  // The search field and the chips respond at once; the list follows.
  const search = useDeferredValue(typed)
  const category = useDeferredValue(chosen)
  // The skeleton stands in for the first read only. During a retry MarketList stays, and with it
  // the message about a closed market.
  const { isFirstRead } = usePriceListState()
  return (
    <Screen>
      <View style={styles.head}>
        <Title style={styles.title}>{t('nav.footer.markets')}</Title>
        <SearchInput value={typed} onChangeText={setTyped} placeholder={t('markets.searchCoins')} />
        <CategoryChips value={chosen} onChange={setChosen} starred />
      </View>
      {isFirstRead ? <SkeletonList rows={9} /> : <MarketList search={search} category={category} />}
    </Screen>
  )
}

function MarketList({ search, category }: { search: string; category: MarketCategory }) {
  // Outside the favourites the result is the same whatever is starred, so a tap on a star does not
  // touch the list.
  const favorites = useWatchlist((watchlist) => (category === 'favorites' ? watchlist.favorites : none))
  const symbols = usePairSymbols((pairs) => arrangeMarkets(searchPairs(pairs, search), category, favorites))
  const { isFetching, refetch } = usePriceListState()
  const { width, fontScale } = useWindowDimensions()
  // The names need 90, scaled with the font up to 1.2. At scale 1 the curve goes below a width of
  // 360, at 1.2 and above below 378.
  const narrow = width - ROOM_BESIDE_NAMES < 90 * Math.min(fontScale, 1.2)
  return (
    <LiveList
      rows={symbols}
      choice={`${category} ${search}`}
      rowHeight={MARKET_ROW_HEIGHT}
      renderRow={(symbol) => <ListedMarket symbol={symbol} narrow={narrow} />}
      refreshControl={usePullToRefresh(refetch, { reading: isFetching })}
      empty={<NoMarkets searching={search.trim() !== ''} category={category} />}
    />
  )
}

/** Reads its own star, so that a tap on one renders no other row. */
function ListedMarket({ symbol, narrow }: { symbol: string; narrow: boolean }) {
  const fav = useWatchlist((watchlist) => watchlist.favorites.includes(symbol))
  return (
    <MarketRow symbol={symbol} fav={fav} onPress={openMarket} onToggleFav={toggleFavorite} narrow={narrow} />
  )
}

function NoMarkets({ searching, category }: { searching: boolean; category: MarketCategory }) {
  const { t } = useTranslation()
  const { isError, error, refetch } = usePriceListState()
  // Asks for all pairs, not the filtered ones. With pairs at hand a failed read is not what
  // emptied the list, so the texts below apply instead of the error.
  const known = usePairSymbols((pairs) => pairs).length > 0
  if (isError && !known)
    return (
      <Empty
        title={t('common.error')}
        text={closedReason(error) ?? t('markets.loadFailed')}
        actionLabel={t('common.retry')}
        onAction={() => void refetch()}
      />
    )
  // A search within the favourites that finds nothing counts as no match; the hint about having no
  // favourites is left for a blank search.
  if (searching || category !== 'favorites')
    return <Empty title={t('markets.noMatch')} text={t('markets.noMatchHint')} />
  return <Empty title={t('markets.noFavorites')} text={t('markets.noFavoritesHint')} />
}

const styles = StyleSheet.create({
  head: { padding: spacing.lg, paddingBottom: spacing.sm, gap: spacing.md },
  title: { fontSize: 22 },
})
