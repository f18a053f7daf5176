import { useLayoutEffect } from 'react'
import { plain } from '#/core/format/amount'
import { useStartingPrice } from '#/core/order-form/useStartingPrice'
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
    // Until the pairs have been read, the chosen leverage stays.
    const fitting = pair ? fitLeverage(leverage, pair) : leverage
    if (fitting !== leverage) changeMargin({ leverage: fitting })
  }, [pair, leverage])

  const orderType = useMargin((margin) => margin.orderType)
  useStartingPrice({
    about: `${symbol} ${orderType}`,
    isPriced: useHasFreshPrice(symbol),
    latest: () => (latestPrice(symbol) > 0 ? plain(latestPrice(symbol)) : ''),
    pricedAt: useMargin((margin) => margin.pricedAt),
    draft: useMargin.getState,
    begin: (price) => changeMargin({ price, pricedAt: price }),
  })
}
