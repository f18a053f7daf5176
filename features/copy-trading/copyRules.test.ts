/*
 * Pins down how server rows become the figures of copy trading, and how those figures are added
 * up, paged and charted. Most cases feed a raw row, with numbers as text, missing fields or older
 * names, through a mapper and compare just the fields that matter. The totals are built from
 * mapped rows, so they test the mappers and the sums together.
 */
import type { ServerRecord } from '#/core/answers/readAnswer'
import i18n from '#/core/texts/i18n'
import { compact, labelledPoints, plotSeries } from './chartRules'
import { equityCurve, nameOf, summarize } from './copyFigures'
import { nextPage } from './copyPages'
import { mapCopyOrder, mapFollow, mapTrader } from './copyRows'
import { mapHistory, mapProfile } from './trader/traderRows'

/**
 * Lies beneath each trader row below, so a case that falls back on the lifetime shows 900 and 40.
 * The lifetime win rate is in percent already and isn't rounded, whereas the recent one is a
 * fraction.
 */
const lifetime = { lifetime_pnl: '900', lifetime_trades: 40, lifetime_win_rate: '55.55' }

// A recent profit other than 0 or a recent trade is enough to choose the recent figures. The loss
// of -3.5 therefore brings 0 trades with it, not the 40 of the lifetime.
test.each<[string, ServerRecord, object]>([
  [
    'without recent trades the lifetime figures show',
    { windowed_pnl: '0', windowed_trades: 0, win_rate: 0.9 },
    { pnl: 900, trades: 40, winRate: 55.55 },
  ],
  [
    'a loss without trades counts as trading',
    { windowed_pnl: '-3.5', win_rate: '0.5555' },
    { pnl: -3.5, trades: 0, winRate: 55.5 },
  ],
  ['a win rate of 1.25 % becomes 1.3', { windowed_trades: 2, win_rate: 0.0125 }, { winRate: 1.3 }],
  ['a win rate of 66.67 % becomes 66.7', { windowed_trades: 2, win_rate: 0.6667 }, { winRate: 66.7 }],
  ['paused as a flag', { is_paused: true }, { isPaused: true }],
  ['paused as text', { isPaused: '1' }, { isPaused: true }],
  ['any other word is not paused', { is_paused: 'yes' }, { isPaused: false }],
  ['an empty public id stays empty', { publicId: '', public_id: 'LT1' }, { publicId: '' }],
])('a lead trader: %s', (_case, row, read) => {
  expect(mapTrader({ ...lifetime, ...row })).toMatchObject(read)
})

// Liquidation outranks `closeStatus`, which outranks `orderStatus`. Sides are matched in capitals
// only: 'long' is passed over, and direction 1 then picks SELL.
test.each<[string, ServerRecord, object]>([
  ['liquidated and closed', { isLiquidated: '1', closeStatus: 1 }, { status: 2, liquidated: true }],
  ['closed', { closeStatus: '1', profitAndLoss: 5, unrealizedPnl: 9 }, { status: 1, profit: 5 }],
  ['closed by its order', { orderStatus: 4 }, { status: 1 }],
  ['cancelled', { orderStatus: '1' }, { status: 2, pnlPending: false }],
  ['open at its live result', { unrealizedPnl: '-2.5', profitAndLoss: 1 }, { status: 0, profit: -2.5 }],
  [
    'open, its live result not known yet',
    { orderStatus: 3, unrealizedPnl: '', profitAndLoss: 1 },
    { status: 0, profit: 1, pnlPending: true },
  ],
  ['a live result with a unit behind it is unknown', { unrealizedPnl: '12 USDT' }, { pnlPending: true }],
  ['pair without a slash', { pair: 'BTCUSDT', symbol: ' BTC/USDT ' }, { symbol: 'BTC/USDT', side: '--' }],
  ['without a name', { side: 'long', direction: 1 }, { symbol: '--', side: 'SELL' }],
  ['its side counts before its direction', { side: 'LONG', direction: 1 }, { side: 'BUY' }],
])('a copied order: %s', (_case, row, read) => {
  expect(mapCopyOrder(row)).toMatchObject(read)
})

test("a trader's name cannot pass for a sentence of the exchange, and a blank one is replaced", () => {
  const names = ['Aurora\n\nLeaving now costs 20 %.', ' \n', ''].map((name) => nameOf(name, '7', i18n.t))
  expect(names).toEqual(['Aurora Leaving now costs 20 %.', 'Trader #7', 'Trader #7'])
})

