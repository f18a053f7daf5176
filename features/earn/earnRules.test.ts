/*
 * Checks the earn rules as a chain: plain server rows go through mapProduct or mapOrder, and the
 * rules for products, investments and history work on the results. The rows leave out most fields,
 * so the defaults of the mappers take part in nearly all expectations. Nothing is fetched or
 * rendered. Times hang on one fixed moment that is passed in as the current time, so the results
 * do not depend on the day of the run.
 */
import i18n from '#/core/texts/i18n'
import { daysLeft, statusText } from './earnOrderRules'
import {
  hasClaimableReward,
  isMining,
  mapOrder,
  mapProduct,
  MINING,
  readEarnBalances,
  STAKING,
} from './earnRecords'
import { exportText, pastOrders } from './history/historyRules'
import { earlyExitText, losesInterest, summarize } from './investments/investmentRules'
import {
  bestRate,
  capacityOf,
  checkStake,
  estimateText,
  heldOf,
  limitsText,
  noFilters,
  rateBadge,
  termsOf,
  visibleProducts,
} from './products/productRules'

/**
 * The expected strings below are English, so they hold only while this instance answers in
 * English.
 */
const { t } = i18n
/**
 * Written out again rather than imported, so a changed DAY in the order rules makes the date tests
 * fail instead of moving along with them.
 */
const DAY = 86_400_000

test('reads products, whatever the exchange leaves out or writes as text', () => {
  // An empty string and null both read as 0, which means no limit for min and max. A missing
  // principalReturnable counts as true, and the name is built from the default coin.
  expect(
    mapProduct({ id: '7', rate: '5', rateMax: '8', day: '30', minMoney: '', maxMoney: null }),
  ).toMatchObject({
    id: 7,
    coin: 'USDT',
    name: 'USDT Staking',
    apy: 5,
    rateMax: 8,
    period: 'annual',
    days: 30,
    min: 0,
    max: 0,
    principalReturnable: true,
    rewardCoin: '',
  })
  // An upper rate of 5 is not above the rate of 5, so there is no range and rateMax is 0. Part
  // days are cut off, 7.9 to 7, and 'Daily' with a capital is not 'daily', so the period falls
  // back to annual.
  expect(mapProduct({ rate: 5, rateMax: '5', day: 7.9, interestPeriod: 'Daily' })).toMatchObject({
    rateMax: 0,
    days: 7,
    period: 'annual',
  })
  // An unknown plan such as 2 is treated as staking, just like a missing one.
  expect([1, '1', 2, undefined].map((planType) => isMining(mapProduct({ planType })))).toEqual([
    true,
    true,
    false,
    false,
  ])
  // Only what reads as the number 0 says no; the text 'false' and null leave the principal
  // returnable.
  expect(
    [0, '0', false, 'false', null].map(
      (principalReturnable) => mapProduct({ principalReturnable }).principalReturnable,
    ),
  ).toEqual([false, false, false, true, true])
})

test('reads orders, and what the earn wallet holds', () => {
  // Without a total from the server it is worked out as 0.5 a day × 30 days = 15. A missing
  // planType is taken from transactionType.
  expect(mapOrder({ fixedDailyYield: '0.5', day: 30, transactionType: 1 })).toMatchObject({
    status: 0,
    planType: MINING,
    expectedTotalReward: 15,
  })
  // A total other than 0 from the server wins over the computed 15.
  expect(mapOrder({ fixedDailyYield: 0.5, day: 30, expectedTotalReward: 12 }).expectedTotalReward).toBe(12)
  // The first coin is trimmed to 'BTC'. The second row has an empty rewardCoinName, which is taken
  // as it is and hides rewardCoin, so it counts as paying in its own coin. The third has nothing
  // accrued.
  const rewards = [
    { rewardCoinName: ' BTC ', rewardAccrued: 1 },
    { rewardCoinName: '', rewardCoin: 'BTC', rewardAccrued: 1 },
    { rewardCoin: 'BTC' },
  ]
  expect(rewards.map(mapOrder).map(hasClaimableReward)).toEqual([true, false, false])

  // The first two rows are the same coin once in capitals, and the later one replaces the earlier.
  // The last row names no coin and is dropped.
  const rows = [
    { coin: 'usdt', balance: 1 },
    { coinName: 'USDT', available: '12345678.12345678' },
    { balance: 9 },
  ]
  expect(Object.keys(readEarnBalances(rows))).toEqual(['USDT'])
  // The rows may also come wrapped in an object, and the coin is found in small letters too.
  expect(heldOf(readEarnBalances({ records: rows }), 'usdt').toFixed()).toBe('12345678.12345678')
})

/**
 * The row is spread last, so a test can replace the id and the coin.
 */
const product = (row: object) => mapProduct({ id: 1, fromCoinName: 'USDT', ...row })

