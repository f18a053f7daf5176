/*
 * Turns open orders into dashed price lines for a chart, coloured and labelled by side, with the
 * amount as the right badge. It is a plain function of its input, and leaves the choice of the
 * pair to its caller.
 */
import { plain } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { colors } from '#/core/theme/theme'
import type { ChartPriceLine } from '#/market-data/CandleChart'
import type { OpenOrderRow } from './orderRows'

/** Open orders as they stand on the pair's chart. */
export function orderLines(orders: OpenOrderRow[]): ChartPriceLine[] {
  // Orders without a price above 0 are dropped, so the result may be shorter than the input.
  return orders
    .filter(({ price }) => price > 0)
    .map(({ price, side, amount }) => {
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
    })
}
