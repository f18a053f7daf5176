/*
 * Draws a pair's candles and lays a dashed line at the price of each open order of that pair. The
 * orders come from the same query that the order list reads, so a reload changes both.
 */
import { plain } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { colors } from '#/core/theme/theme'
import { CandleChart, type ChartPriceLine } from '#/market-data/CandleChart'
import { openOrdersQuery } from './orderListQueries'
import { isOfPair, type OpenOrderRow } from './orderRows'

/** The pair's candles, with the user's open orders as lines. */
export function PairChart({ symbol }: { symbol: string }) {
  // Until orders have loaded the list is empty, and the chart stands without lines. Orders with no
  // price above 0 have no place on the price axis.
  const { data = [] } = useAccountQuery(openOrdersQuery)
  const orders = data.filter((order) => order.price > 0 && isOfPair(order, symbol))
  return <CandleChart symbol={symbol} height={200} lines={orders.map(orderLine)} />
}

function orderLine({ price, side, amount }: OpenOrderRow): ChartPriceLine {
  const word = side === 'buy' ? 'BUY' : 'SELL'
  const color = side === 'buy' ? colors.green : colors.red
  return {
    price,
    color,
    title: `LIMIT ${word} ${plain(amount)}`,
    dashed: true,
    leftBadge: word,
    leftBadgeBg: color,
    leftBadgeColor: colors.onBrand,
    rightBadge: fmtAmount(amount),
    rightBadgeBg: colors.card,
    rightBadgeColor: colors.text,
    clickable: false,
    type: 'order',
  }
}
