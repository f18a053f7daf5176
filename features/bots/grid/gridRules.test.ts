/*
 * Checks the grid arithmetic against worked numbers: levels, the suggested band, break-even and
 * the drawing. Bad input is covered too, for which the functions answer with an empty list,
 * undefined or the kind "need".
 */
import { chartPrice, drawGrid } from './chartRules'
import { breakEvenOf, gridLevels, suggestGridParams } from './gridRules'

// From 100 to 400 in 3 levels the ratio is 4 ** (1 / 2) = 2. A count of 2.9 is floored to 2, which
// leaves just the ends.
test.each([
  [100, 200, 5, 'ARITHMETIC', [100, 125, 150, 175, 200]],
  [100, 400, 3, 'GEOMETRIC', [100, 200, 400]],
  [100, 200, 2.9, 'ARITHMETIC', [100, 200]],
  [0, 200, 5, 'ARITHMETIC', []],
  [200, 200, 5, 'ARITHMETIC', []],
  [100, 200, 1, 'ARITHMETIC', []],
  [NaN, 200, 5, 'ARITHMETIC', []],
])('%d to %d in %d, %s, trades at %j', (lower, upper, count, mode, levels) => {
  const found = gridLevels(lower, upper, count, mode)
  // Needed because the loop below runs over the expected levels and would miss surplus ones.
  expect(found).toHaveLength(levels.length)
  levels.forEach((level, at) => expect(found[at]).toBeCloseTo(level, 9))
})
test('no grid has more than 200 levels', () => expect(gridLevels(1, 2, 1000)).toHaveLength(200))

const taking = (closes: number[], times: number) => Array.from({ length: times }, () => closes).flat()
// Still prices get the least band, 5%, and wild ones the most, 50%. For 100 and 102 in turn the
// band is about 7.87% around the last close, 102, and 15.7 rounds to 16 levels.
test.each([
  [taking([100], 10), 95, 105, 10],
  [taking([100, 102], 5), 93.97, 110.03, 16],
  [taking([100, 110], 6), 68.17, 151.83, 40],
  [taking([100, 300], 6), 150, 450, 40],
])('the band for %j is %d to %d in %d', (closes, lower, upper, gridCount) => {
  const found = suggestGridParams(closes)
  expect(found).toMatchObject({ gridCount, basis: closes.length })
  expect(found?.lowerPrice).toBeCloseTo(lower, 2)
  expect(found?.upperPrice).toBeCloseTo(upper, 2)
})
test('nine usable closes are too few', () => {
  expect(suggestGridParams([...taking([100], 9), 0, -1, '100', null, Infinity])).toBeUndefined()
  expect(suggestGridParams(undefined)).toBeUndefined()
})

test.each([
  ['100', '101', '20', 'warn'],
  // Exactly the fee of both trades: nothing is won.
  ['998', '1000', '2', 'warn'],
  ['90', '110', '20', 'ok'],
  ['90', '110', '', 'need'],
  ['0,9', '110', '20', 'need'],
])('steps from %s to %s in %s: %s', (lowerPrice, upperPrice, gridCount, kind) => {
  expect(breakEvenOf({ lowerPrice, upperPrice, gridCount }).kind).toBe(kind)
})

test('a price outside its band stays in the picture', () => {
  const grid = { lower: 100, upper: 200, gridCount: 3, spacingMode: 'ARITHMETIC' as const }
  const drawing = drawGrid({ ...grid, currentPrice: 250 }, 300, 168)
  // The price widens the span to 150 and lands on the upper edge, 8. The labels value is an x: 300
  // - 2 - 54 + 6.
  expect(drawing).toMatchObject({ current: 8, bottom: 160, labels: 250 })
  expect(drawing?.top).toBeCloseTo(58.67, 2)
  expect(drawGrid({ ...grid, currentPrice: 0 }, 300, 168)?.current).toBeUndefined()
  expect(drawGrid({ ...grid, upper: 100, currentPrice: 1 }, 300, 168)).toBeUndefined()
  expect([1234.5, 99.999, 0.05, 0.000123456].map(chartPrice)).toEqual(['1234.5', '100', '0.05', '0.000123'])
})
