import { useEffect, useLayoutEffect } from 'react'
import { plain } from '#/core/format/amount'
import { streamSymbol } from '#/features/futures/rules/pairs'
import { useFuturesTab } from '#/features/futures/tabState'
import { latestTicker, useContractTicker } from '#/market-data/futures/useFuturesStream'
import { changeDraft, useOrderDraft } from './draft'
import { fitDraft } from './orderRules'
import { useAssetModes, useTabContract } from './tabQueries'

/** Keeps the draft to what its contract allows, and begins it at the contract's price. */
export function useFittingDraft(): void {
  const contract = useTabContract()
  const assetMode = useAssetModes().mode
  useLayoutEffect(() => {
    const fit = () => {
      const draft = useOrderDraft.getState()
      const fitting = fitDraft(draft, contract, assetMode)
      const isSame =
        fitting.leverage === draft.leverage &&
        fitting.marginMode === draft.marginMode &&
        fitting.orderType === draft.orderType
      if (!isSame) changeDraft(fitting)
    }
    fit()
    return useOrderDraft.subscribe(fit)
  }, [contract, assetMode])

  const pair = useFuturesTab((tab) => tab.pair)
  const symbol = streamSymbol(pair)
  const isPriced = useContractTicker(symbol, (ticker) => ticker !== undefined)
  useEffect(() => {
    if (!isPriced || useOrderDraft.getState().pricedFor === pair) return
    const last = latestTicker(symbol)
    // Prices may come late; one that somebody has typed by then is theirs.
    if (last) changeDraft({ pricedFor: pair, price: useOrderDraft.getState().price || plain(last.close) })
  }, [isPriced, pair, symbol])
}
