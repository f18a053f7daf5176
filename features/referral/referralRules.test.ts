/*
 * Pins down how referral answers become records, and how those records are then summed, filtered,
 * named and shared. The reader tests come first and feed raw answers in. The tests of the rules
 * build their rows with `payout`, which starts from a real `readCommission` result, so the
 * reader's defaults are part of what they check. Dates and the current time are written out, so
 * the results don't depend on the day of the run.
 */
import {
  readAffiliateTiers,
  readCommission,
  readLeaderboard,
  readNetwork,
  readRates,
  usualRates,
  type ReferralCommission,
} from './referralRecords'
import {
  commissionAnalytics,
  commissionKind,
  estimateMonthlyEarnings,
  filterCommissions,
  noFilters,
  payoutsOf,
  shareAddresses,
  usdtInMonth,
} from './referralRules'

/**
 * A spot trade payout of 1, unless `row` says otherwise. No coin is given, and tests below rely on
 * the reader filling in USDT. The overrides are laid on after the reading, so they aren't tidied:
 * a `sourceType` of 'trade' stays in small letters.
 */
const payout = (row: Partial<ReferralCommission>): ReferralCommission => ({
  ...readCommission({ source_type: 'TRADE', event_source: 'SPOT', reward_amount: 1 }),
  ...row,
})

test('answers are read leniently, and an empty text counts as a value', () => {
  // The empty `reward_amount` is taken before the filled `rewardAmount`, and so gives 0 and not 5.
  // Level 2.6 is rounded to 3.
  expect(
    readCommission({ reward_amount: '', rewardAmount: 5, coin: 'usdt', level: 2.6, deposit_username: ' a ' }),
  ).toMatchObject({ rewardAmount: 0, coin: 'USDT', level: 3, fromUser: 'a' })
  // A level below 1, or none, counts as the first level.
  expect([0, -2, undefined].map((level) => readCommission({ level }).level)).toEqual([1, 1, 1])
  expect(readLeaderboard({ myRank: '12' })).toEqual({ entries: [], myRank: 12 })
  // A tier without a rate is left out instead of being listed with 0.
  expect(readAffiliateTiers([{ tierName: 'Gold', commissionRate: '0.5' }, { tierName: 'None' }])).toEqual([
    { tierName: 'Gold', rate: 0.5 },
  ])
})

test('rates that the exchange does not tell are the usual ones', () => {
  expect(readRates(null)).toEqual(usualRates)
  // Tier level 0 counts as tier 1, and the tiers come out in order though tier 2 is given first.
  // The switched-off tier 3 and the futures row are dropped, so `l1Share` is the 0.3 of the first
  // spot tier. A bonus of 0 is a real amount and stays, while 'much' can't be read and gives the
  // usual 10.
  const rates = readRates({
    rates: [
      { event_source: 'spot', tier_level: 2, share_rate: 0.1, enabled: '1' },
      { event_source: 'SPOT', tier_level: 0, share_rate: '0.3' },
      { event_source: 'SPOT', tier_level: 3, share_rate: 0.9, enabled: 0 },
      { event_source: 'FUTURES', tier_level: 1, share_rate: 0.9 },
    ],
    signupBonusAmount: 0,
    kycBonusAmount: 'much',
    kycBonusEnabled: 0,
  })
  expect(rates).toEqual({
    spotTiers: [
      { tier: 1, rate: 0.3 },
      { tier: 2, rate: 0.1 },
    ],
    l1Share: 0.3,
    signupBonus: 0,
    kycBonus: 10,
    signupEnabled: true,
    kycEnabled: false,
  })
})

test('the network has a row for each depth', () => {
  // Depth 5 lies beyond the three rows and is ignored. The two entries for level 2 are added up: 1
  // + 2 events and 1.5 + 2 earned.
  const network = readNetwork({
    tiers: [
      { depth: 1, member_count: 3 },
      { depth: 5, member_count: 9 },
    ],
    earningsByTier: [
      { level: 2, event_count: 1, total_earned: '1.5' },
      { level: 2, event_count: 2, total_earned: 2 },
    ],
  })
  expect(
    network.map(({ memberCount, eventCount, totalEarned }) => [memberCount, eventCount, totalEarned]),
  ).toEqual([
    [3, 0, 0],
    [0, 3, 3.5],
    [0, 0, 0],
  ])
  // An empty `maxTier` isn't the same as a missing one: it leaves one row, where the answer above
  // without it has three.
  expect(readNetwork({ maxTier: '' })).toHaveLength(1)
})

