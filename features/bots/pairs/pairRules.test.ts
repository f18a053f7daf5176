/*
 * Checks how a pair's text is split into its coins, with or without a slash, and how suggested
 * prices are shortened.
 */
import { baseCoinOf, coinsOf, priceDecimals, seedNum } from './pairRules'

test('the coins of a pair', () => {
  expect([' btc/usdt', 'ETHBTC', 'BTC', 'USDT'].map(baseCoinOf)).toEqual(['BTC', 'ETH', 'BTC', 'USDT'])
  expect(['BTC/EUR', 'BTC/FDUSD', 'BTCUSDC', 'BTC'].map(coinsOf)).toEqual([
    { base: 'BTC', quote: 'EUR' },
    { base: 'BTC', quote: 'FDUSD' },
    { base: 'BTC', quote: 'USDC' },
    { base: 'BTC', quote: 'USDT' },
  ])
})

test('a suggested price is written without needless digits', () => {
  // Small prices keep about three significant digits, so 0.045123 becomes 0.0451; negative and
  // infinite ones give an empty text.
  const prices = [2.2512, 0.045, 0.045123, 0.00012345, 0.00001, -1, Infinity]
  const written = prices.map((price) => seedNum(price, priceDecimals(price)))
  expect(written).toEqual(['2.25', '0.045', '0.0451', '0.000123', '0.00001', '', ''])
})
