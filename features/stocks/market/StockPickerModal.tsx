import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { fmtPct, fmtPrice, pnlTone } from '#/core/format/numbers'
import { PickerPage, PickerRow, PickerRows } from '#/core/overlays/PickerPage'
import { useTranslation } from '#/core/texts/i18n'
import { type } from '#/core/theme/theme'
import { Body, Num, Pill } from '#/core/ui/text'
import { stocksQuery } from '#/features/stocks/stockQueries'
import type { StockListItem } from '#/features/stocks/stockRecords'
import { matchingStocks } from '#/features/stocks/stockRules'
import { usePolledPrices } from '#/market-data/polledPrices'

interface StockPickerModalProps {
  visible: boolean
  onClose: () => void
  onSelect: (stock: StockListItem) => void
}

/** Closed without a choice it keeps what was searched for. */
export function StockPickerModal({ visible, onClose, onSelect }: StockPickerModalProps) {
  const { t } = useTranslation()
  const [search, setSearch] = useState('')
  return (
    <PickerPage
      visible={visible}
      onClose={onClose}
      title={t('stocks.select')}
      search={search}
      onSearch={setSearch}
      searchHint={t('stocks.search')}
    >
      <Stocks
        search={search}
        onSelect={(stock) => {
          setSearch('')
          onSelect(stock)
        }}
      />
    </PickerPage>
  )
}

function Stocks({ search, onSelect }: { search: string; onSelect: (stock: StockListItem) => void }) {
  const { t } = useTranslation()
  const { query, old } = usePolledPrices(stocksQuery)
  return (
    <PickerRows
      items={matchingStocks(query.data ?? [], search)}
      keyOf={({ code }) => code}
      emptyText={t('stocks.noMatch')}
      renderItem={(stock) => {
        const isPriced = !old && stock.close > 0
        return (
          <PickerRow onPress={() => onSelect(stock)}>
            <Body numberOfLines={1} style={styles.code}>
              {stock.code}
            </Body>
            <Num>{isPriced ? fmtPrice(stock.close) : '--'}</Num>
            <Pill
              tone={(isPriced && pnlTone(stock.chg)) || 'plain'}
              text={isPriced ? fmtPct(stock.chg) : '--'}
              style={styles.change}
            />
          </PickerRow>
        )
      }}
    />
  )
}

const styles = StyleSheet.create({
  code: { flex: 1, fontFamily: type.sansBold, fontSize: 15 },
  change: { minWidth: 72, alignItems: 'center', alignSelf: 'center' },
})