test('compares daily rates with yearly ones by what they bring in a year', () => {
  const daily = product({ title: 'Daily', rate: 0.5, interestPeriod: 'daily' })
  const yearly = product({ title: 'Yearly', rate: 20, day: 30 })
  const low = product({ title: 'Low', rate: 10, fromCoinName: 'eth', day: 60 })
  const plan = [low, yearly, daily]
  // 0.5% a day is 0.5 × 365 = 182.5% a year, which beats 20% a year.
  const best = bestRate(plan)
  expect(best).toBe(182.5)
  expect(plan.map((one) => rateBadge(one, best))).toEqual([undefined, 'high', 'best'])
  // A rate of 0 gets no badge, even when it equals the best rate.
  expect(rateBadge(product({ rate: 0 }), 0)).toBeUndefined()

  const names = (filters: object) =>
    visibleProducts(plan, { ...noFilters, ...filters }).map(({ name }) => name)
  // Without filters the highest yearly rate comes first, whatever the order of the plan.
  expect(names({})).toEqual(['Daily', 'Yearly', 'Low'])
  // The daily product has no lock days, so it is flexible and drops out here.
  expect(names({ sortBy: 'apy-asc', term: 'locked' })).toEqual(['Low', 'Yearly'])
  // The search ignores outer spaces and case, and it looks at the coin: the name 'Low' does not
  // contain the typed text.
  expect(names({ search: ' ETH ' })).toEqual(['Low'])
  expect(names({ coinFilter: 'USDT', term: 'flexible' })).toEqual(['Daily'])
})

// The first row is 1000 × 10% × 30 / 365 = 8.2192. Without lock days there is no term to count
// over, so the estimate is given for one year or one day, following the period of the rate.
test.each([
  [{ rate: 10, day: 30 }, '≈ 8.2192 USDT over 30d'],
  [{ rate: 10 }, '≈ 100 USDT per year'],
  [{ rate: 0.5, interestPeriod: 'daily' }, '≈ 5 USDT per day'],
])('what 1000 earn with %j', (row, text) => expect(estimateText(product(row), t)).toBe(text))

test('limits and capacity', () => {
  const limits = [{ minMoney: 1000 }, { maxMoney: 100 }, {}]
  expect(limits.map((row) => limitsText(product(row), t))).toEqual([
    '1,000+ USDT',
    '0 – 100 USDT',
    'No minimum',
  ])
  // 1200 sold of 1000 would be 120%, but the share stops at 100.
  expect(capacityOf(product({ totalCapacity: 1000, soldAmount: 1200 }))).toEqual({
    percent: 100,
    soldOut: true,
  })
  // A total of 0 means no limit, so there is no share to show.
  expect(capacityOf(product({ soldAmount: 5 }))).toBeUndefined()

  // Gives the accepted amount as text or else the name of the problem, so both outcomes fit in one
  // list.
  const check = (typed: string) => {
    const result = checkStake(product({ minMoney: '0.3', maxMoney: 2000 }), typed)
    return 'amount' in result ? result.amount.toFixed() : result.problem
  }
  // The minimum itself is accepted, and a comma between thousands is allowed. Text with letters is
  // refused as a whole instead of being read as 12.
  expect(['', '0', '.', '12abc', '0.29', '0.3', '1,000.5', '2000.01'].map(check)).toEqual([
    'invalid',
    'invalid',
    'invalid',
    'invalid',
    'min',
    '0.3',
    '1000.5',
    'max',
  ])
})

const now = Date.parse('2026-03-31T12:00:00Z')
const order = (row: object) => mapOrder({ fromCoinName: 'USDT', ...row })
/**
 * A negative count lies ahead: ago(-0.5) is twelve hours after now.
 */
const ago = (days: number) => new Date(now - days * DAY).toISOString()

// Each row holds the expected days left and whether ending the stake now warns of lost interest.
// Math.ceil turns -0.05 into -0, and toBe tells -0 from 0, hence the sign. Shortly after the end
// the warning stays, as it does for an end without a zone that seems twelve hours past, while an
// end with a zone three hours past no longer warns.
test.each([
  ['flexible', { createDate: ago(10) }, undefined, false],
  ['locked', { createDate: ago(10), day: 30 }, 20, true],
  ['matured by a clock that may be fast', { createDate: ago(30.05), day: 30 }, -0, true],
  ['matured', { createDate: ago(31.05), day: 30 }, -1, false],
  ['matured an hour ago', { day: 30, completeAt: ago(1 / 24) }, -0, true],
  ['matured three hours ago', { day: 30, completeAt: ago(3 / 24) }, -0, false],
  ['matured, nobody knows in which time zone', { day: 30, completeAt: ago(0.5).slice(0, -1) }, -0, true],
  ['locked until a date of its own', { createDate: ago(99), day: 30, completeAt: ago(-0.5) }, 1, true],
  ['locked, nobody knows since when', { createDate: 'soon', day: 30 }, undefined, true],
])('a stake that is %s', (_, row, left, warns) => {
  expect(daysLeft(order(row), now)).toBe(left)
  expect(losesInterest(order(row), now)).toBe(warns)
})

