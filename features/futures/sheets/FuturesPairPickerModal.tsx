/*
 * Lists the futures pairs in a searchable page and makes the tapped one the tab's pair. The search
 * text comes from the page and the order from the chips; together with `coinM` they form one
 * choice that decides which symbols are listed and in what order. The list component works with
 * symbols only, and each row reads its own price, change and volume from the shared price store.
 * Contracts and prices are loaded separately, so an empty list has to be told apart from one that
 * hasn't been read yet.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { fmtCompact, fmtKnownPrice, fmtPct } from '#/core/format/numbers'
import { Chips } from '#/core/inputs/Chips'
import { LivePickerRows, PickerPage, PickerRow, PickerUnread } from '#/core/overlays/PickerPage'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Row } from '#/core/ui/layout'
import { Body, Label, Num, Span, Text } from '#/core/ui/text'
import { choosePair } from '#/features/futures/form/draft'
import { contractsQuery, type Contracts } from '#/features/futures/futuresQueries'
import { useFuturesTab } from '#/features/futures/tabState'
import { usePair, usePairSymbols, usePriceListState } from '#/market-data/spotPrices'
import { arrangePairs, quoteSymbolOf, turnoverOf, type PairOrder } from './pairList'

interface FuturesPairPickerModalProps {
  visible: boolean
  coinM: boolean
  onClose: () => void
}

export function FuturesPairPickerModal({ visible, coinM, onClose }: FuturesPairPickerModalProps) {
  const { t } = useTranslation()
  // The chosen order lives here and not in the rows. The parent keeps this component mounted while
  // the sheet is hidden, so the order is still set at the next opening.
  const [order, setOrder] = useState<PairOrder>('all')
  return (
    <PickerPage
      visible={visible}
      onClose={onClose}
      title={t('markets.futures.sheets.selectMarket')}
      searchHint={t('markets.futures.sheets.searchCoins')}
    >
      {(search, forget) => (
        <>
          <View style={styles.chips}>
            <Chips
              options={[
                { value: 'all', label: t('common.all') },
                { value: 'volume', label: t('markets.futures.sheets.volume') },
                { value: 'gainers', label: t('markets.futures.sheets.gainers') },
                { value: 'losers', label: t('markets.futures.sheets.losers') },
              ]}
              value={order}
              onChange={setOrder}
            />
          </View>
          <Row style={styles.heads}>
            <Label style={[styles.market, styles.head]}>{t('markets.futures.sheets.marketVolume')}</Label>
            <Label style={[styles.price, styles.head]}>{t('trading.marketStats.lastPrice')}</Label>
            <Label style={[styles.change, styles.head]}>{t('markets.futures.sheets.change')}</Label>
          </Row>
          <PairRows
            choice={{ coinM, search, order }}
            onSelect={(symbol) => {
              forget()
              choosePair(symbol)
            }}
          />
        </>
      )}
    </PickerPage>
  )
}

/**
 * The list is told this height and `styles.pair` gives it to the row. Both must use the same
 * number, or the list would reckon with rows of another size than those drawn.
 */
const ROW_HEIGHT = 56
/**
 * One shared object, so that `listed` stays the same between renders while the contracts load; a
 * literal `{}` in the component would be a new one each time.
 */
const none: Contracts = {}

interface PairRowsProps {
  /**
   * Taken from the signature of `arrangePairs`, so a field added there is asked for here as well.
   */
  choice: Parameters<typeof arrangePairs>[2]
  onSelect: (symbol: string) => void
}

function PairRows({ choice, onSelect }: PairRowsProps) {
  const { t } = useTranslation()
  const contracts = useQuery(contractsQuery)
  const listed = contracts.data ?? none
  const current = useFuturesTab((tab) => tab.pair)
  const symbols = usePairSymbols((pairs) => arrangePairs(pairs, listed, choice))
  const prices = usePriceListState()
  // With a search text an empty list simply means no match. Without one it may mean that nothing
  // has been read, which the next check decides.
  if (symbols.length === 0 && choice.search === '') {
    // The coin-margined list waits for the contracts, the other one for the prices. The query that
    // is checked is also the one handed to `PickerUnread`. Once there are symbols this is skipped,
    // so a later failure to read prices doesn't take the rows away.
    if (choice.coinM ? !contracts.data : prices.isFirstRead || prices.isError)
      return <PickerUnread query={choice.coinM ? contracts : prices} />
  }
  // `choice` joins order and search into one text, for example "gainers btc", which changes when
  // either of them does.
  return (
    <LivePickerRows
      rows={symbols}
      choice={`${choice.order} ${choice.search}`}
      rowHeight={ROW_HEIGHT}
      emptyText={t('markets.noMatch')}
      renderRow={(symbol) => (
        <PairRow
          symbol={symbol}
          quoteSymbol={quoteSymbolOf(symbol, listed)}
          selected={symbol === current}
          onSelect={onSelect}
        />
      )}
    />
  )
}

