import {
  buyShare,
  emptyGrid,
  fmtLadderPriceCompact,
  fmtLevelAmount,
  getDepthPrecisionOptions,
  gridFor,
  groupingOf,
  groupLevels,
  parseLevels,
} from './orderBook'
import { sourceOf } from './useOrderBook'

test('reads levels of every form and leaves out the rest', () => {
  const levels = [
    ['10.5', '2'],
    { price: 9, qty: '1 BTC' },
    { p: '8', q: 0 },
    [7],
    ['x', 1],
    [0, 1],
    [6, -1],
    5,
    null,
  ]
  expect(parseLevels(levels)).toEqual([
    { price: 10.5, amount: 2 },
    { price: 9, amount: 1 },
    { price: 8, amount: 0 },
    { price: 7, amount: 0 },
  ])
  expect(parseLevels({ 0: [1, 1] })).toEqual([])
})

test.each([
  [60_000, 2, [0.01, 0.1, 1, 10]],
  [3000, 2, [0.01, 0.1, 1]],
  [0.5, 4, [0.0001]],
  [0, 2, [0.01]],
  [60_000, NaN, [0.01, 0.1, 1, 10]],
])('at %d with %d decimals prices group by %j', (price, decimals, steps) =>
  expect(getDepthPrecisionOptions(price, decimals)).toEqual(steps),
)

test('groups away from the middle, so that no price looks better than it is', () => {
  const tens = groupingOf({ price: 60_000, decimals: 2 }, 10)
  const level = (price: number) => ({ price, amount: 1 })
  expect(groupLevels([60_001.5, 60_010, 60_010.01].map(level), 'asks', tens, 8)).toEqual([
    { price: 60_010, amount: 2 },
    { price: 60_020, amount: 1 },
  ])
  expect(groupLevels([60_009.9, 60_000, 59_999.99].map(level), 'bids', tens, 8)).toEqual([
    { price: 60_000, amount: 2 },
    { price: 59_990, amount: 1 },
  ])
  // 0.3 / 0.1 is not quite 3 for a computer.
  expect(groupLevels([level(1000.3)], 'bids', groupingOf({ price: 1000, decimals: 2 }, 0.1), 8)).toEqual([
    level(1000.3),
  ])
})

test('every row has a price of its own, and the grid stays as long as it can', () => {
  const bookAt = (...prices: number[]) => ({ bids: prices.map((price) => ({ price, amount: 1 })), asks: [] })
  const steps = (price: number, step: number, odd: number) =>
    bookAt(odd, ...Array.from({ length: 10 }, (_, row) => price - row * step))
  const decimals = (price: number, step: number, odd = price) =>
    gridFor(emptyGrid, price, steps(price, step, odd)).decimals
  expect(decimals(2.1235, 0.0001)).toBe(4)
  expect(decimals(0.02154, 0.00001)).toBe(5)
  expect(decimals(0.9, 0.1)).toBe(4)
  // One odd order widens no row.
  expect(decimals(64_163.05, 0.01, 64_150.12345678)).toBe(2)
  expect(decimals(2.1235, 0.0001, 2.12345678)).toBe(4)

  const grid = gridFor(emptyGrid, 1.01, bookAt(1.01, 1))
  expect(grid).toEqual({ price: 1.01, decimals: 2 })
  expect(gridFor(grid, 9, bookAt(9))).toBe(grid)
  const fine = gridFor(grid, 0.98, bookAt(0.98))
  expect(fine.decimals).toBe(4)
  expect(gridFor(fine, 1.01, bookAt(1.01))).toBe(fine)
  expect(gridFor(fine, 9.8, bookAt(9.8)).decimals).toBe(2)
  expect(gridFor(fine, 0, bookAt())).toBe(fine)
  // A jump up, and one down: the last price moves first, or the book.
  expect(gridFor(fine, 9.8, bookAt(0.98))).toBe(fine)
  expect(gridFor(fine, 0.98, bookAt(0.0098))).toEqual({ price: 0.0098, decimals: 6 })
  // Another grid keeps the chosen step.
  expect([4, 5].map((places) => groupingOf({ price: 2, decimals: places }, 0.001).step)).toEqual([
    0.001, 0.001,
  ])
})

test('writes prices, amounts and shares', () => {
  expect([0.00001234, 0.0000999999, 0.0001, 60_000].map((price) => fmtLadderPriceCompact(price, 4))).toEqual([
    '0.₄1234',
    '0.₄99999',
    '0.0001',
    '60,000.0000',
  ])
  expect([12_345, 1.5, 0.5].map(fmtLevelAmount)).toEqual(['12.3K', '1.50', '0.5000'])
  const side = (amount: number) => (amount ? [{ price: 1, amount }] : [])
  const share = (buy: number, sell: number) => buyShare({ bids: side(buy), asks: side(sell) })
  expect([share(3, 1), share(1, 0), share(0, 1), share(0, 0)]).toEqual([75, 99, 1, 50])
})

test.each([
  [0, 'ORDERBOOK', 'own'],
  [0, 'HYBRID', 'own'],
  [0, 'OTC', 'none'],
  [0, '', 'reference'],
  [1, 'ORDERBOOK', 'reference'],
  [undefined, 'OTC', 'reference'],
])('a pair set to %s and %s shows its book from: %s', (showExternalOrderbook, matchingMode, source) =>
  expect(sourceOf({ showExternalOrderbook, matchingMode })).toBe(source),
)
