/*
 * Checks the rules of launches without rendering anything: the mapping of server rows, the filters
 * and sums of the launchpad, the states and countdowns of pools, and the writing of dates. Rows
 * are given as the server might send them and go through the real mappers, so a change in mapping
 * can fail tests of the rules built on it. A fixed moment takes the place of the clock wherever a
 * result depends on time.
 */
import Big from 'big.js'
import i18n from '#/core/texts/i18n'
import { mapIeoOrder, mapIeoProject } from './ieoRecords'
import { categoriesOf, isFiltered, noFilters, visibleProjects } from './launchpad/filterRules'
import {
  checkSubscription,
  costText,
  countdownText,
  firstPayCoin,
  isNew,
  tokensText,
} from './launchpad/projectRules'
import {
  claimableOf,
  fmtPoolCountdown,
  inOrder,
  readPool,
  readPosition,
  statusOf,
} from './launchpool/poolRules'
import { fmtLaunchpadDate, fmtLaunchpadDateTime } from './launchTime'

const NOW = Date.parse('2026-05-10T12:00:00Z')
/**
 * One day to either side of `NOW`, one written with a space and one with a T. Neither names a
 * zone, and the cases that fall exactly on `NOW` need such times to be read as UTC.
 */
const [past, future] = ['2026-05-09 12:00:00', '2026-05-11T12:00:00']
const project = (row = {}) => mapIeoProject(row, NOW)

// The second and third rows pin both bounds as live. In the last, milliseconds written as text are
// not taken for a time, so the start counts as unknown and the project stays upcoming.
test.each([
  [{ startTime: past, endTime: future }, 'live'],
  [{ startTime: '2026-05-10 12:00:00' }, 'live'],
  [{ startTime: past, endTime: '2026-05-10 12:00:00' }, 'live'],
  [{ endTime: past }, 'ended'],
  [{ endTime: future }, 'upcoming'],
  [{ startTime: String(NOW - 5), endTime: future }, 'upcoming'],
])('a project with %j is %s', (times, status) => expect(project(times).status).toBe(status))

test('reads projects and subscriptions from whatever fields they come in', () => {
  const progress = [
    { soldPercentage: 0, alreadySoldCnt: '30', allCount: 120 },
    { soldPercentage: 130 },
    { soldPercentage: '33.36' },
    {},
  ].map((row) => project(row).progressPct)
  // A told 0 gives way to the counts, 30 of 120; 130 is capped at 100; 33.36 is rounded to one
  // decimal.
  expect(progress).toEqual([25, 100, 33.4, 0])
  const coins = [
    { acceptedPayCoins: ' bnb, usdt,' },
    { accepted_pay_coins: 'BNB,ETH' },
    { acceptedPayCoins: '' },
  ]
  // USDT is preferred even when it is listed second; without it the first coin of the list is
  // taken.
  expect(coins.map((row) => [project(row).payCoins, firstPayCoin(project(row))])).toEqual([
    [['BNB', 'USDT'], 'USDT'],
    [['BNB', 'ETH'], 'BNB'],
    [['USDT'], 'USDT'],
  ])
  // A project is new if it was created a second ago or is featured, but not after more than a
  // month or when its creation time is unknown.
  expect(
    [{ createTime: NOW - 1000 }, { is_featured: 1 }, { createdAt: '2026-04-01' }, {}].map((row) =>
      isNew(project(row), NOW),
    ),
  ).toEqual([true, true, false, false])
  const settled = [{ distributed: false, giveAmount: 5 }, { giveAmount: '0.5' }, {}].map(
    (row) => mapIeoOrder(row).settled,
  )
  expect(settled).toEqual([false, true, false])
})

test('finds and sorts projects', () => {
  // By their times, project 1 has ended, 2 is live and 3 is upcoming, which gives the default
  // order 2, 3, 1.
  const all = [
    project({ id: 1, name: 'Ethena', price: 0.5, category: 'b', endTime: past }),
    project({ id: 2, coin: 'WETH', price: 2, category: 'a ', startTime: past, createTime: 5 }),
    project({ id: 3, name: 'Sol', price: 0.1, category: 'a', endTime: future, soldPercentage: 9 }),
  ]
  const ids = (filters: object) => visibleProjects(all, { ...noFilters, ...filters }).map(({ id }) => id)
  expect(categoriesOf(all)).toEqual(['a', 'b'])
  expect(ids({})).toEqual([2, 3, 1])
  // The search is trimmed and ignores case; it finds project 2 by its coin, as that one has no
  // name.
  expect(ids({ search: ' eTH ' })).toEqual([2, 1])
  expect(ids({ minPrice: '0.5', maxPrice: '0.5' })).toEqual([1])
  // A price that can't be read as a number filters nothing out, yet `isFiltered` below still
  // counts it as a filter.
  expect(ids({ minPrice: 'x', sort: 'price' })).toEqual([3, 1, 2])
  expect([ids({ sort: 'date' })[0], ids({ sort: 'progress' })[0]]).toEqual([2, 3])
  expect(ids({ category: 'a', status: 'live' })).toEqual([2])
  expect([noFilters, { ...noFilters, search: ' ' }, { ...noFilters, minPrice: 'x' }].map(isFiltered)).toEqual(
    [false, false, true],
  )
})

