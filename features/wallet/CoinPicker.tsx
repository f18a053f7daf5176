/*
 * Shows a searchable list of coins in a sheet, with two ready variants that bring their own title
 * and search hint. Visibility and the selected symbol belong to the parent; only the search text
 * is state here. A tap on a row reports the symbol, empties the search and asks the parent to
 * close.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { fold } from '#/core/format/text'
import { SearchInput } from '#/core/inputs/SearchInput'
import { List } from '#/core/lists/List'
import { Choice, ListSheet } from '#/core/overlays/ListSheet'
import { useTranslation } from '#/core/texts/i18n'
import { colors, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Empty } from '#/core/ui/states'
import { Body, Label, Num } from '#/core/ui/text'
import type { CoinOption } from './depositCoins'

export interface CoinPickerProps {
  visible: boolean
  coins: CoinOption[]
  selected: string
  onClose: () => void
  onSelect: (symbol: string) => void
}

export function DepositCoinPickerModal(props: CoinPickerProps) {
  const { t } = useTranslation()
  const texts = { title: t('wallet.deposit.coin'), searchHint: t('wallet.deposit.searchCoinPlaceholder') }
  return <CoinPicker logos {...texts} {...props} />
}

export function RecoverCoinPickerModal(props: CoinPickerProps) {
  const { t } = useTranslation()
  const texts = { title: t('markets.forex.coin'), searchHint: t('wallet.recover.searchCoinPlaceholder') }
  return <CoinPicker {...texts} {...props} />
}

/**
 * What a variant adds to the props that the parent passes. Without `logos` the rows start with the
 * symbol, and without `noteOf` they end with the name.
 */
interface CoinPickerTexts {
  title: string
  searchHint: string
  logos?: true
  /** The text at the end of a coin's row: the user's balance. */
  noteOf?: (symbol: string) => string
}

export function CoinPicker(props: CoinPickerProps & CoinPickerTexts) {
  const { visible, coins, selected, onClose, onSelect, title, searchHint, logos = false, noteOf } = props
  const { t } = useTranslation()
  const [search, setSearch] = useState('')
  // Both the search and the coin's text go through `fold` before they are compared, so neither
  // side may skip it. Symbol and name form one text: "Bit" finds BTC through the name Bitcoin. An
  // empty search is part of every text and so leaves the whole list.
  const wanted = fold(search)
  return (
    <ListSheet
      steady
      visible={visible}
      onClose={onClose}
      title={title}
      above={<SearchInput value={search} onChangeText={setSearch} placeholder={searchHint} />}
    >
      <List
        items={coins.filter((coin) => fold(`${coin.symbol}\n${coin.name}`).includes(wanted))}
        keyOf={(coin) => coin.symbol}
        choice={wanted}
        rowHeight={56}
        empty={<Empty text={t('common.noData')} />}
        renderItem={(coin) => (
          <Choice
            selected={coin.symbol === selected}
            onPress={() => {
              // The search text lives as long as this component stays mounted, even while the
              // sheet is hidden. Without the reset after a choice, the next opening would still be
              // filtered.
              onSelect(coin.symbol)
              setSearch('')
              onClose()
            }}
          >
            {logos && <CoinLogo coin={coin.symbol} logo={coin.logo} size={30} />}
            <Body style={[styles.name, coin.symbol === selected && styles.green]}>{coin.symbol}</Body>
            <Label numberOfLines={1} style={styles.grows}>
              {coin.name}
            </Label>
            {noteOf && <Num tone="muted">{noteOf(coin.symbol)}</Num>}
          </Choice>
        )}
      />
    </ListSheet>
  )
}

const styles = StyleSheet.create({
  grows: { flex: 1 },
  name: { flexShrink: 1, fontFamily: type.sansBold, fontSize: 15 },
  green: { color: colors.green },
})
