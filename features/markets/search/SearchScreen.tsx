/*
 * Searches markets and app features with a single field. Both result lists are worked out from the
 * query while rendering, so there is no second state to keep in step. Pairs become live rows that
 * open through openMarket, destinations become chips that push their own route, and the text for
 * no data appears only when both lists are empty.
 */
import { router, Stack } from 'expo-router'
import { useState } from 'react'
import { Pressable, ScrollView, StyleSheet, View } from 'react-native'
import { fmtPct, fmtPrice } from '#/core/format/numbers'
import { IconArrowBack } from '#/core/icons/icons'
import { SearchInput } from '#/core/inputs/SearchInput'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { leaveScreen } from '#/core/ui/leaveScreen'
import { PressableRow } from '#/core/ui/PressableRow'
import { Screen } from '#/core/ui/Screen'
import { Empty } from '#/core/ui/states'
import { Body, Num, Span, Text, Title } from '#/core/ui/text'
import { searchPairs } from '#/features/markets/marketLists'
import { openMarket } from '#/features/markets/openMarket'
import { isRising } from '#/market-data/spotPairs'
import { usePair, usePairSymbols } from '#/market-data/spotPrices'
import { filterSearchDestinations, searchDestinations } from './destinations'

/**
 * A ScrollView mounts all its children, unlike a list that reuses rows, so this cap also limits
 * how many rows follow live prices.
 */
const MOST_PAIRS = 12

export function SearchScreen() {
  const { t } = useTranslation()
  const [query, setQuery] = useState('')
  // An empty search makes searchPairs keep all pairs, which MarketsScreen relies on; here the
  // check keeps the first twelve from showing before anything is typed. The cut takes the first
  // matches in the order of the pairs, without ranking them.
  const symbols = usePairSymbols((pairs) =>
    query.trim() === '' ? [] : searchPairs(pairs, query).slice(0, MOST_PAIRS),
  )
  // The labels are built with t, so the search runs over them in the current language. The query
  // is passed on even when blank, which leaves it to the filter what shows before typing.
  const destinations = filterSearchDestinations(searchDestinations(t), query)
  return (
    <Screen edges={['top', 'bottom']}>
      <Stack.Screen options={{ headerShown: false }} />
      <Row style={styles.top}>
        <Pressable
          role="button"
          aria-label={t('common.back')}
          hitSlop={12}
          onPress={leaveScreen}
          style={fades()}
        >
          <IconArrowBack color={colors.text} />
        </Pressable>
        <View style={styles.grows}>
          <SearchInput
            autoFocus
            value={query}
            onChangeText={setQuery}
            placeholder={t('search.placeholder')}
          />
        </View>
      </Row>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.results}>
        {symbols.length > 0 && <Title style={styles.section}>{t('nav.footer.markets')}</Title>}
        {symbols.map((symbol) => (
          <FoundPair key={symbol} symbol={symbol} />
        ))}
        {destinations.length > 0 && <Title style={styles.section}>{t('search.features')}</Title>}
        <View style={styles.chips}>
          {destinations.map(({ key, label, route }) => (
            <Pressable
              key={key}
              role="link"
              onPress={() => router.push(route)}
              hitSlop={{ top: 3, bottom: 3 }}
              style={fades(styles.chip)}
            >
              <Text style={styles.chipLabel}>{label}</Text>
            </Pressable>
          ))}
        </View>
        {symbols.length === 0 && destinations.length === 0 && <Empty text={t('common.noData')} />}
      </ScrollView>
    </Screen>
  )
}

function FoundPair({ symbol }: { symbol: string }) {
  // The defaults keep both parts strings: a symbol without a slash becomes the base as a whole,
  // with an empty quote.
  const [base = '', quote = ''] = symbol.split('/')
  const logo = usePair(symbol, (pair) => pair.logo)
  const price = usePair(symbol, (pair) => fmtPrice(pair.close))
  // chg is a fraction while fmtPct takes percent: 0.08 is passed on as 8. Formatting inside the
  // selector makes its result a text, which stays equal while the shown digits do.
  const change = usePair(symbol, (pair) => fmtPct(pair.chg * 100))
  // There are three outcomes. Undefined has to be tested first when the tone is chosen, or it
  // would pass for a fall.
  const up = usePair(symbol, isRising)
  return (
    <PressableRow role="link" onPress={() => openMarket(symbol)} style={styles.pair}>
      <CoinLogo coin={base} logo={logo} size={32} />
      <Body style={[styles.grows, styles.base]}>
        {base}
        <Span style={styles.quote}>/{quote}</Span>
      </Body>
      <Num>{price}</Num>
      <Num tone={up === undefined ? 'muted' : up ? 'up' : 'down'} style={styles.change}>
        {change}
      </Num>
    </PressableRow>
  )
}

/**
 * The fixed width of change keeps the prices before it in one column, however long the percentage
 * is. Rows have a minimum height here, not an exact one as in MarketRow, because no list depends
 * on it. A chip of 38 reaches a touch height of 44 with the hitSlop of 3 above and below.
 */
const styles = StyleSheet.create({
  top: { gap: spacing.md, paddingHorizontal: spacing.lg, paddingVertical: spacing.sm },
  grows: { flex: 1 },
  results: { padding: spacing.lg, paddingTop: spacing.sm },
  section: {
    color: colors.textSecondary,
    fontFamily: type.displayMedium,
    fontSize: 12,
    textTransform: 'uppercase',
    letterSpacing: 0.8,
    paddingTop: spacing.md,
    paddingBottom: spacing.sm,
  },
  pair: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, minHeight: 54 },
  base: { fontFamily: type.sansBold, fontSize: 15 },
  quote: { color: colors.textMuted, fontFamily: type.sansRegular, fontSize: 12 },
  change: { width: 74, textAlign: 'right' },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  chip: {
    minHeight: 38,
    paddingHorizontal: spacing.lg,
    borderRadius: radius.full,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.card,
    justifyContent: 'center',
  },
  chipLabel: { color: colors.text, fontFamily: type.sans, fontSize: 13 },
})
