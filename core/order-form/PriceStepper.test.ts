/*
 * Checks `priceStep` with typed texts and market prices: the finer of the two sets the step.
 */
import { priceStep } from './PriceStepper'

test.each([
  ['64163.05', [64_163.05], 0.01],
  ['64163', [64_163], 0.01],
  ['2.1235', [2.12], 0.0001],
  ['2.12', [2.1235], 0.0001],
  ['', [0.02154], 0.00001],
  ['0.5', [0], 0.0001],
  ['1', [1, 1.0003, 0.9998], 0.0001],
])('"%s" in a market at %j moves by %d', (typed, marketPrices, step) =>
  expect(priceStep(typed, marketPrices)).toBeCloseTo(step, 12),
)