// 2% of 1,000 is 20. No penalty gives an empty text, but when no product fits the order the cost
// is unknown and shown as '--'.
test.each([
  [{ advanceRedeemPenalty: '2' }, '−20 USDT (2%)'],
  [{ advanceRedeemPenalty: null }, ''],
  [{ advanceRedeemPenalty: 2, title: 'Another' }, '--'],
])('ending a stake of 1,000 early, with %j, costs "%s" of it', (fields, text) => {
  const fixed = { title: 'Fixed', day: 30 }
  expect(earlyExitText(order({ ...fixed, money: 1000 }), [mapProduct({ ...fixed, ...fields })])).toBe(text)
})

test('a question closes only for new terms of the open card or of a contract', () => {
  const [open, other, contract] = [
    { id: 1, rate: 5 },
    { id: 2, rate: 7 },
    { id: 3, fixedDailyYield: 2 },
  ]
  const terms = (...rows: Record<string, unknown>[]) => termsOf(rows.map(mapProduct), open.id)
  const read = terms(open, other, contract)
  // Neither the order of the rows nor a new rate on a product that is not open may change the
  // result.
  expect(terms(contract, { ...other, rate: 8 }, open)).toBe(read)
  expect(terms({ ...open, rate: 4 }, other, contract)).not.toBe(read)
  expect(terms(open, other, { ...contract, fixedDailyYield: 1 })).not.toBe(read)
})

test('the totals of a plan are kept apart by coin', () => {
  // Without a status an order is active. The second pays in another coin, so its reward must not
  // be added to the BTC.
  const active = [
    order({ money: 100, profit: 1500, rate: 10 }),
    order({
      money: 0.004,
      fromCoinName: 'BTC',
      rate: 0.1,
      interestPeriod: 'daily',
      rewardCoin: 'NRV',
      rewardAccrued: 2,
    }),
  ]
  // What a stake earns in its own coin may stand in both fields.
  const ended = order({ money: 900, profit: 0.5, rewardAccrued: 0.5, status: 2, rate: 99 })
  // The completed order at 99% and the cancelled one count neither as staked nor in the average,
  // which is (10 + 0.1 × 365) / 2 = 23.25.
  const both = summarize([...active, ended, order({ money: 7, profit: 7, status: 3 })])
  expect(both).toEqual({
    active: 2,
    staked: ['100 USDT', '0.004 BTC'],
    earned: ['+1.5K USDT', '+2.00 NRV'],
    averageRate: (10 + 36.5) / 2,
  })
  // With nothing active the average is 0 instead of a division by zero, yet the ended stake still
  // counts as earned: 0.5 once, not 1.
  expect(summarize([ended])).toMatchObject({ averageRate: 0, staked: ['0'], earned: ['+0.5 USDT'] })
  // An order can bring both its own coin and another; of the other coin, waiting and claimed are
  // added, 2 + 3 = 5.
  const mined = order({ profit: 1, rewardCoin: 'NRV', rewardAccrued: 2, rewardClaimed: 3 })
  expect(summarize([mined]).earned).toEqual(['+1.00 USDT', '+5.00 NRV'])
})

test('past orders by plan, state and age, and as a text', () => {
  // One active order, one completed 31 days ago, one with an unreadable date and an unknown
  // status, and one of the other plan.
  const orders = [
    order({ id: 1, createDate: ago(1) }),
    order({ id: 2, createDate: ago(31), status: 2, money: 0.1, profit: 1e-8, day: 7 }),
    order({
      id: 3,
      createDate: 'once',
      status: 5,
      money: 3,
      rewardCoin: 'NRV',
      rewardAccrued: 2,
      rewardClaimed: 1.57,
    }),
    order({ id: 4, createDate: ago(2), status: 3, planType: 1 }),
  ]
  const past = (filters: object) =>
    pastOrders(orders, { plan: STAKING, status: 'all', period: 0, ...filters }, now)
  // At 30 days order 2 is one day too old, while order 3 stays because its date cannot be read.
  // Its status 5 shows under 'all' but not under 'completed'.
  expect(
    [{}, { period: 30 }, { period: 90 }, { status: 'completed' }, { plan: MINING }].map((one) =>
      past(one).map(({ id }) => id),
    ),
  ).toEqual([[2, 3], [3], [2, 3], [2], [4]])
  // Small amounts are written out, not as 1e-8. Order 3 is no longer active, so its claimed 1.57
  // counts and not the accrued 2.
  expect(exportText(past({}), t).split('\n')).toEqual([
    'Norvanta Earn history (2)',
    '',
    `${ago(31)}  USDT 0.1  Completed  7d  +0.00000001`,
    'once  USDT 3  Status 5  0d  +1.57 NRV',
  ])
  expect(statusText(orders[0]!, t)).toBe('Active')
})
