/*
 * Turns positions and limit orders into price lines and entry markers for the candle chart. Both
 * builders first keep what belongs to the chart's pair and margin kind, then map a position to its
 * lines or its marker, and an order to one line. The lines start from the defaults in line, over
 * which their own fields are laid. Everything is computed from the arguments, so the caller has to
 * build anew when positions, orders or the mark price change.
 */
import { plain } from '#/core/format/amount'
import { fmtAmount, fmtSignedPnl } from '#/core/format/numbers'
import { colors } from '#/core/theme/theme'
import { isCoinM, isLong, profitOf } from '#/features/futures/positions/positionFigures'
import type { FuturesEntrust } from '#/features/futures/rules/entrusts'
import { pairKey } from '#/features/futures/rules/pairs'
import type { FuturesPosition } from '#/features/futures/rules/positions'
import type { ChartMarker, ChartPriceLine } from '#/market-data/CandleChart'

export interface FuturesChartLine extends ChartPriceLine {
  /** The position to edit when the line is tapped. */
  data?: FuturesPosition
}

/**
 * Lines for the user's positions and limit orders on the coin of this pair: coin-margined ones if `inverse`, else
 * USDT-margined. Positions show the same profit as their cards: at the mark price, or what the exchange said last.
 */
export function buildFuturesChartLines(
  symbol: string,
  inverse: boolean,
  positions: readonly FuturesPosition[],
  entrusts: readonly FuturesEntrust[],
  mark = 0,
): FuturesChartLine[] {
  // An order without a price above 0 has no place on the price axis and is left out.
  return [
    ...positionsHere(symbol, inverse, positions).flatMap((one) => positionLines(one, mark)),
    ...entrusts
      .filter((one) => isHere(one.symbol, one.contractType, symbol, inverse) && one.entrustPrice > 0)
      .map(orderLine),
  ]
}

/** Where the positions were opened. */
export const buildEntryMarkers = (
  symbol: string,
  inverse: boolean,
  positions: readonly FuturesPosition[],
): ChartMarker[] =>
  positionsHere(symbol, inverse, positions).flatMap(({ createTime, direction }) => {
    // flatMap drops the empty array, so a position with unknown opening time gets no marker.
    if (createTime === undefined) return []
    const look = isLong({ direction })
      ? ({ position: 'belowBar', color: colors.green, text: 'B' } as const)
      : ({ position: 'aboveBar', color: colors.red, text: 'S' } as const)
    return { time: createTime, shape: 'circle', size: 1, ...look }
  })

/**
 * Type 1 is coin-margined and has to agree with the flag either way. pairKey on both names lets
 * BTCUSDT match BTC/USDT.
 */
const isHere = (name: string, contractType: number, symbol: string, inverse: boolean) =>
  (contractType === 1) === inverse && pairKey(name) === pairKey(symbol)

/**
 * symbol counts where pairSymbol is missing. An open price of 0 drops the position, since its line
 * would have no height to stand at.
 */
const positionsHere = (symbol: string, inverse: boolean, positions: readonly FuturesPosition[]) =>
  positions.filter(
    (one) => isHere(one.pairSymbol ?? one.symbol, one.contractType, symbol, inverse) && one.openPrice > 0,
  )

function positionLines(position: FuturesPosition, mark: number): FuturesChartLine[] {
  const { openPrice, volume, liquidationPrice } = position
  const long = isLong(position)
  const side = long ? 'LONG' : 'SHORT'
  const sideColor = long ? colors.green : colors.red
  // If no profit is known, the entry badge shows the side instead.
  const won = profitOf(position, mark)
  const profit = won === undefined ? undefined : fmtSignedPnl(won, isCoinM(position) ? 8 : 2)
  // The line takes the colour of the side and the badge that of the profit, so a long at a loss
  // has a green line with a red badge. clickable has to follow the spread, which sets it to false.
  const entry: FuturesChartLine = {
    ...line(openPrice, sideColor, `${side} ${plain(volume)}`, 'position'),
    leftBadge: profit ? `PNL ${profit.text}` : side,
    leftBadgeBg: profit ? (profit.sign < 0 ? colors.red : colors.green) : sideColor,
    leftBadgeColor: colors.onBrand,
    rightBadge: fmtAmount(volume),
    rightBadgeColor: colors.text,
    clickable: true,
    side: long ? 'long' : 'short',
    data: position,
  }
  // Undefined and 0 both mean that no level is set. The whole position goes along as data, because
  // a tap edits its levels.
  const level = (kind: 'TP' | 'SL', price: number | undefined): FuturesChartLine[] =>
    price === undefined || price <= 0
      ? []
      : [
          {
            ...priceLine(kind, price, kind === 'TP' ? colors.green : colors.red, colors.onBrand),
            clickable: true,
            data: position,
          },
        ]
  const liquidation =
    liquidationPrice !== undefined && liquidationPrice > 0
      ? [priceLine('LIQ', liquidationPrice, colors.gold, colors.black)]
      : []
  return [
    entry,
    ...liquidation,
    ...position.tpSlLegs.flatMap((leg) => [...level('TP', leg.tp), ...level('SL', leg.sl)]),
  ]
}

function orderLine({ direction, entrustPrice, volume }: FuturesEntrust): FuturesChartLine {
  const [word, color] = isLong({ direction }) ? ['BUY', colors.green] : ['SELL', colors.red]
  return {
    ...line(entrustPrice, color, `LIMIT ${word} ${plain(volume)}`, 'order'),
    leftBadge: word,
    leftBadgeBg: color,
    leftBadgeColor: colors.onBrand,
    rightBadge: fmtAmount(volume),
    rightBadgeColor: colors.text,
  }
}

/**
 * The kind in lower case becomes the line's type: TP at 71000.5 gives type tp and title TP
 * 71000.5.
 */
function priceLine(kind: string, price: number, color: string, ink: string): FuturesChartLine {
  return {
    ...line(price, color, `${kind} ${plain(price)}`, kind.toLowerCase()),
    leftBadge: kind,
    leftBadgeBg: color,
    leftBadgeColor: ink,
    rightBadge: plain(price),
    rightBadgeColor: color,
  }
}

/**
 * Callers spread this first, so that their own fields override these defaults.
 */
const line = (price: number, color: string, title: string, type: string) => ({
  price,
  color,
  title,
  type,
  dashed: true,
  clickable: false,
  rightBadgeBg: colors.card,
})
