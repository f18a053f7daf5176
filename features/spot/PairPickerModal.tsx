/*
 * Lets the user search the spot pairs and choose one from a full-screen list. The search text is
 * held by the modal and handed down to `Pairs`, which filters and sorts the market's pairs and
 * yields bare symbols. Each `PairRow` then looks up its own price and change by symbol. A choice
 * travels back up through `onSelect`; closing is left to the parent, which controls `visible`.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { FlatList, Pressable, StyleSheet, View } from 'react-native'
import { fmtPct, fmtPrice, pnlTone } from '#/core/format/numbers'
import { pairLabel } from '#/core/format/text'
import { IconClose, IconSearch } from '#/core/icons/icons'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Input } from '#/core/ui/Input'
import { Overlay } from '#/core/ui/Overlay'
import { Screen } from '#/core/ui/Screen'
import { Empty } from '#/core/ui/states'
import { Body, Num, Pill, Title } from '#/core/ui/text'
import { usePair, usePairSymbols, type SpotPair } from '#/market-data/spotPrices'

interface Props {
  visible: boolean
  onSelect: (symbol: string) => void
  onClose: () => void
}

/** Closed without a choice it keeps what was searched for. */
export function PairPickerModal({ visible, onSelect, onClose }: Props) {
  const { t } = useTranslation()
  // Held here and not in `Pairs`, whose state would go when the list is unmounted.
  const [search, setSearch] = useState('')
  return (
    <Overlay visible={visible} onRequestClose={onClose} label={t('trading.pairPicker.title')}>
      <Screen edges={['top', 'bottom']}>
        <View style={styles.header}>
          <Title style={styles.grows}>{t('trading.pairPicker.title')}</Title>
          <Pressable
            role="button"
            aria-label={t('common.close')}
            onPress={onClose}
            style={({ pressed }) => [styles.close, pressed && styles.pressed]}
          >
            <IconClose size={20} color={colors.textSecondary} />
          </Pressable>
        </View>
        <View style={styles.search}>
          <Input
            value={search}
            onChangeText={setSearch}
            placeholder={t('bots.create.pairPickerSearch')}
            autoCorrect={false}
            rightSlot={<IconSearch />}
          />
        </View>
        <Pairs
          search={search}
          onSelect={(symbol) => {
            // After a choice the next opening starts with the full list.
            setSearch('')
            onSelect(symbol)
          }}
        />
      </Screen>
    </Overlay>
  )
}

/**
 * The measure for sorting: turnover, or volume where turnover is 0 or missing.
 */
const traded = (pair: SpotPair) => pair.turnover || pair.volume

/** Follows the market only while the picker is open. */
function Pairs({ search, onSelect }: { search: string; onSelect: Props['onSelect'] }) {
  const { t } = useTranslation()
  // ' btc ' becomes 'BTC'. With nothing typed every pair matches, since each string includes the
  // empty one.
  const wanted = search.trim().toUpperCase()
  // The largest comes first. `filter` returns a new array, so the sort, which works in place,
  // leaves the market's own list in its order. The match is made on the symbol, not on the label
  // that the row shows.
  const symbols = usePairSymbols((pairs) =>
    pairs
      .filter((pair) => pair.symbol.toUpperCase().includes(wanted))
      .sort((one, other) => traded(other) - traded(one)),
  )
  // With 'handled', a tap on a row while the keyboard is open chooses the pair at once instead of
  // merely closing the keyboard. A `windowSize` of 5 keeps about two screens of rows mounted above
  // and below the visible one, which also limits how many rows follow the market.
  return (
    <FlatList
      data={symbols}
      keyExtractor={(symbol) => symbol}
      windowSize={5}
      initialNumToRender={14}
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode="on-drag"
      ListEmptyComponent={<Empty text={t('markets.noMatch', 'No matching pairs')} />}
      renderItem={({ item }) => <PairRow symbol={item} onSelect={onSelect} />}
    />
  )
}

/**
 * Subscribes to one pair by its symbol, so the list's data need not carry any prices.
 */
function PairRow({ symbol, onSelect }: { symbol: string; onSelect: Props['onSelect'] }) {
  const price = usePair(symbol, (pair) => fmtPrice(pair.close))
  // A fraction again: 0.031 is formatted as 3.1 percent.
  const change = usePair(symbol, (pair) => fmtPct(pair.chg * 100)) ?? '--'
  const tone = usePair(symbol, (pair) => pnlTone(pair.chg)) ?? 'plain'
  return (
    <Pressable
      role="button"
      onPress={() => onSelect(symbol)}
      style={({ pressed }) => [styles.pair, pressed && styles.pressed]}
    >
      <Body numberOfLines={1} style={[styles.grows, styles.name]}>
        {pairLabel(symbol)}
      </Body>
      <Num>{price}</Num>
      <Pill text={change} tone={tone} style={styles.change} />
    </Pressable>
  )
}

/**
 * The minimum width of `change` lines up the pills, and with them the prices, across rows with
 * short and long percentages.
 */
const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 56,
    paddingLeft: spacing.lg,
    paddingRight: spacing.sm,
  },
  grows: { flex: 1 },
  close: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: radius.full },
  search: { paddingHorizontal: spacing.lg, paddingBottom: spacing.sm },
  pair: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 52,
    paddingHorizontal: spacing.lg,
  },
  pressed: { backgroundColor: colors.hover },
  name: { fontFamily: type.sansBold, fontSize: 15 },
  change: { minWidth: 72, alignItems: 'center', alignSelf: 'center' },
})
