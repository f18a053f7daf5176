import { fmtAmount } from '#/core/format/numbers'
import type { ForexPosition } from '#/features/forex/forexRecords'
import { fmtFx, fmtProfit } from '#/features/forex/forexRules'
import { ink } from '#/features/forex/terminal/ink'
import { positionsIn } from '#/features/forex/terminal/terminalRules'
import type { ChartPriceLine } from '#/market-data/CandleChart'

export interface ForexChartLine extends ChartPriceLine {
  data: ForexPosition
}

/** Where the open positions of an instrument began, and where they end by themselves. */
export function forexChartLines(
  positions: readonly ForexPosition[],
  symbol: string,
  digits: number,
): ForexChartLine[] {
  return positionsIn(positions, symbol).flatMap((position) => {
    const { side, volume, openPrice, stopLoss = 0, takeProfit = 0, unrealizedPnl } = position
    const profit = fmtProfit(unrealizedPnl)
    const line = { axisLabelVisible: true, clickable: true, data: position, rightBadgeBg: ink.panel }
    const entry: ForexChartLine = {
      ...line,
      price: openPrice,
      color: side === 'BUY' ? ink.up : ink.down,
      lineWidth: 2,
      dashed: false,
      title: `${side} ${fmtAmount(volume)}L`,
      leftBadge: `${side} ${profit.text}`,
      leftBadgeBg: profit.sign < 0 ? ink.down : ink.up,
      leftBadgeColor: ink.bg,
      rightBadge: `@${fmtFx(openPrice, digits)}`,
      rightBadgeColor: '#FFFFFF',
      type: 'entry',
    }
    const level = (name: 'SL' | 'TP', price: number, color: string): ForexChartLine => ({
      ...line,
      price,
      color,
      lineWidth: 1,
      dashed: true,
      title: name,
      leftBadge: name,
      leftBadgeBg: color,
      leftBadgeColor: ink.bg,
      rightBadge: fmtFx(price, digits),
      rightBadgeColor: color,
      type: name.toLowerCase(),
    })
    return [entry, level('SL', stopLoss, ink.down), level('TP', takeProfit, ink.up)].filter(
      ({ price }) => price > 0,
    )
  })
}
