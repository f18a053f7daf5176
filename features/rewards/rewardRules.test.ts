/*
 * Checks the readers and rules for rewards, and the quantity rule of the shop, as plain functions
 * without any screen. Most tests on tasks send small raw rows through the real reader first, so
 * its defaults and conversions are tested along with the rules.
 */
import { readOverview, type RewardBadge, type RewardTask } from './hub/rewardRecords'
import {
  badgeGroups,
  badgePercent,
  earnedSums,
  findTasks,
  nextMilestone,
  paysMoney,
  taskGoRoute,
  taskKind,
  taskPercent,
} from './hub/rewardRules'
import type { ShopItem } from './shop/shopRecords'
import { getQty } from './shop/shopRules'

/**
 * A row needs to name only the fields that matter to a test; the reader fills in the rest. One row
 * in gives one task out, which justifies the assertion at the end.
 */
const task = (row: Record<string, unknown>): RewardTask => readOverview({ tasks: [row] }).tasks[0]!

test('odd answers are read leniently', () => {
  expect(readOverview({ checkedDays: [1, 7, -1, '3'], totalPoints: '12.5 pts' })).toEqual({
    tasks: [],
    badges: [],
    history: [],
    checkedDays: [1, 3],
    totalPoints: 12.5,
  })
  expect(task({ id: 4, reward: '5', completed: '', claimed: 0 })).toMatchObject({
    id: '4',
    reward: 5,
    rewardUnit: 'USDT',
    completed: false,
    claimed: false,
  })
})

test('how much of a task is done', () => {
  const percent = (progress: number, target: number, completed = false) =>
    taskPercent(task({ progress, target, completed }))
  // Progress beyond the target is capped at 100. A target of 0 can't be divided by, so it gives 0,
  // or 100 if the task is completed.
  expect([percent(7.5, 10), percent(30, 10), percent(5, 0), percent(0, 0, true)]).toEqual([75, 100, 0, 100])
})

test('where an open task is done', () => {
  const place = (row: Record<string, unknown>) => taskGoRoute(task(row))
  // In order: keys ignore case; a known key without a screen wins over the icon; an unknown key
  // leaves the choice to the icon; icons do heed case; an inherited object property such as
  // "constructor" is no key; and a completed task leads nowhere.
  expect([
    place({ taskKey: 'TRADE' }),
    place({ taskKey: 'login', icon: 'trade' }),
    place({ taskKey: 'quiz', icon: 'deposit' }),
    place({ icon: 'Trade' }),
    place({ taskKey: 'constructor' }),
    place({ taskKey: 'deposit', completed: 1 }),
  ]).toEqual(['/(tabs)/trade', undefined, '/wallet/deposit', undefined, undefined, undefined])
  // The words fit both the deposit and the trade pattern, so this pins that deposit is tried
  // first.
  expect(taskKind(task({ name: 'Top-up', description: 'and trade' }))).toBe('deposit')
  expect(taskKind(task({ name: 'Hello' }))).toBe('other')
})

test('tasks are found by their words and state, and their earnings add up by unit', () => {
  const tasks = [
    task({ id: 1, name: 'Deposit', reward: 5, completed: 1, claimed: 1 }),
    task({ id: 2, description: 'independent', reward: 10, rewardUnit: 'POINTS', claimed: 1 }),
    task({ id: 3, name: 'Trade', reward: 2.5, claimed: 1 }),
    task({ id: 4, name: 'Ready', reward: 9, completed: 1 }),
  ]
  // Spaces around the search and its case don't matter, and the description counts too:
  // "independent" contains "dep".
  expect(findTasks(tasks, 'all', ' DEP ').map(({ id }) => id)).toEqual(['1', '2'])
  expect(findTasks(tasks, 'claimable', '').map(({ id }) => id)).toEqual(['4'])
  // The USDT sum is 5 + 2.5; the 9 of the fourth task is missing because it is not claimed yet.
  expect(earnedSums(tasks)).toEqual([
    ['USDT', 7.5],
    ['POINTS', 10],
  ])
  expect(paysMoney(tasks)).toBe(true)
  expect(paysMoney([task({ rewardUnit: 'Points' })])).toBe(false)
})

test('the ladder of milestones goes on above its last step', () => {
  const points = [0, 99, 100, 2499, 99_999, 100_000, 150_000, 200_000]
  // A reached step leads on to the following one. Above the ladder, 150,000 is rounded up to
  // 200,000, while exactly 200,000 goes to 300,000 because one point is added before rounding.
  expect(points.map(nextMilestone)).toEqual([100, 100, 500, 2500, 100_000, 200_000, 200_000, 300_000])
})

test('badges stand in their groups, and the least progress already shows', () => {
  const badge = (category: string, progress = 0, target = 0) =>
    ({ category, progress, target }) as RewardBadge
  // "Volume" with a capital lands in 'other', as categories are matched by exact case.
  const groups = badgeGroups([badge('Volume'), badge('kyc'), badge('deposit')])
  expect(groups.map(([group, list]) => [group, list.length])).toEqual([
    ['milestones', 2],
    ['other', 1],
  ])
  // 5 of 1,000 is 0.5% and is raised to 3; no progress, or a target of 0, stays at 0.
  expect([badge('', 5, 1000), badge('', 0, 1000), badge('', 5, 0)].map(badgePercent)).toEqual([3, 0, 0])
})

test('how many of an item can be redeemed at once', () => {
  const quantity = (item: Partial<ShopItem>, chosen?: number) =>
    getQty({ minRedeemQty: 0, inventory: 10, perUserMax: 0, ...item } as ShopItem, chosen)
  // A choice of 11 is cut to the 10 in stock, but the minimum of 5 holds even against a stock of
  // 2. A limit per user of 0 or below doesn't restrict the choice.
  expect([
    quantity({}),
    quantity({ minRedeemQty: 3 }),
    quantity({ minRedeemQty: 3 }, 11),
    quantity({ minRedeemQty: 5, inventory: 2 }, 1),
    quantity({ perUserMax: 2, inventory: 100 }, 9),
    quantity({ perUserMax: -1 }, 9),
  ]).toEqual([1, 3, 10, 5, 2, 9])
})