test('totals count closed orders, and a portfolio of nothing has no rate', () => {
  const order = (status: object, profit: number, createTime: number) =>
    mapCopyOrder({ ...status, profit, createTime })
  // Deliberately not in order of time. Sorted by time the profits are 2, -3, 1, which add up to 2,
  // -1, 0. The liquidated order counts in the curve but not among the closed ones, which leaves
  // two closed and one win.
  const orders = [
    order({ closeStatus: 1 }, 1, 200),
    order({ isLiquidated: 1 }, 2, 0),
    order({ closeStatus: 1 }, -3, 100),
  ]
  expect(equityCurve(orders)).toEqual([2, -1, 0])
  expect(summarize([], orders)).toMatchObject({ invested: 0, pnlRate: 0, closed: 2, wins: 1 })
  const follow = mapFollow({ id: '1793482034820349821', allInvestAmount: '200', profit: '-5' })
  // The id is beyond what a float holds exactly, so reading it as a number would change its last
  // digits.
  expect(follow.id).toBe('1793482034820349821')
  const left = mapFollow({ status: 0, openCopies: 2, allInvestAmount: '200', profit: '15' })
  // The trader who was left counts for the rate but not for what is invested: (-5 + 15) / (200 +
  // 200) is 2.5 %, while `invested` stays at 200.
  expect(summarize([follow, left], [])).toMatchObject({ invested: 200, pnlRate: 2.5, active: 1 })
})

/**
 * The rows are empty slots, since paging goes by how many there are and not by what they hold.
 */
const page = (rows: number, total?: number) => ({ rows: Array.from({ length: rows }), total })
test.each([
  ['a known total is read to its end', [page(20, 45), page(20, 45)], 3],
  ['and no further', [page(20, 45), page(20, 45), page(5, 45)], undefined],
  ['without one a full page goes on', [page(20)], 2],
  ['and a short one ends', [page(20), page(19)], undefined],
  ['an empty page ends the list before its total', [page(20, 45), page(0, 45)], undefined],
])('pages: %s', (_case, pages, next) => {
  expect(nextPage(pages)).toBe(next)
})

test("a trader's page reads fractions and percentages alike, and says when the trader can't be copied", () => {
  expect(mapProfile({ status: 1, winRate: 0.625, tradingPairs: 'btc/usdt, eth' })).toMatchObject({
    winRate: 62.5,
    pairs: ['BTC', 'USDT', 'ETH'],
    unavailable: false,
  })
  expect(mapProfile({ status: 1, isPaused: 1, winRate: '45' })).toMatchObject({
    winRate: 45,
    unavailable: true,
  })
  // Without a status the trader counts as unavailable, and an open position without an original
  // volume takes its current one.
  expect(mapProfile({ openPositions: [{ volume: 1 }] })).toMatchObject({
    unavailable: true,
    openPositions: [{ symbol: '--', long: true, volume: 1, originalVolume: 1 }],
  })
  // The first row has no equity and is drawn at its realized profit. The second has no date but
  // keeps an empty label, so that labels and points stay aligned.
  const rows = [
    { snapshot_date: '2024-03-07T00:00', realized_pnl: '-4' },
    { equity: 6, aum: '10' },
  ]
  expect(mapHistory({ rows })).toEqual({ equity: [-4, 6], labels: ['3/7', ''], aum: 10, principal: 0 })
})

test('charts always include zero', () => {
  const frame = { left: 0, top: 0, width: 100, height: 50 }
  // The scale runs from 0 to 20 over a height of 50, so 10 lies at 25 and 20 at the top edge.
  // Values that are all 0 get a span of 1, which avoids a division by zero.
  expect(plotSeries([10, 20], frame)).toMatchObject({ zero: 50, line: '0.0,25.0 100.0,0.0' })
  expect(plotSeries([0, 0], frame)).toMatchObject({ span: 1, line: '0.0,50.0 100.0,50.0' })
  // Four labels over five days fall at 0, 1.33, 2.67 and 4, which round to these indexes.
  expect(labelledPoints(5)).toEqual([0, 1, 3, 4])
  expect([-1500, 2_340_000, 250.4, 12.34, 0.5].map(compact)).toEqual(['-1.5K', '2.3M', '250', '12.3', '0.50'])
})
