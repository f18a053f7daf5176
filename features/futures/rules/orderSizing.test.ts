/*
 * Checks the amounts that a percentage puts into the order field, for opening and for closing.
 * Sizes are compared as text, so rounding and notation count as well as the value.
 */
import { maxOpenSize, sizeClosing, sizeMobileFuturesByPercent } from './orderSizing'

const linear = {
  pct: 100,
  inverse: false,
  availBalance: 1000,
  availBalanceCoin: 0,
  contractCostCoin: undefined,
  effPrice: 50_000,
  leverage: 10,
  feeRate: 0.0005,
}
const inverse = { ...linear, inverse: true, availBalanceCoin: '0.01', contractCostCoin: 0.0003 }

// At full size, 1000 × 10 is divided by 50000 × 1.005, the price plus the fee on leverage. That
// gives 0.199004975…, cut after eight places, never rounded up. For contracts, 0.01 / 0.0003 is
// 33.3, so 33.
test.each([
  ['all of the margin, with room for the fee', linear, '0.19900497'],
  ['a share', { ...linear, pct: 25 }, '0.04975124'],
  ['a coin worth next to nothing', { ...linear, effPrice: '0.00001234', leverage: 1 }, '80996778.75810879'],
  [
    'a speck of a dear coin, without an exponent',
    { ...linear, availBalance: 0.01, leverage: 1 },
    '0.00000019',
  ],
  ['no price yet', { ...linear, effPrice: 0 }, ''],
  ['whole contracts', inverse, '33'],
  ['less than one contract', { ...inverse, pct: 2 }, ''],
  ['a contract of unknown cost', { ...inverse, contractCostCoin: undefined }, ''],
])('futures: %s', (_name, order, amount) => {
  const pctActive = amount ? order.pct : undefined
  expect(sizeMobileFuturesByPercent(order)).toEqual({ amount, pctActive })
})

test('the largest futures order is what 100 % gives', () => {
  expect(maxOpenSize(linear)?.toFixed()).toBe('0.19900497')
  expect(maxOpenSize(inverse)?.toFixed()).toBe('33')
  expect(maxOpenSize({ ...linear, effPrice: 0 })).toBeUndefined()
})

// The two longs add up to 0.3 and beat the short of 0.25. Half of 7 contracts is 3.5, cut to 3.
test('closing is sized by the larger side, in whole contracts when coin-margined', () => {
  const held = [
    { direction: 0, volume: 0.1 },
    { direction: 1, volume: 0.25 },
    { direction: 0, volume: 0.2 },
  ]
  expect(sizeClosing(held, false, 100)).toEqual({ amount: '0.3', pctActive: 100 })
  expect(sizeClosing([{ direction: 1, volume: 7 }], true, 50)).toEqual({ amount: '3', pctActive: 50 })
  expect(sizeClosing([], false, 100)).toEqual({ amount: '', pctActive: undefined })
})
