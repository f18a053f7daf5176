import { create } from 'zustand'
import { forgetWithSession } from '#/core/api/token'
import { showInTab } from '#/features/futures/tabState'
import { untouched, type OrderDraft } from './orderRules'

/** What stands in the order form. Each field reads its own part, so that typing redraws nothing else. */
export const useDraft = create<OrderDraft & { pricedFor: string | undefined }>(() => ({
  // The contract whose last price the price field began with.
  pricedFor: undefined,
  closing: false,
  side: 'long',
  orderType: 'market',
  marginMode: 'isolated',
  leverage: 10,
  levelsOn: false,
  price: '',
  ...untouched,
}))
export const changeDraft = (changes: Partial<ReturnType<typeof useDraft.getState>>): void =>
  useDraft.setState(changes)

forgetWithSession(() => {
  showInTab({ levelsOf: undefined, sheet: undefined })
  changeDraft(untouched)
})

/** 100 typed for one coin would be 100 contracts of the next, and a BTC price far from any other coin's. */
export function choosePair(pair: string): void {
  showInTab({ pair, sheet: undefined })
  changeDraft({ price: '', pricedFor: undefined, ...untouched })
}
