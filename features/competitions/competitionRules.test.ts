/*
 * Checks the readers and rules of competitions together, feeding raw server rows in and comparing
 * what the rules make of the records. No network or rendering is involved.
 */
import { rankedMaxPayout, readCompetition, readLeaderboard } from './competitionRecords'
import { canJoin, hasRank, sortEntries } from './competitionRules'

test('a competition pays what its ranks get, and no more than its pool', () => {
  // Only the first three amounts count, for a total of 10000. The negative one and the one with a
  // unit in its text must add nothing.
  const ranks = [{ amount: 5000 }, { amount: '3000' }, { amount: 2000 }, { amount: -1 }, { amount: '5 USDT' }]
  expect([
    rankedMaxPayout(10_000, ranks),
    rankedMaxPayout(5000, JSON.stringify(ranks)),
    rankedMaxPayout(0, ranks),
    rankedMaxPayout(5000, '{broken'),
    rankedMaxPayout(5000, []),
    rankedMaxPayout(5000, undefined),
  ]).toEqual([10_000, 5000, 10_000, undefined, undefined, undefined])
})

test('times without a zone are UTC, and unknown states are over', () => {
  const read = (row: Record<string, unknown>) => readCompetition({ id: 7, ...row })
  const midnight = Date.parse('2024-05-01T00:00:00Z')
  // The first three name the same instant, as text without a zone, as milliseconds and with an
  // offset of two hours. The last three can't be read and must give 0.
  const times = ['2024-05-01 00:00:00', midnight, '2024-05-01T02:00:00+02:00', ' ', 'soon', null]
  expect(times.map((startTime) => read({ startTime }).startMs)).toEqual([...Array(3).fill(midnight), 0, 0, 0])
  expect(read({ publicId: 'a' }).id).toBe('a')
  const states = ['active', 'upcoming', 'completed', 'cancelled', undefined].map((status) => read({ status }))
  expect(states.map(({ status }) => status)).toEqual(['live', 'upcoming', 'completed', 'ended', 'ended'])
  expect(states.map(canJoin)).toEqual([true, true, false, false, false])
})

test("a leaderboard comes as a bare list or with the user's rank, and can be sorted", () => {
  expect(readLeaderboard([{ rank: '1.9' }])).toMatchObject({
    entries: [{ rank: 1, displayName: 'anon' }],
    myRank: undefined,
  })
  // Entries 'a' and 'b' tie on volume to show that ties keep their order, and 'c' has no profit to
  // show that a missing one counts as 0.
  const board = readLeaderboard({
    entries: [
      { displayName: 'a', tradingVolume: 5, pnl: -1 },
      { displayName: 'b', tradingVolume: 5, pnl: 3 },
      { displayName: 'c', tradingVolume: 9, isMe: 1 },
    ],
    myRank: 0,
  })
  expect(hasRank(board)).toBe(false)
  const names = (...by: ['rank' | 'volume' | 'pnl', 'all' | 'mine']) =>
    sortEntries(board.entries, ...by).map(({ displayName }) => displayName)
  // By profit, 'c' with 0 lands between 'b' with 3 and 'a' with -1.
  expect([names('rank', 'all'), names('volume', 'all'), names('pnl', 'all'), names('pnl', 'mine')]).toEqual([
    ['a', 'b', 'c'],
    ['c', 'a', 'b'],
    ['b', 'c', 'a'],
    ['c'],
  ])
})
