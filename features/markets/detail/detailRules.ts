import { plain, readAmount } from '#/core/format/amount'
import { fmtAmount, fmtSignedPnl } from '#/core/format/numbers'
import { colors } from '#/core/theme/theme'
import type { FuturesEntrust } from '#/features/futures/rules/entrusts'
import type { FuturesPosition } from '#/features/futures/rules/positions'
import type { ChartPriceLine } from '#/market-data/CandleChart'

const quotes = ['USDT', 'USDC', 'BUSD', 'BTC', 'ETH', 'BNB']

/** A link may name a pair with or without its slash. */
export function normalizeSymbol(parameter: unknown): string {
  if (typeof parameter !== 'string' || parameter === '') return 'BTC/USDT'
  if (parameter.includes('/')) return parameter
  const name = parameter.toUpperCase()
  const quote = quotes.find((one) => name.endsWith(one) && name.length > one.length)
  return quote ? `${name.slice(0, -quote.length)}/${quote}` : name
}

/** What a spot pair and the futures contract on its coin have in common. */
const pairKey = (symbol: string) =>
  symbol
    .toUpperCase()
    .replace('/', '')
    .replace(/USDT?$/, '')

export interface DetailLine extends ChartPriceLine {
  position?: FuturesPosition
}

/** A person's futures positions and limit orders on this coin, as lines for the chart. */
export function overlayLines(
  symbol: string,
  positions: FuturesPosition[],
  entrusts: FuturesEntrust[],
): DetailLine[] {
  const isHere = (name: string, contractType: number) =>
    contractType === 0 && pairKey(name) === pairKey(symbol)
  return [
    ...positions
      .filter((one) => isHere(one.pairSymbol ?? one.symbol, one.contractType) && one.openPrice > 0)
      .flatMap(positionLines),
    ...entrusts.filter((one) => isHere(one.symbol, one.contractType) && one.entrustPrice > 0).map(orderLine),
  ]
}

function positionLines(position: FuturesPosition): DetailLine[] {
  const { openPrice, volume, unrealizedPnl, liquidationPrice } = position
  const long = position.direction === 0
  const side = long ? 'LONG' : 'SHORT'
  const sideColor = long ? colors.green : colors.red
  const profit = unrealizedPnl === undefined ? undefined : fmtSignedPnl(unrealizedPnl, 2)
  const entry: DetailLine = {
    ...line(openPrice, sideColor, `${side} ${plain(volume)}`, 'position'),
    leftBadge: profit ? `PNL ${profit.text}` : side,
    leftBadgeBg: profit ? (profit.sign < 0 ? colors.red : colors.green) : sideColor,
    leftBadgeColor: colors.onBrand,
    rightBadge: fmtAmount(volume),
    rightBadgeColor: colors.text,
    clickable: true,
    side: long ? 'long' : 'short',
    position,
  }
  const level = (kind: 'TP' | 'SL', price: number | undefined): DetailLine[] =>
    price === undefined || price <= 0
      ? []
      : [
          {
            ...priceLine(kind, price, kind === 'TP' ? colors.green : colors.red, colors.onBrand),
            clickable: true,
            position,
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

function orderLine({ direction, entrustPrice, volume }: FuturesEntrust): DetailLine {
  const word = direction === 0 ? 'BUY' : 'SELL'
  const color = direction === 0 ? colors.green : colors.red
  return {
    ...line(entrustPrice, color, `LIMIT ${word} ${plain(volume)}`, 'order'),
    leftBadge: word,
    leftBadgeBg: color,
    leftBadgeColor: colors.onBrand,
    rightBadge: fmtAmount(volume),
    rightBadgeColor: colors.text,
  }
}

function priceLine(kind: string, price: number, color: string, ink: string): DetailLine {
  return {
    ...line(price, color, `${kind} ${plain(price)}`, kind.toLowerCase()),
    leftBadge: kind,
    leftBadgeBg: color,
    leftBadgeColor: ink,
    rightBadge: plain(price),
    rightBadgeColor: color,
  }
}

const line = (price: number, color: string, title: string, type: string) => ({
  price,
  color,
  title,
  type,
  dashed: true,
  clickable: false,
  rightBadgeBg: colors.card,
})

/** What the sheet begins with: the first level of each kind, whichever leg has it. */
export function currentLevels({ tpSlLegs }: FuturesPosition): { takeProfit: string; stopLoss: string } {
  const first = (levels: (number | undefined)[]) => levels.find((level) => level !== undefined && level > 0)
  const text = (level: number | undefined) => (level === undefined ? '' : plain(level))
  return {
    takeProfit: text(first(tpSlLegs.map((leg) => leg.tp))),
    stopLoss: text(first(tpSlLegs.map((leg) => leg.sl))),
  }
}

/** A typed level as it is sent: "0" clears it. Undefined when it is no price. */
export function levelToSend(typed: string): string | undefined {
  if (typed.trim() === '') return '0'
  const price = readAmount(typed)
  return price?.gt(0) ? plain(price) : undefined
}
