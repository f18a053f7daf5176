import { create } from 'zustand'
import { forgetWithSession } from '#/core/api/token'
import { plain } from '#/core/format/amount'
import { streamSymbol } from '#/features/futures/rules/pairs'
import { showInTab } from '#/features/futures/tabState'
import { latestTicker } from '#/market-data/futures/useFuturesStream'
import { untouched, type OrderDraft } from './orderRules'

/** What stands in the order form. */
export const useOrderDraft = create<OrderDraft & { pricedAt: string }>(() => ({
  // The price that the form itself filled in. Any other is the user's own.
  pricedAt: '',
  closing: false,
  side: 'long',
  orderType: 'market',
  marginMode: 'isolated',
  leverage: 10,
  chosenMode: 'isolated',
  chosenLeverage: 10,
  levelsOn: false,
  price: '',
  ...untouched,
}))
export const changeDraft = (changes: Partial<ReturnType<typeof useOrderDraft.getState>>): void =>
  useOrderDraft.setState(changes)

forgetWithSession(() => {
  showInTab({ levelsOf: undefined, profitCard: undefined, sheet: undefined, explainer: undefined })
  changeDraft(useOrderDraft.getInitialState())
})

/** One name for each contract, so that a slow answer about one blocks no order in another. */
export const orderAction = (pair: string): string => `futures-order ${pair}`

/** The last price as the price field shows it; empty while it is not known. */
export function lastPriceOf(pair: string): string {
  const last = latestTicker(streamSymbol(pair))
  return last ? plain(last.close) : ''
}

/** Empties what was typed, too: 100 of one coin would be 100 contracts of the next. */
export function choosePair(pair: string): void {
  showInTab({ pair, sheet: undefined })
  const price = lastPriceOf(pair)
  changeDraft({ price, pricedAt: price, ...untouched })
}
