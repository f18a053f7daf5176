/*
 * Lets the user choose a trading pair from a searchable list that fills the screen and shows live
 * prices. The search text and the set of eligible symbols go to PairRows, which decides on the
 * rows and asks for each to be rendered here. A press reports the symbol to the caller. Price and
 * change are small components of their own that read the market data by symbol, and they are
 * exported for use elsewhere.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { fmtPct, fmtPrice } from '#/core/format/numbers'
import { IconSearch } from '#/core/icons/icons'
import { SearchInput } from '#/core/inputs/SearchInput'
import { CloseButton } from '#/core/overlays/CloseButton'
import { Overlay } from '#/core/overlays/Overlay'
import { useTranslation } from '#/core/texts/i18n'
import { Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { useInsets } from '#/core/ui/useInsets'
import { cc, ccSpace, ccToneColor, toneOf } from '#/features/bots/console/palette'
import { Heading, MicroLabel, Mono } from '#/features/bots/console/texts'
import { PAIR_ROW_HEIGHT, PairRows } from '#/market-data/PairRows'
import { usePair } from '#/market-data/spotPrices'

interface BotPairPickerModalProps {
  visible: boolean
  /** Symbols in capitals; when undefined, all pairs are offered. */
  eligible: ReadonlySet<string> | undefined
  /**
   * Compared with the symbols of the rows as exact text, so another spelling of the same pair
   * leaves no row marked.
   */
  selected: string
  onSelect: (symbol: string) => void
  /**
   * Called by the close button and by the overlay's own request to close, but not after a choice.
   */
  onClose: () => void
}

/** When closed without a choice, the picker keeps what was searched for. */
export function BotPairPickerModal(props: BotPairPickerModalProps) {
  const { visible, eligible, selected, onSelect, onClose } = props
  const { t } = useTranslation()
  // The page covers the whole screen, so the top inset is added to its padding to keep the heading
  // below the status bar.
  const { top } = useInsets()
  // The text is held outside the overlay, so hiding the content of the overlay doesn't lose it.
  const [search, setSearch] = useState('')
  return (
    <Overlay visible={visible} onRequestClose={onClose} label={t('bots.create.fieldSymbol')}>
      <View style={[styles.page, { paddingTop: top + ccSpace.md }]}>
        <Row style={styles.head}>
          <View style={styles.titles}>
            <MicroLabel color={cc.lime}>{t('bots.create.pickerTab')}</MicroLabel>
            <Heading size={20}>{t('bots.create.fieldSymbol')}</Heading>
          </View>
          <CloseButton onPress={onClose} />
        </Row>
        <View style={styles.search}>
          <SearchInput
            value={search}
            onChangeText={setSearch}
            placeholder={t('bots.create.pairPickerSearch')}
            autoCapitalize="characters"
            leftSlot={<IconSearch size={20} />}
            bare
          />
        </View>
        <PairRows
          search={search}
          eligible={eligible}
          emptyText={t('bots.create.noPairs')}
          renderRow={(symbol) => (
            <PairRow
              symbol={symbol}
              selected={symbol === selected}
              onSelect={() => {
                // Choosing doesn't close the picker: the caller has to set visible to false in
                // onSelect. Only a choice empties the search, so the next opening starts with the
                // full list.
                onSelect(symbol)
                setSearch('')
              }}
            />
          )}
        />
      </View>
    </Overlay>
  )
}

interface PairRowProps {
  symbol: string
  selected: boolean
  onSelect: () => void
}

/**
 * The row itself reads no market data. Price and change subscribe on their own, so a new price can
 * redraw them without redrawing the row. It has the role of a radio button, since one pair at most
 * is selected.
 */
function PairRow({ symbol, selected, onSelect }: PairRowProps) {
  return (
    <PressableRow
      role="radio"
      aria-checked={selected}
      onPress={onSelect}
      style={[styles.row, selected && styles.selected]}
      lit={cc.press}
    >
      <Mono weight="bold" color={selected ? cc.lime : cc.text} numberOfLines={1} style={styles.symbol}>
        {symbol}
      </Mono>
      <PairPrice symbol={symbol} />
      <PairChange symbol={symbol} style={styles.change} />
    </PressableRow>
  )
}

/**
 * The price is formatted inside the selector, so the hook hands back finished text, and dashes
 * stand in while it has none for this symbol.
 */
export function PairPrice({ symbol }: { symbol: string }) {
  return <Mono weight="semi">{usePair(symbol, ({ close }) => fmtPrice(close)) ?? '--'}</Mono>
}

/**
 * The change arrives as a fraction: 0.0125 is passed on as 1.25 percent. The colour comes from the
 * raw fraction and not from the rounded text. The optional width lets a list align its changes in
 * a column, while other places can leave it out.
 */
export function PairChange({ symbol, style }: { symbol: string; style?: { width: number } }) {
  const change = usePair(symbol, ({ chg }) => fmtPct(chg * 100)) ?? '--'
  const tone = usePair(symbol, ({ chg }) => toneOf(chg))
  return (
    <Mono size={12} color={ccToneColor(tone)} style={[styles.changeText, style]}>
      {change}
    </Mono>
  )
}

/**
 * Rows take their height from the constant that comes with PairRows, so the list and its rows
 * agree on it. The fixed width of the change keeps the prices beside it in line.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: cc.bg },
  head: { paddingHorizontal: ccSpace.lg },
  titles: { flex: 1, gap: 2 },
  search: { padding: ccSpace.lg, paddingTop: ccSpace.md },
  row: {
    height: PAIR_ROW_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: ccSpace.md,
    paddingHorizontal: ccSpace.lg,
  },
  selected: { backgroundColor: cc.limeFaint },
  symbol: { flex: 1 },
  changeText: { textAlign: 'right' },
  change: { width: 72 },
})