test.each([
  ['1,000', 1, { amount: new Big(1000) }],
  ['99.99', 1, 'min'],
  ['5000.01', 1, 'max'],
  ['0', 1, 'invalid'],
  ['a lot', 1, 'invalid'],
  ['100', 0, 'payCoin'],
])('a subscription of "%s", paid in a coin worth %d: %j', (typed, price, expected) => {
  // The limits are 100 and 5000, so 99.99 and 5000.01 lie just outside them. A coin price of 0 is
  // reported as a problem of the coin, not of the amount.
  const check = checkSubscription(project({ min: 100, max: 5000 }), typed, 'BNB', price)
  expect(check).toMatchObject(
    typeof expected === 'string' ? { problem: expected } : { subscription: expected },
  )
})

test('estimates cost and tokens, and counts down to the last second', () => {
  // 100 USDT in a coin worth 500 costs 0.2, and at 0.3 a token buys 333.3333. Without a price the
  // tokens are 0 rather than a division by zero.
  expect([costText(100, 500), tokensText(project({ price: 0.3 }), 100), tokensText(project(), 100)]).toEqual([
    '0.2',
    '333.3333',
    '0',
  ])
  // 427 seconds are 7m 7s, but the seconds are dropped once days are shown. A time already past
  // stays at zero.
  const left = [2 * 86_400 + 5 * 3600 + 427, 5 * 3600 + 429, 429, -3].map((seconds) =>
    countdownText(seconds * 1000, 0, i18n.t),
  )
  expect(left).toEqual(['2d 5h 7m', '5h 7m 9s', '7m 9s', '0m 0s'])
})

test.each([
  [{ status: 'ended' }, 'ENDED', '—'],
  [{ status: 'ACTIVE', endTime: NOW }, 'ENDED', '—'],
  [{ status: 'ACTIVE', startTime: future }, 'UPCOMING', '1d 00h 00m'],
  [{ status: 'upcoming', startTime: past }, 'UPCOMING', '0m'],
  [{}, 'ACTIVE', '—'],
  [{ endTime: NOW + 90_061_000 }, 'ACTIVE', '1d 01h 01m'],
  [{ endTime: NOW + 3_600_000 }, 'ACTIVE', '1h 00m 00s'],
  [{ endTime: NOW + 999 }, 'ACTIVE', '0m 00s'],
])('a pool with %j is %s, with the countdown "%s"', (row, status, left) => {
  // Unlike a project, a pool whose end is exactly `NOW` has ended. 90,061,000 ms are 1 day, 1
  // hour, 1 minute and 1 second, of which the second is left out.
  const pool = readPool(row)
  expect([statusOf(pool, NOW), fmtPoolCountdown(pool, NOW, i18n.t)]).toEqual([status, left])
})

test('reads pools and stakes', () => {
  const pools = [{ id: 1, status: 'ENDED' }, { id: 2 }, { id: 3, status: 'UPCOMING' }, { id: 4 }].map(
    readPool,
  )
  // Active pools come first, then upcoming and ended ones; 2 and 4 keep the order they were given
  // in.
  expect(inOrder(pools, NOW).map(({ id }) => id)).toEqual([2, 4, 3, 1])
  const inside = readPosition({
    position: { projectId: '7', accruedReward: '3', claimedReward: 5 },
    totalEverStaked: 9,
  })
  expect(inside).toMatchObject({ projectId: 7, totalEverStaked: 9, history: [] })
  // 3 accrued less 5 claimed would be -2; the claimable amount stops at 0.
  expect(claimableOf(inside)).toBe(0)
  expect(readPosition({ projectId: 7, stakedAmount: '2' }).stakedAmount).toBe(2)
})

test('writes the times of launches in UTC', () => {
  expect(fmtLaunchpadDateTime('2024-03-01 00:05:00')).toBe('Mar 1, 2024, 00:05 UTC')
  expect([fmtLaunchpadDate('2024-03-01 23:30:00'), fmtLaunchpadDate(''), fmtLaunchpadDateTime('x')]).toEqual([
    'Mar 1, 2024 UTC',
    '--',
    '--',
  ])
})