test('the summary adds up the coin with most payouts, and its latest six months', () => {
  // July comes first with 1, then January to June with 2 to 7, which is 28 together. The bonus of
  // 28 brings the total to 56.
  const months = ['07', '01', '02', '03', '04', '05', '06'].map((month, index) =>
    payout({ date: `2026-${month}-03 10:00:00`, rewardAmount: index + 1 }),
  )
  const rows = [payout({ coin: 'BTC' }), ...months, payout({ sourceType: 'KYC_BONUS', rewardAmount: 28 })]
  const summary = commissionAnalytics(rows)!
  expect(summary).toMatchObject({ primaryCoin: 'USDT', total: 56, otherCoinCount: 1, maxMonth: 7 })
  expect(summary.categories).toEqual([
    { key: 'spot', amount: 28, pct: 50 },
    { key: 'bonus', amount: 28, pct: 50 },
  ])
  // January drops out as the oldest of seven months, although July stands first in the input.
  const latest = summary.months.map(([month]) => month)
  expect(latest).toEqual(['2026-02', '2026-03', '2026-04', '2026-05', '2026-06', '2026-07'])
  // With one payout each, the coin that comes first wins.
  expect(commissionAnalytics([payout({ coin: 'BTC' }), payout({})])!.primaryCoin).toBe('BTC')
  expect(commissionAnalytics([])).toBeUndefined()
  expect(usdtInMonth(rows, '2026-07')).toBe(1)
})

test('commissions are filtered and put in order', () => {
  // Seven days before this is 3 July, which keeps the rows of 8 and 9 July and drops the one of 1
  // May.
  const now = Date.parse('2026-07-10T00:00:00Z')
  const rows = [
    payout({ fromUser: 'old', date: '2026-05-01', rewardAmount: 9 }),
    payout({ fromUser: 'odd', date: 'soon', rewardAmount: 2, level: 2 }),
    payout({ fromUser: 'new', date: '2026-07-09', rewardAmount: 1, eventSource: 'OPTIONS' }),
    payout({ fromUser: 'fee', date: '2026-07-08', rewardAmount: 3, sourceType: 'WITHDRAWAL_FEE' }),
  ]
  const find = (filters: Partial<typeof noFilters>) =>
    filterCommissions(rows, { ...noFilters, ...filters }, now).map(({ fromUser }) => fromUser)
  // 'odd' has a date that can't be read, so it goes last here, yet the '7d' range below still
  // keeps it.
  expect(find({})).toEqual(['new', 'fee', 'old', 'odd'])
  expect(find({ order: 'highest' })).toEqual(['old', 'fee', 'odd', 'new'])
  expect(find({ range: '7d' })).toEqual(['new', 'fee', 'odd'])
  // 'new' is an options trade and thus neither spot nor bonus.
  expect(find({ type: 'spot' })).toEqual(['old', 'odd'])
  expect(find({ type: 'bonus' })).toEqual(['fee'])
  expect(find({ tier: '2' })).toEqual(['odd'])
})

test('what each payout was for, and from whom', () => {
  const kinds = [
    payout({ sourceType: 'trade', eventSource: '' }),
    payout({ sourceType: '' }),
    payout({ sourceType: 'GIFT' }),
  ]
  expect(kinds.map(commissionKind)).toEqual(['tradeCommission', 'commission', undefined])
  // The addresses differ only in their capitals, so both rows are the invitee's, but the BTC one
  // isn't counted.
  const rows = [payout({ fromUser: 'Mira@A.test' }), payout({ fromUser: 'mira@a.test', coin: 'BTC' })]
  const invitee = { uid: '1', email: 'mira@a.test', joined: '', tradeCount: 0, kycVerified: true }
  expect(payoutsOf(rows, invitee)).toEqual({ count: 1, sum: 1 })
  expect(payoutsOf([payout({})], { ...invitee, email: '' }).count).toBe(0)
})

// The text '10,000.50' gives 10.0005, which is close enough to 10 at two decimals.
test.each([
  ['5', '10000', 10],
  ['5', '10,000.50', 10],
  ['5 friends', ' 10 000 ', 10],
  ['1,000', '$', 0],
  ['', '10000', 0],
  ['-5', '10000', 0],
])('an estimate for "%s" friends who trade "%s" each is %d', (friends, volume, monthly) => {
  expect(estimateMonthlyEarnings(friends, volume, 0.2)).toBeCloseTo(monthly, 2)
})

test('links are written so that other apps keep them whole', () => {
  const origins = { x: 'https://x.test', telegram: 'https://t.test', whatsapp: 'https://w.test' }
  // An unescaped `&` would end the text early, and the rest of it would be read as another
  // parameter.
  expect(shareAddresses(origins, 'Join & win', 'https://a.test/?ref=1')).toEqual({
    x: 'https://x.test/intent/tweet?text=Join%20%26%20win&url=https%3A%2F%2Fa.test%2F%3Fref%3D1',
    telegram: 'https://t.test/share/url?url=https%3A%2F%2Fa.test%2F%3Fref%3D1&text=Join%20%26%20win',
    whatsapp: 'https://w.test/?text=Join%20%26%20win%20https%3A%2F%2Fa.test%2F%3Fref%3D1',
  })
})
