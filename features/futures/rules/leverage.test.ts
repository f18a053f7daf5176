/*
 * Checks how leverages are read from text, snapped to a list, stepped through and marked on the
 * slider.
 */
import {
  DEFAULT_LEVERAGE_LIST,
  leverageTickIdx,
  parseLeverageList,
  snapLeverage,
  stepLeverage,
} from './leverage'

test.each([
  [15, [10, 20], 10],
  [16, [20, 10], 20],
  [NaN, [10, 5], 5],
  [7.4, [], 7],
  [0, [], 1],
])('%s in %j snaps to %s', (value, list, snapped) => expect(snapLeverage(value, list)).toBe(snapped))

test.each([
  [125, 1, 125],
  [1, -1, 1],
  [7, 1, 10],
  [7, -1, 5],
] as const)('from %s a step of %s leads to %s', (from, step, to) =>
  expect(stepLeverage(from, DEFAULT_LEVERAGE_LIST, step)).toBe(to),
)

test('reads the leverages of a contract and marks six of them', () => {
  // `parseInt` takes 125 from "125x"; "abc" gives NaN and is dropped like the 0, and the second 5
  // disappears as a duplicate.
  expect(parseLeverageList('20, 5,5,abc,0,125x')).toEqual([5, 20, 125])
  expect(parseLeverageList(20)).toEqual([])
  expect(leverageTickIdx(6)).toEqual([0, 1, 2, 3, 4, 5])
  // Seven entries put the marks 1.2 apart, and rounding skips index 3.
  expect(leverageTickIdx(7)).toEqual([0, 1, 2, 4, 5, 6])
  expect(leverageTickIdx(10)).toEqual([0, 2, 4, 5, 7, 9])
  expect(leverageTickIdx(12)).toEqual([0, 2, 4, 7, 9, 11])
})
