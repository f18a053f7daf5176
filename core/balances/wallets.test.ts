/*
 * Checks `forexFree`: the lower of balance and equity, less both margins, capped by
 * `availableBalance`.
 */
import { forexFree } from './wallets'

test('what may leave the forex account', () => {
  const forex = { balance: 100, equity: '90', usedMargin: 30, reservedMargin: 5 }
  const free = (changes: object) => forexFree({ ...forex, ...changes })?.toNumber()
  // 90 - 30 - 5 = 55. Without equity, or with 130, the balance of 100 counts, which leaves 65.
  expect([{}, { equity: null }, { equity: 130 }, { usedMargin: 200 }].map(free)).toEqual([55, 65, 65, 0])
  // A transfer that waits for its review is missing only from `availableBalance`.
  expect(['20.5', 70, -1, null].map((availableBalance) => free({ availableBalance }))).toEqual([
    20.5, 55, 0, 55,
  ])
  expect(free({ usedMargin: 'soon' })).toBeUndefined()
  expect([null, { freeMargin: '40' }].map((answer) => forexFree(answer)?.toNumber())).toEqual([0, 40])
})
