/*
 * Checks the estimate below a level field from typed text to finished words, for positions settled
 * in USDT and in a coin.
 */
import { normalizePosition } from '#/features/futures/rules/positions'
import { calcTpSlEstimate, estimateText } from './estimate'

/**
 * Worth 200 on a margin of 20. The last row below drops the margin, and 200 / 10 gives the same
 * 20.
 */
const long = { volume: 2, openPrice: 100, principalAmount: 20 }

test.each([
  ['110', {}, '+20 USDT (+100%)'],
  ['95', {}, '-10 USDT (-50%)'],
  ['100.25', {}, '+0.50 USDT (+2.50%)'],
  ['1,100', {}, '+2,000 USDT (+10000%)'],
  ['95', { direction: 1 }, '+10 USDT (+50%)'],
  // Without a margin in the row it is worked out from the leverage.
  ['110', { principalAmount: 0, leverage: 10 }, '+20 USDT (+100%)'],
])('a level of %s on %o comes to %s', (typed, row, text) => {
  const estimate = calcTpSlEstimate(typed, normalizePosition({ ...long, ...row }))
  expect(estimateText(estimate!, 'USDT')).toBe(text)
})

test('a coin-margined position wins and loses coins, and needs the value of a contract', () => {
  const held = normalizePosition({
    type: 1,
    settleCoin: 'BTC',
    volume: 10,
    openPrice: 50_000,
    principalAmount: 0.002,
  })
  // With contracts of 100 dollars, 62500 brings 1000 * (1/50000 - 1/62500) = 0.004 BTC, twice the
  // margin of 0.002.
  const text = (level: string) => estimateText(calcTpSlEstimate(level, held, 100)!, 'BTC')
  expect(text('62500')).toBe('+0.004 BTC (+200%)')
  expect(text('40000')).toBe('-0.005 BTC (-250%)')
  expect(calcTpSlEstimate('62500', held)).toBeUndefined()
})

test('no estimate for what is no price', () => {
  // A comma groups thousands, as in "1,100", so "0,5" is no price.
  for (const typed of ['', '0', '-5', 'soon', '0,5'])
    expect(calcTpSlEstimate(typed, normalizePosition(long))).toBeUndefined()
})
