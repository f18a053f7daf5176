/*
 * Checks which positions and orders reach a chart and what their lines and markers say. One long
 * position and one sell order serve the cases, which vary the chart's symbol, the margin kind and
 * the mark price.
 */
import { profitText } from '#/features/futures/positions/positionFigures'
import { normalizeEntrust } from '#/features/futures/rules/entrusts'
import { normalizePosition } from '#/features/futures/rules/positions'
import { buildEntryMarkers, buildFuturesChartLines } from './chartLines'

/**
 * The first leg has no stop-loss: its sl of 0 must yield no line.
 */
const long = normalizePosition({
  id: 1,
  symbol: 'BTCUSDT',
  direction: 0,
  createTime: 1_700_000_000_000,
  volume: 0.25,
  openPrice: 64000,
  liquidationPrice: 61000,
  unrealizedPnl: -0.004,
  tpSlLegs: [
    { orderId: 1, volume: 0.1, tp: 70000, sl: 0 },
    { orderId: 2, volume: 0.15, tp: 71000.5, sl: 62000 },
  ],
})
const sell = normalizeEntrust({ id: 2, symbol: 'BTC/USDT', direction: 1, entrustPrice: 66000, volume: 0.1 })

test('positions and orders stand on the chart of their coin, and on no other', () => {
  const titles = (symbol: string) =>
    buildFuturesChartLines(symbol, false, [long], [sell]).map(({ title }) => title)
  // The order is part of the result: entry, liquidation, the levels leg by leg, then orders.
  expect(titles('BTC/USDT')).toEqual([
    'LONG 0.25',
    'LIQ 61000',
    'TP 70000',
    'TP 71000.5',
    'SL 62000',
    'LIMIT SELL 0.1',
  ])
  // The same coin with another quote, and BTC as the quote itself, must both stay empty.
  expect([titles('BTC/USDC'), titles('ETH/BTC')]).toEqual([[], []])
  const inverse = [[{ ...long, contractType: 1 as const }], [{ ...sell, contractType: 1 as const }]] as const
  expect(buildFuturesChartLines('BTC/USDT', false, ...inverse)).toEqual([])
  expect(buildFuturesChartLines('BTC/USDT', true, ...inverse)[0]?.leftBadge).toBe('PNL -0.00400000')
  // A loss that rounds to nothing is none.
  const badge = (mark: number) => buildFuturesChartLines('BTC/USDT', false, [long], [], mark)[0]?.leftBadge
  // Mark 0 falls back on the reported -0.004, which two decimals round to 0.00.
  expect(badge(0)).toBe('PNL 0.00')
  // (64100 - 64000) * 0.25 = 25. The percentage is 0 because the position was given no margin.
  expect([badge(64_100), profitText(long, 'USDT', 64_100)]).toEqual(['PNL +25.00', '+25.00 (+0.00%)'])
})

test('where a position was opened is marked on its candle', () => {
  expect(buildEntryMarkers('BTC/USDT', false, [long, { ...long, createTime: undefined }])).toMatchObject([
    { time: 1_700_000_000_000, position: 'belowBar', text: 'B' },
  ])
  expect(buildEntryMarkers('ETH/USDT', false, [long])).toEqual([])
})
