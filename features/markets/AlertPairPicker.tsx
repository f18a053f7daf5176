/*
 * Shows a full-screen overlay in which the user searches for a trading pair and picks its symbol.
 * The search text lives in the outer component and goes down to the list, which builds its options
 * from the known symbols and their latest prices, then filters them by that text. A tapped option
 * travels back up as a bare symbol: the caller hears of it first, then the search is emptied and
 * the overlay is asked to close. Whether it is visible is up to the caller alone.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { FlatList, Pressable, StyleSheet, Text, View } from 'react-native'
import { fmtPrice } from '#/core/format/numbers'
import { IconSearch } from '#/core/icons/icons'
import { colors, spacing, type } from '#/core/theme/theme'
import { Input } from '#/core/ui/Input'
import { Row } from '#/core/ui/layout'
import { Overlay } from '#/core/ui/Overlay'
import { Screen } from '#/core/ui/Screen'
import { Empty } from '#/core/ui/states'
import { Body, Label, Num, Title } from '#/core/ui/text'
import { latestPrice, usePairSymbols, type SpotPair } from '#/market-data/spotPrices'
import { buildAlertPairOptions, filterAlertPairOptions } from './alertRules'

interface Props {
  visible: boolean
  onSelect: (symbol: string) => void
  onClose: () => void
}

export function AlertPairPicker({ visible, onSelect, onClose }: Props) {
  const { t } = useTranslation()
  // Held here and not in the list, because the input that edits it and the list that filters by it
  // are siblings.
  const [search, setSearch] = useState('')
  return (
    <Overlay visible={visible} onRequestClose={onClose} label={t('trading.pairPicker.title')}>
      <Screen edges={['top', 'bottom']}>
        <Row between style={styles.header}>
          <Title>{t('trading.pairPicker.title')}</Title>
          <Pressable role="button" aria-label={t('common.close')} hitSlop={14} onPress={onClose}>
            <Text style={styles.close}>✕</Text>
          </Pressable>
        </Row>
        <View style={styles.search}>
          <Input
            value={search}
            onChangeText={setSearch}
            placeholder={t('bots.create.pairPickerSearch')}
            autoCorrect={false}
            rightSlot={<IconSearch />}
          />
        </View>
        <Options
          search={search}
          onSelect={(symbol) => {
            onSelect(symbol)
            // This state sits outside the overlay, so it can outlive a closing. Without the reset,
            // the next opening could start with the list still narrowed to the old search.
            setSearch('')
            onClose()
          }}
        />
      </Screen>
    </Overlay>
  )
}

/**
 * Leaves no pair out. It stands outside the component so that the hook gets the same function on
 * every render.
 */
const everyPair = (pairs: SpotPair[]) => pairs

/** Its prices are those of the moment it opens: they tell coins of one name apart, nobody trades by them here. */
function Options({ search, onSelect }: { search: string; onSelect: (symbol: string) => void }) {
  const { t } = useTranslation()
  const symbols = usePairSymbols(everyPair)
  // An option with `isCustom` is shown as a quoted text to use as it is, with a label in place of
  // a price. For the others the price is left out when it is undefined, while a price of 0 would
  // still be shown.
  const options = buildAlertPairOptions(symbols.map((symbol) => ({ symbol, close: latestPrice(symbol) })))
  return (
    <FlatList
      data={filterAlertPairOptions(options, search)}
      keyExtractor={(option) => option.symbol}
      windowSize={5}
      keyboardShouldPersistTaps="handled"
      ListEmptyComponent={<Empty text={t('common.noData')} />}
      renderItem={({ item: { symbol, displayLabel, lastPrice, isCustom } }) => (
        <Pressable
          role="button"
          onPress={() => onSelect(symbol)}
          style={({ pressed }) => [styles.option, pressed && styles.pressed]}
        >
          <Body style={styles.name}>
            {isCustom ? `${t('priceAlerts.useSymbol')} "${displayLabel}"` : displayLabel}
          </Body>
          {isCustom ? (
            <Label>{t('priceAlerts.customSymbol')}</Label>
          ) : (
            lastPrice !== undefined && <Num>{fmtPrice(lastPrice)}</Num>
          )}
        </Pressable>
      )}
    />
  )
}

const styles = StyleSheet.create({
  header: { padding: spacing.lg },
  close: { color: colors.textSecondary, fontSize: 18 },
  search: { paddingHorizontal: spacing.lg, paddingBottom: spacing.sm },
  option: { flexDirection: 'row', alignItems: 'center', minHeight: 52, paddingHorizontal: spacing.lg },
  pressed: { backgroundColor: colors.hover },
  name: { flex: 1, fontFamily: type.sansBold, fontSize: 15 },
})
