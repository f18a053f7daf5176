/*
 * Shows a searchable page of spot pairs and hands the chosen symbol to its caller. The picker page
 * gives the search text to a rows component, which reports a choice back through its own
 * `onSelect`. Another rows component can take the place of the default one, which lists the pairs
 * with price, change and tone.
 */
import type { ComponentType } from 'react'
import { StyleSheet } from 'react-native'
import { fmtPct, fmtPrice, pnlTone } from '#/core/format/numbers'
import { pairLabel } from '#/core/format/text'
import { PickerPage, PricedRow } from '#/core/overlays/PickerPage'
import { useTranslation } from '#/core/texts/i18n'
import { type } from '#/core/theme/theme'
import { Body } from '#/core/ui/text'
import { PAIR_ROW_HEIGHT, PairRows } from './PairRows'
import { usePair } from './spotPrices'

export interface PairChoice {
  search: string
  onSelect: (symbol: string) => void
}

interface PairPickerModalProps {
  visible: boolean
  onSelect: (symbol: string) => void
  onClose: () => void
  /** Rows to choose from; the traded pairs with their live prices when left out. */
  rows?: ComponentType<PairChoice>
}

/** The page for choosing a spot pair. A choice closes it. */
export function PairPickerModal({
  visible,
  onSelect,
  onClose,
  rows: Rows = TradedPairs,
}: PairPickerModalProps) {
  const { t } = useTranslation()
  return (
    <PickerPage
      visible={visible}
      onClose={onClose}
      title={t('trading.pairPicker.title')}
      searchHint={t('bots.create.pairPickerSearch')}
    >
      {(search, forget) => (
        <Rows
          search={search}
          onSelect={(symbol) => {
            // The caller hears of the symbol before the page closes. Closing is done here, so a
            // component given as `rows` only has to call its `onSelect`.
            onSelect(symbol)
            forget()
            onClose()
          }}
        />
      )}
    </PickerPage>
  )
}

function TradedPairs({ search, onSelect }: PairChoice) {
  const { t } = useTranslation()
  return (
    <PairRows
      search={search}
      emptyText={t('markets.noMatch')}
      renderRow={(symbol) => <PairRow symbol={symbol} onPress={() => onSelect(symbol)} />}
    />
  )
}

function PairRow({ symbol, onPress }: { symbol: string; onPress: () => void }) {
  const price = usePair(symbol, (pair) => fmtPrice(pair.close)) ?? ''
  // `chg` is a fraction: 0.0125 is formatted as 1.25 percent. While there is no value, the row
  // still shows, with an empty price, '--' and the plain tone.
  const change = usePair(symbol, (pair) => fmtPct(pair.chg * 100)) ?? '--'
  const tone = usePair(symbol, (pair) => pnlTone(pair.chg)) ?? 'plain'
  return (
    <PricedRow price={price} change={change} tone={tone} onPress={onPress} style={styles.pair}>
      <Body numberOfLines={1} style={styles.name}>
        {pairLabel(symbol)}
      </Body>
    </PricedRow>
  )
}

/**
 * `PairRows` gives its list the same constant as `rowHeight`, so a row takes its height from there
 * and not from its content.
 */
const styles = StyleSheet.create({
  pair: { height: PAIR_ROW_HEIGHT },
  name: { flex: 1, fontFamily: type.sansBold, fontSize: 15 },
})