interface PairRowProps {
  symbol: string
  /**
   * The symbol under which prices are read. It may differ from `symbol`, which is the one shown,
   * compared with the current pair and passed on when tapped.
   */
  quoteSymbol: string
  selected: boolean
  onSelect: (symbol: string) => void
}

function PairRow({ symbol, quoteSymbol, selected, onSelect }: PairRowProps) {
  // A pair without a price shows dashes, while change and volume fall back to a formatted zero.
  const price = usePair(quoteSymbol, ({ close }) => fmtKnownPrice(close)) ?? '--'
  // `chg` is a fraction: 0.025 is passed on as 2.5 and shown as a percentage.
  const change = usePair(quoteSymbol, ({ chg }) => fmtPct(chg * 100)) ?? fmtPct(0)
  // The comparison turns a missing value into false, so an unknown or unchanged pair keeps the
  // green pill and only a real fall turns it red.
  const falls = usePair(quoteSymbol, ({ chg }) => chg < 0) === true
  const volume = usePair(quoteSymbol, (pair) => fmtCompact(turnoverOf(pair))) ?? fmtCompact(0)
  const logo = usePair(quoteSymbol, (pair) => pair.logo)
  // "BTC/USDT" splits into BTC and USDT. Without a slash the coin is what stands before the first
  // "USD": "BTCUSD" gives BTC and USD, "BTCUSDT" gives BTC and USDT. Any symbol that doesn't end
  // in "USD" gets USDT as its quote.
  const [coin, quote] = symbol.includes('/')
    ? symbol.split('/')
    : [symbol.replace(/USD.*$/, ''), symbol.endsWith('USD') ? 'USD' : 'USDT']
  return (
    <PickerRow selected={selected} onPress={() => onSelect(symbol)} style={styles.pair}>
      <Row style={styles.market}>
        <CoinLogo coin={coin} logo={logo} size={28} />
        <View style={styles.names}>
          <Row style={styles.name}>
            <Body numberOfLines={1} style={styles.coin}>
              {coin}
              <Span style={styles.quote}>/{quote}</Span>
            </Body>
            <Text tight style={styles.badge}>
              Perp
            </Text>
          </Row>
          <Label style={styles.volume}>{`Vol ${volume}`}</Label>
        </View>
      </Row>
      <Num fits size={13} style={styles.price}>
        {price}
      </Num>
      <View style={[styles.change, styles.pill, falls && styles.falling]}>
        <Num size={12} style={styles.pillText}>
          {change}
        </Num>
      </View>
    </PickerRow>
  )
}

/**
 * `market`, `price` and `change` are used by both the headings and the rows, which keeps the
 * columns in line; change a width here and not in one place only. `falling` holds nothing but the
 * colour and must come after `pill` in a style list to replace its green.
 */
const styles = StyleSheet.create({
  chips: { paddingHorizontal: spacing.lg, paddingBottom: spacing.sm },
  heads: { gap: spacing.md, paddingHorizontal: spacing.lg, paddingVertical: 6 },
  head: { fontSize: 11, letterSpacing: 0 },
  market: { flex: 1.7, gap: spacing.sm },
  price: { flex: 1, textAlign: 'right' },
  change: { width: 72, textAlign: 'right' },
  pair: { height: ROW_HEIGHT },
  names: { flex: 1, gap: 1 },
  name: { gap: 6 },
  coin: { flexShrink: 1, fontFamily: type.sansBold, fontSize: 14 },
  quote: { color: colors.textSecondary, fontFamily: type.sansRegular, fontSize: 11 },
  badge: {
    paddingHorizontal: 4,
    borderRadius: 4,
    borderWidth: 1,
    borderColor: colors.border,
    color: colors.textSecondary,
    fontSize: 9,
  },
  volume: { fontSize: 11, letterSpacing: 0 },
  pill: { alignItems: 'center', paddingVertical: 5, borderRadius: radius.sm, backgroundColor: colors.green },
  falling: { backgroundColor: colors.red },
  pillText: { color: colors.onBrand },
})
