import { create } from 'zustand'
import { forgetWithSession } from '#/core/api/token'
import { plain } from '#/core/format/amount'
import { streamSymbol } from '#/features/futures/rules/pairs'
import { showInTab } from '#/features/futures/tabState'
import { latestTicker } from '#/market-data/futures/useFuturesStream'
import { untouched, type OrderDraft } from './orderRules'

/** What stands in the order form. Each field reads its own part, so that typing redraws nothing else. */
export const useOrderDraft = create<OrderDraft & { pricedAt: string }>(() => ({
  // What the price field began with.
  pricedAt: '',
  closing: false,
  side: 'long',
  orderType: 'market',
  marginMode: 'isolated',
  leverage: 10,
  chosenMode: 'isolated',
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

/** A slow answer about one contract keeps nobody from the next. */
export const orderAction = (pair: string): string => `futures-order ${pair}`

/** As the price field shows it; empty while it is not known. */
export function lastPriceOf(pair: string): string {
  const last = latestTicker(streamSymbol(pair))
  return last ? plain(last.close) : ''
}

/** 100 typed for one coin would be 100 contracts of the next, and a BTC price far from any other coin's. */
export function choosePair(pair: string): void {
  showInTab({ pair, sheet: undefined })
  const price = lastPriceOf(pair)
  changeDraft({ price, pricedAt: price, ...untouched })
}
