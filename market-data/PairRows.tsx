import type { ReactNode } from 'react'
import { pairFilter } from '#/core/format/text'
import { LivePickerRows, PickerUnread } from '#/core/overlays/PickerPage'
import { pairOrders } from './spotPairs'
import { usePairSymbols, usePriceListState } from './spotPrices'

interface PairRowsProps {
  search: string
  /** The symbols to choose from, in capitals; all pairs when left out. */
  eligible?: ReadonlySet<string> | undefined
  emptyText: string
  /** Each row has to be `PAIR_ROW_HEIGHT` high. */
  renderRow: (symbol: string) => ReactNode
}

export const PAIR_ROW_HEIGHT = 52

/** The rows of a picker: pairs that fit the search, the most traded first. */
export function PairRows({ search, eligible, emptyText, renderRow }: PairRowsProps) {
  const isWanted = pairFilter(search)
  const symbols = usePairSymbols((pairs) =>
    pairs
      .filter(({ symbol }) => !eligible || eligible.has(symbol.toUpperCase()))
      .filter(isWanted)
      .sort(pairOrders.volume),
  )
  const prices = usePriceListState()
  const isKnown = usePairSymbols((pairs) => pairs).length > 0
  if (!isKnown && (prices.isFirstRead || prices.isError)) return <PickerUnread query={prices} />
  return (
    <LivePickerRows
      rows={symbols}
      choice={search}
      rowHeight={PAIR_ROW_HEIGHT}
      emptyText={emptyText}
      renderRow={renderRow}
    />
  )
}
