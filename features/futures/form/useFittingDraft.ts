import { useLayoutEffect } from 'react'
import { useStartingPrice } from '#/core/order-form/useStartingPrice'
import { streamSymbol } from '#/features/futures/rules/pairs'
import { useAssetModes, useTabContract } from '#/features/futures/tabQueries'
import { useFuturesTab } from '#/features/futures/tabState'
import { useContractTicker } from '#/market-data/futures/useFuturesStream'
import { changeDraft, lastPriceOf, useOrderDraft } from './draft'
import { fitDraft } from './orderRules'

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
  const orderType = useOrderDraft((draft) => draft.orderType)
  useStartingPrice({
    about: `${pair} ${orderType}`,
    isPriced: useContractTicker(streamSymbol(pair), (ticker) => ticker !== undefined),
    latest: () => lastPriceOf(pair),
    pricedAt: useOrderDraft((draft) => draft.pricedAt),
    draft: useOrderDraft.getState,
    begin: (price) => changeDraft({ price, pricedAt: price }),
  })
}
