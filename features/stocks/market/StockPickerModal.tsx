/*
 * Lists the stocks with their prices in a searchable page and reports the one that is tapped. The
 * page holds the search text and hands it to the list, which filters the polled stocks by it.
 * Closing is left to the caller, through `visible`.
 */
import { StyleSheet } from 'react-native'
import { fmtPct, fmtPrice, pnlTone } from '#/core/format/numbers'
import { PickerPage, PickerRows, PricedRow } from '#/core/overlays/PickerPage'
import { useTranslation } from '#/core/texts/i18n'
import { type } from '#/core/theme/theme'
import { Body } from '#/core/ui/text'
import { stocksQuery } from '#/features/stocks/stockQueries'
import type { StockListItem } from '#/features/stocks/stockRecords'
import { matchingStocks } from '#/features/stocks/stockRules'
import { usePolledPrices } from '#/market-data/polledPrices'

interface StockPickerModalProps {
  visible: boolean
  onClose: () => void
  onSelect: (stock: StockListItem) => void
}

export function StockPickerModal({ visible, onClose, onSelect }: StockPickerModalProps) {
  const { t } = useTranslation()
  return (
    <PickerPage
      visible={visible}
      onClose={onClose}
      title={t('stocks.select')}
      searchHint={t('stocks.search')}
    >
      {(search, forget) => (
        <Stocks
          search={search}
          onSelect={(stock) => {
            // The search is dropped along with the choice, so that it doesn't narrow the list the
            // next time.
            forget()
            onSelect(stock)
          }}
        />
      )}
    </PickerPage>
  )
}

/**
 * A component of its own, because hooks can't be called in the render function that the page takes
 * as its child.
 */
function Stocks({ search, onSelect }: { search: string; onSelect: (stock: StockListItem) => void }) {
  const { t } = useTranslation()
  const { query, old } = usePolledPrices(stocksQuery)
  return (
    <PickerRows
      items={matchingStocks(query.data ?? [], search)}
      keyOf={({ code }) => code}
      emptyText={t('stocks.noMatch')}
      renderItem={(stock) => {
        // Rows stay choosable without a price. Their change is hidden as well: it is read as 0
        // when a price is missing, and 0% would look like a real figure.
        const isPriced = !old && stock.close > 0
        return (
          <PricedRow
            price={isPriced ? fmtPrice(stock.close) : '--'}
            change={isPriced ? fmtPct(stock.chg) : '--'}
            tone={(isPriced && pnlTone(stock.chg)) || 'plain'}
            onPress={() => onSelect(stock)}
          >
            <Body numberOfLines={1} style={styles.code}>
              {stock.code}
            </Body>
          </PricedRow>
        )
      }}
    />
  )
}

const styles = StyleSheet.create({
  code: { flex: 1, fontFamily: type.sansBold, fontSize: 15 },
})
