/*
 * Pins down how typed amounts become a budget and a limit per trade, at the edges of each range
 * and with exact decimals.
 */
import Big from 'big.js'
import { checkBudget, perTradeHint, readPerTrade } from './joinRules'

test.each([
  ['1,000', 'ready', '1000'],
  ['2500.5', 'ready', '2500.5'],
  ['2500.51', 'over', '2500.51'],
  ['0', 'invalid', undefined],
  ['12abc', 'invalid', undefined],
  ['', 'invalid', undefined],
])('a budget of "%s" from 2500.5 is %s', (typed, state, budget) => {
  // The parsed amount is compared through toFixed, so '1,000' has to come out as '1000' and
  // 2500.51 must keep both decimals.
  const check = checkBudget(typed, new Big('2500.5'))
  expect(check.budget?.toFixed()).toBe(budget)
  expect([check.ready, check.over]).toEqual([state === 'ready', state === 'over'])
})

test('nothing goes out of a balance that nobody has read', () => {
  // 10 is a valid budget by itself, so the missing balance is all that keeps it from being ready.
  expect(checkBudget('10', undefined).ready).toBe(false)
})

test.each([
  ['', '66.6'],
  ['333', '333'],
  ['333.01', 'perOrderExceedsCap'],
  ['0', 'perOrderPositive'],
  ['x', 'perOrderPositive'],
])('"%s" for one trade out of 333 is %s', (typed, read) => {
  expect(readPerTrade(typed, new Big(333)).toString()).toBe(read)
})

// 62.5 / 5 is 12.5, which rounds half up to 13; without a budget the hint is a fixed 100.
test('the hint for one trade is in whole coins', () => {
  expect([new Big(333), new Big('62.5'), undefined].map(perTradeHint)).toEqual(['67', '13', '100'])
})
