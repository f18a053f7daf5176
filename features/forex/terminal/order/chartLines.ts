/*
 * Turns open positions into the price lines that a chart draws, with their colours, badges and
 * texts ready made. Each position yields an entry line and two level lines, and those without a
 * price above zero are dropped at the end.
 */
import { I18nManager } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import type { TFunction } from '#/core/texts/i18n'
import type { ForexPosition } from '#/features/forex/forexRecords'
import { fmtFx, fmtProfit } from '#/features/forex/forexRules'
import { sideText } from '#/features/forex/forexWords'
import { ink } from '#/features/forex/terminal/ink'
import type { ChartPriceLine } from '#/market-data/CandleChart'

/**
 * Carries the position itself, so that a handler given a pressed line needs no lookup by price or
 * title.
 */
export interface ForexChartLine extends ChartPriceLine {
  data: ForexPosition
}

/** Lines at the open price, the stop loss and the take profit of each position. */
export function forexChartLines(
  positions: readonly ForexPosition[],
  digits: number,
  t: TFunction,
): ForexChartLine[] {
  return positions.flatMap((position) => {
    // A missing level becomes 0, which the filter below takes as not set.
    const { side, volume, openPrice, stopLoss = 0, takeProfit = 0, unrealizedPnl } = position
    const profit = fmtProfit(unrealizedPnl)
    const name = sideText(side, t)
    // Shared by the three lines of a position.
    const line = { axisLabelVisible: true, clickable: true, data: position, rightBadgeBg: ink.panel }
    const entry: ForexChartLine = {
      ...line,
      price: openPrice,
      color: side === 'BUY' ? ink.up : ink.down,
      lineWidth: 2,
      dashed: false,
      title: `${name} ${fmtAmount(volume)}L`,
      // The chart is laid out from the left: after an Arabic or Hebrew word, a minus would stand behind its figure.
      leftBadge: I18nManager.isRTL ? `${profit.text} ${name}` : `${name} ${profit.text}`,
      leftBadgeBg: profit.sign < 0 ? ink.down : ink.up,
      leftBadgeColor: ink.bg,
      rightBadge: `@${fmtFx(openPrice, digits)}`,
      rightBadgeColor: '#FFFFFF',
      type: 'entry',
    }
    // Levels are thin and dashed, and coloured by kind. The entry line is thicker, solid and
    // coloured by side.
    const level = (type: 'sl' | 'tp', price: number, color: string): ForexChartLine => ({
      ...line,
      price,
      color,
      lineWidth: 1,
      dashed: true,
      title: t(`markets.forex.columns.${type}`),
      leftBadge: t(`markets.forex.columns.${type}`),
      leftBadgeBg: color,
      leftBadgeColor: ink.bg,
      rightBadge: fmtFx(price, digits),
      rightBadgeColor: color,
      type,
    })
    // A position opened at 1.085 with a stop loss of 1.08 and no take profit gives two lines:
    // 1.085 and 1.08. The 0 for the take profit is dropped, as it would otherwise be drawn at the
    // bottom of the price scale.
    return [entry, level('sl', stopLoss, ink.down), level('tp', takeProfit, ink.up)].filter(
      ({ price }) => price > 0,
    )
  })
}
