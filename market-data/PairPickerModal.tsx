import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { fmtPct, fmtPrice, pnlTone } from '#/core/format/numbers'
import { pairLabel } from '#/core/format/text'
import { LivePickerRows, PickerPage, PickerRow, PickerUnread } from '#/core/overlays/PickerPage'
import { useTranslation } from '#/core/texts/i18n'
import { type } from '#/core/theme/theme'
import { Body, Num, Pill } from '#/core/ui/text'
import { usePair, usePairSymbols, usePriceListState, type SpotPair } from '#/market-data/spotPrices'

interface PairPickerModalProps {
  visible: boolean
  onSelect: (symbol: string) => void
  onClose: () => void
}

/** Closed without a choice it keeps what was searched for. */
export function PairPickerModal({ visible, onSelect, onClose }: PairPickerModalProps) {
  const { t } = useTranslation()
  const [search, setSearch] = useState('')
  return (
    <PickerPage
      visible={visible}
      onClose={onClose}
      title={t('trading.pairPicker.title')}
      search={search}
      onSearch={setSearch}
      searchHint={t('bots.create.pairPickerSearch')}
    >
      <Pairs
        search={search}
        onSelect={(symbol) => {
          setSearch('')
          onSelect(symbol)
        }}
      />
    </PickerPage>
  )
}

const ROW_HEIGHT = 52

const traded = (pair: SpotPair) => pair.turnover || pair.volume

function Pairs({ search, onSelect }: { search: string; onSelect: PairPickerModalProps['onSelect'] }) {
  const { t } = useTranslation()
  const wanted = search.trim().toUpperCase()
  const symbols = usePairSymbols((pairs) =>
    pairs
      .filter((pair) => pair.symbol.toUpperCase().includes(wanted))
      .sort((one, other) => traded(other) - traded(one)),
  )
  const prices = usePriceListState()
  const isKnown = usePairSymbols((pairs) => pairs).length > 0
  if (!isKnown && (prices.isLoading || prices.isError)) return <PickerUnread query={prices} />
  return (
    <LivePickerRows
      rows={symbols}
      choice={wanted}
      rowHeight={ROW_HEIGHT}
      emptyText={t('markets.noMatch', 'No matching pairs')}
      renderRow={(symbol) => <PairRow symbol={symbol} onSelect={onSelect} />}
    />
  )
}

function PairRow({ symbol, onSelect }: { symbol: string; onSelect: PairPickerModalProps['onSelect'] }) {
  const price = usePair(symbol, (pair) => fmtPrice(pair.close))
  const change = usePair(symbol, (pair) => fmtPct(pair.chg * 100)) ?? '--'
  const tone = usePair(symbol, (pair) => pnlTone(pair.chg)) ?? 'plain'
  return (
    <PickerRow onPress={() => onSelect(symbol)} style={styles.pair}>
      <Body numberOfLines={1} style={styles.name}>
        {pairLabel(symbol)}
      </Body>
      <Num>{price}</Num>
      <Pill text={change} tone={tone} style={styles.change} />
    </PickerRow>
  )
}

const styles = StyleSheet.create({
  pair: { height: ROW_HEIGHT },
  name: { flex: 1, fontFamily: type.sansBold, fontSize: 15 },
  change: { minWidth: 72, alignItems: 'center', alignSelf: 'center' },
})
