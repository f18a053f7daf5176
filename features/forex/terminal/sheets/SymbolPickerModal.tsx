/*
 * Lets the user pick the instrument that one terminal trades, on a searchable page that is visible
 * while the terminal's `sheet` is 'instrument'. The page hands its search text to a render
 * function, which narrows the markets by text and category and draws a row for each match. Tapping
 * a row writes the symbol to the terminal's store and closes the page, so the choice lives in the
 * store while the category is local state. Until the markets have been read, a component bound to
 * their query takes the place of the rows.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { Chips } from '#/core/inputs/Chips'
import { PickerPage, PickerRow, PickerRows, PickerUnread } from '#/core/overlays/PickerPage'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Body, Label, Num } from '#/core/ui/text'
import { marketsQuery, useForexMarkets } from '#/features/forex/forexQueries'
import type { ForexSymbol } from '#/features/forex/forexRecords'
import { fmtFx } from '#/features/forex/forexRules'
import {
  chooseInstrument,
  closeSheet,
  useTerminal,
  type Terminal,
} from '#/features/forex/terminal/terminalState'
import { useInstrument } from '#/features/forex/terminal/useInstrument'
import { CATEGORIES, matchingInstruments, type Category } from './pickerRules'

/** The last search is still there when the page is opened again. */
export function SymbolPickerModal({ terminal }: { terminal: Terminal }) {
  const { t } = useTranslation()
  const visible = useTerminal(terminal, (state) => state.sheet === 'instrument')
  // Kept here and not in the terminal's store, so it lasts as long as this component is mounted,
  // also while the page is hidden.
  const [category, setCategory] = useState<Category>('all')
  const markets = useForexMarkets()
  // The mark follows the instrument in effect and not `chosenSymbol`: if the store holds a symbol
  // that isn't listed, the row of the gold that stands in for it is the marked one.
  const selected = useInstrument(terminal).symbol
  const close = closeSheet(terminal)
  return (
    <PickerPage
      visible={visible}
      onClose={close}
      title={t('markets.forex.selectSymbol')}
      searchHint={t('markets.forex.search')}
    >
      {(search) => (
        <>
          <View style={styles.categories}>
            <Chips
              look="green"
              options={CATEGORIES.map((value) => ({ value, label: t(`markets.forex.category.${value}`) }))}
              value={category}
              onChange={setCategory}
            />
          </View>
          {markets ? (
            <PickerRows
              items={matchingInstruments(markets, search, category)}
              keyOf={({ symbol }) => symbol}
              emptyText={t('markets.forex.noMatch')}
              renderItem={(market) => (
                <InstrumentRow
                  market={market}
                  selected={market.symbol === selected}
                  onPress={() => {
                    // This also drops the levels typed for another instrument; tapping the row of
                    // the instrument they belong to keeps them.
                    chooseInstrument(terminal, market.symbol)
                    close()
                  }}
                />
              )}
            />
          ) : (
            <Unread />
          )}
        </>
      )}
    </PickerPage>
  )
}

/**
 * A component of its own because a hook can't be called inside the branch above: this way the
 * query is subscribed to here only while there are no markets to list.
 */
const Unread = () => <PickerUnread query={useQuery(marketsQuery)} />

interface InstrumentRowProps {
  market: ForexSymbol
  selected: boolean
  onPress: () => void
}

function InstrumentRow({ market, selected, onPress }: InstrumentRowProps) {
  const { t } = useTranslation()
  const { symbol, description, bid, ask, digits, spreadPips } = market
  return (
    <PickerRow selected={selected} onPress={onPress} style={styles.row}>
      <View style={styles.names}>
        <Body style={[styles.symbol, selected && styles.chosen]}>{selected ? `${symbol} ✓` : symbol}</Body>
        <Label numberOfLines={1}>{description}</Label>
      </View>
      <View style={styles.prices}>
        <Row style={styles.quote}>
          <Num tone="down">{fmtFx(bid, digits)}</Num>
          {/* Blue can hardly be read on the chosen row's ground. */}
          <Num style={!selected && styles.ask}>{fmtFx(ask, digits)}</Num>
        </Row>
        <Label style={styles.spread}>{t('markets.forex.spread', { spread: spreadPips.toFixed(1) })}</Label>
      </View>
    </PickerRow>
  )
}

const styles = StyleSheet.create({
  categories: { paddingHorizontal: spacing.lg, paddingBottom: spacing.sm },
  row: { minHeight: 60 },
  names: { flex: 1, gap: 2 },
  symbol: { fontFamily: type.sansBold, fontSize: 15 },
  chosen: { color: colors.green },
  prices: { alignItems: 'flex-end', gap: 2 },
  quote: { gap: spacing.sm },
  ask: { color: colors.blue },
  spread: { fontSize: 11 },
})
