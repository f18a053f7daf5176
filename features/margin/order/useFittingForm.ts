import { useEffect, useLayoutEffect } from 'react'
import { plain } from '#/core/format/amount'
import { beginPair, changeMargin, useMargin } from '#/features/margin/marginState'
import { useNames, useSelectedPair } from '#/features/margin/selection'
import { latestPrice, useHasFreshPrice } from '#/market-data/spotPrices'
import { fitLeverage } from './orderRules'

/** Begins the form anew for each pair, at the pair's price, and keeps it to the leverage that the pair allows. */
export function useFittingForm(): void {
  const { symbol } = useNames()
  useLayoutEffect(() => {
    if (useMargin.getState().typedFor !== symbol) beginPair(symbol)
  }, [symbol])

  const pair = useSelectedPair()
  const leverage = useMargin((margin) => margin.leverage)
  useLayoutEffect(() => {
    // The first list must come before anything is forced on anybody.
    const fitting = pair ? fitLeverage(leverage, pair) : leverage
    if (fitting !== leverage) changeMargin({ leverage: fitting })
  }, [pair, leverage])

  // Back from another section: what the market said before is not what anybody wanted.
  useLayoutEffect(() => {
    const { price, pricedAt } = useMargin.getState()
    if (price === pricedAt) changeMargin({ pricedFor: undefined, price: '' })
  }, [])
  const isPriced = useHasFreshPrice(symbol)
  useEffect(() => {
    const { pricedFor, price } = useMargin.getState()
    if (!isPriced || pricedFor === symbol) return
    // Prices may come late; one that somebody has typed by then is theirs.
    const pricedAt = plain(latestPrice(symbol))
    changeMargin({ pricedFor: symbol, pricedAt, price: price || pricedAt })
  }, [isPriced, symbol])
}
