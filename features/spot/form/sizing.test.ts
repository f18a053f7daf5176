/*
 * These cases pin down how a percentage of the balance becomes an order amount: which side's
 * balance counts, when the fee is kept back, and where digits are cut.
 */
import { sizeMobileSpotByPercent } from './sizing'

const sale = {
  pct: 100,
  side: 'sell',
  quoteBalance: 0,
  baseBalance: 1.5,
  effectivePrice: 0,
  reserveFeeRate: 0.001,
}
const purchase = { ...sale, side: 'buy', quoteBalance: '100.555', effectivePrice: 3 }

// With 50 % of 100.555, 50.2775 is cut to 50.27 before dividing by 3, hence 16.756666.
test.each([
  ['a sale keeps the fee back', sale, '1.498501'],
  ['half of very little', { ...sale, baseBalance: 0.0015, pct: 50 }, '0.00075'],
  ['a purchase spends whole cents', { ...purchase, pct: 50 }, '16.756666'],
  ['a purchase with everything keeps the fee back', purchase, '33.484848'],
  // 0.29 × 100 is 28.999999999999996 in floating point, and a cent would be missing.
  ['no cent is lost', { ...purchase, quoteBalance: 0.58, effectivePrice: 1, pct: 50 }, '0.29'],
  [
    'what is below eight decimals buys nothing',
    { ...purchase, quoteBalance: '1.000000009', effectivePrice: 0.000001, reserveFeeRate: 0 },
    '1000000',
  ],
  ['no price', { ...purchase, effectivePrice: 0 }, ''],
  ['0 %', { ...sale, pct: 0 }, ''],
  ['a balance that is no number', { ...sale, baseBalance: NaN }, ''],
])('%s', (_name, order, amount) => {
  // An empty amount must come with no active percentage.
  expect(sizeMobileSpotByPercent(order)).toEqual({ amount, pctActive: amount ? order.pct : undefined })
})
