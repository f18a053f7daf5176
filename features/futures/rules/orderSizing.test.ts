import { maxOpenSize, sizeMobileFuturesByPercent, sizeMobileSpotByPercent } from './orderSizing'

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

const sale = {
  pct: 100,
  side: 'sell',
  quoteBalance: 0,
  baseBalance: 1.5,
  effectivePrice: 0,
  reserveFeeRate: 0.001,
}
const purchase = { ...sale, side: 'buy', quoteBalance: '100.555', effectivePrice: 3 }

test.each([
  ['a sale keeps the fee back', sale, '1.498501'],
  ['half of what is held', { ...sale, pct: 50 }, '0.75'],
  ['a purchase spends whole cents', { ...purchase, pct: 50 }, '16.756666'],
  ['a purchase with everything keeps the fee back', purchase, '33.484848'],
  // 0.29 × 100 is 28.999999999999996 in floating point, and a cent would be missing.
  ['no cent is lost', { ...purchase, quoteBalance: 0.58, effectivePrice: 1, pct: 50 }, '0.29'],
  ['no price', { ...purchase, effectivePrice: 0 }, ''],
  ['0 %', { ...sale, pct: 0 }, ''],
  ['a balance that is no number', { ...sale, baseBalance: NaN }, ''],
])('spot: %s', (_name, order, amount) => {
  expect(sizeMobileSpotByPercent(order)).toEqual({ amount, pctActive: amount ? order.pct : undefined })
})
