/*
 * Checks the pure parts of the report: the URL, the reading of answers, the formatting of amounts
 * and the chart's positions. Rows are mostly sent through normalizeFuturesReport instead of being
 * built by hand, so the row readers, which are not exported, are tested along the way.
 */
import { buildFuturesReportChartGeometry } from './chartGeometry'
import {
  buildFuturesReportUrl,
  formatReportAmount,
  normalizeFuturesReport,
  normalizeWinRatePercent,
} from './reportReader'

/**
 * Reads a single coin row the way a whole answer is read; each row yields exactly one summary, so
 * the first one exists.
 */
const coin = (row: object) => normalizeFuturesReport({ byCoin: [row] }).byCoin[0]!

test('asks only for windows and families that the exchange knows', () => {
  expect(buildFuturesReportUrl(365, 'inverse')).toBe('/uc/dashboard/futures-report?days=365&family=inverse')
  // The text '7' is not the number 7, so it falls back to 30 like any unknown window.
  expect(buildFuturesReportUrl('7', 'both')).toBe('/uc/dashboard/futures-report?days=30&family=all')
})

test('an answer that is no report is unavailable, and a damaged one still reads', () => {
  // The last answer shows that a report marked unavailable loses its other fields too: truncated
  // and days return to their defaults.
  for (const answer of [null, undefined, 'soon', { available: false, truncated: true, days: 7 }])
    expect(normalizeFuturesReport(answer)).toMatchObject({
      available: false,
      truncated: false,
      days: 30,
      byCoin: [],
    })
  const report = normalizeFuturesReport({
    days: 'many',
    closedWithoutHistory: '3.9',
    byCoin: [{ coin: 'btc', trades: -2, grossPnl: 'NaN' }],
    daily: {},
    bySymbol: [{ symbol: '', pairSymbol: 'btcusd' }, {}],
    fundingLogs: [{ time: '', createTime: '2024-05-01 08:00', ref: '', remark: 'Fee', amount: '0.1' }],
  })
  // The default of 30 is for missing days only; a text that is no number ends at the minimum of 1.
  // The count 3.9 is cut to 3, not rounded.
  expect(report).toMatchObject({ available: true, days: 1, closedWithoutHistory: 3, daily: [] })
  expect(report.byCoin[0]).toMatchObject({ coin: 'BTC', family: 'linear', trades: 0, grossPnl: 0 })
  expect(report.bySymbol.map(({ symbol }) => symbol)).toEqual(['BTCUSD', '--'])
  expect(report.fundingLogs[0]).toEqual({
    time: '2024-05-01 08:00',
    coin: 'USDT',
    symbol: '',
    amount: 0.1,
    ref: 'Fee',
  })
})

test('works out the sums that the exchange left out, and no factor from a handful of trades', () => {
  const sums = { grossPnl: 100, closeFees: 4, openFees: '6', funding: -5 }
  // 100 - 4 - 6 = 90 after fees, and 90 - 5 = 85 with funding.
  expect(coin(sums)).toMatchObject({ netOfFees: 90, net: 85 })
  // A sum of 0 that was sent counts as given and is not worked out again.
  expect(coin({ ...sums, netOfFees: 0, net: '1.5' })).toMatchObject({ netOfFees: 0, net: 1.5 })
  // Nine trades are one too few, so even a factor that was sent is dropped.
  expect(coin({ trades: 9, profitFactor: 2 }).profitFactor).toBeUndefined()
  expect(coin({ trades: 10 }).profitFactor).toBeUndefined()
  expect(coin({ trades: 10, profitFactor: '2' }).profitFactor).toBe(2)
})

test.each([
  [0.7, 70],
  ['0.7', 70],
  [70, 70],
  [0.5, 0.5],
  [undefined, 70],
  ['?', 70],
])('a win rate of %p with 7 wins in 10 trades is %d %', (rate, percent) => {
  // 0.7 matches 7 of 10 and is read as a fraction, while 0.5 is too far from it and stays half a
  // percent. Missing and unreadable rates come from the counts.
  expect(normalizeWinRatePercent(rate, 7, 10)).toBeCloseTo(percent)
})

test('writes amounts as exactly as their coin needs', () => {
  expect(formatReportAmount(1234.5, 'usdt', true)).toBe('+1,234.50 USDT')
  // Coins outside the stablecoin set get eight decimals.
  expect(formatReportAmount(-0.000123, 'BTC', true)).toBe('-0.00012300 BTC')
  expect(formatReportAmount(0, 'ETH', true)).toBe('0.00000000 ETH')
  expect(formatReportAmount(12, '')).toBe('12.00 USDT')
  expect(formatReportAmount(Infinity)).toBe('0.00 USDT')
})

test('draws gains up from the zero line, losses down, and the sum as a line', () => {
  const days = (...results: [number, number][]) =>
    normalizeFuturesReport({
      daily: results.map(([net, cumulativeNet], day) => ({ date: `day ${day}`, net, cumulativeNet })),
    }).daily
  // The plot is 304 wide, so two days get slots of 152 with centres at 84 and 236; bars 18 wide
  // begin 9 before them.
  const drawn = buildFuturesReportChartGeometry(days([10, 10], [-5, 5]))!
  expect(drawn).toMatchObject({
    cumulativePath: 'M84.0,14.0 L236.0,56.7',
    minLabel: -5,
    maxLabel: 10,
    startDate: 'day 0',
    endDate: 'day 1',
  })
  expect(drawn.zeroY).toBeCloseTo(99.33)
  expect(drawn.bars[0]).toMatchObject({ x: 75, y: 14, width: 18, positive: true })
  expect(drawn.bars[1]).toMatchObject({ x: 227, y: drawn.zeroY, positive: false })
  expect(drawn.bars[1]!.height).toBeCloseTo(42.67)

  const flat = buildFuturesReportChartGeometry(days([0, 0], [0, 0], [0, 0]))!
  // The range becomes -1 to 1, which puts zero at 14 + 128 / 2 = 78.
  expect(flat).toMatchObject({ zeroY: 78, minLabel: -1, maxLabel: 1 })
  expect(flat.bars.every(({ height, positive }) => height === 2 && positive)).toBe(true)
  expect(buildFuturesReportChartGeometry([])).toBeUndefined()
})
