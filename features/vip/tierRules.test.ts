/*
 * Checks how tier records are read and how the rules turn them into places, goals, short texts and
 * bar widths. Most tests share one list of three tiers, itself read by readTiers, so a changed fee
 * or requirement there shifts expected numbers further down.
 */
import { mapTier, readProjection, readTierChange, readTiers, readWithdrawFees } from './tierRecords'
import { discountBars, discountOf, fmtFeePct, fmtTierThreshold, goalsOf, placeOf } from './tierRules'

/**
 * Given out of order and with gaps between the levels, to exercise the sorting and the search for
 * the next tier.
 */
const tiers = readTiers([
  { level: 4, spotFee: 0.0002 },
  { level: 0, spotFee: '0.001', futuresFee: 0 },
  { level: 2, spotFee: 0.0008, volumeReq: 50_000, balanceReq: 1000 },
])

test('tiers are read by whichever names they come with', () => {
  // The empty spotFee is present and so wins over spotFeeRate, giving 0. The level is cut, not
  // rounded, while the name keeps 3.7.
  expect(mapTier({ level: '3.7', spotFee: '', spotFeeRate: 0.001, volumeThreshold30d: '5' })).toMatchObject({
    level: 3,
    name: 'Tier 3.7',
    spotFee: 0,
    volumeReq: 5,
  })
  expect(tiers.map(({ level }) => level)).toEqual([0, 2, 4])
  // Only the exact "DOWN" means a fall, so lower case counts as up.
  expect(readTierChange({ direction: 'down', toTier: '1' })).toMatchObject({ isUp: true, toTier: 1 })
  expect(readWithdrawFees([{ coinName: 'usdt', withdrawFee: 1e-7 }, {}])).toEqual([
    { coin: 'USDT', withdrawFee: '0.0000001', minWithdraw: '0' },
  ])
})

test('requirements and fees are short, with decimals where they count', () => {
  // 999,999 has to round to $1M, not $1000K, and amounts below zero are written as $0.
  const written = [0, -5, 250, 999.5, 50_000, 1500, 999_999, 1_500_000, 2_000_000].map(fmtTierThreshold)
  expect(written).toEqual(['$0', '$0', '$250', '$999.5', '$50K', '$1.5K', '$1M', '$1.5M', '$2M'])
  expect([0.001, 0.00075, 0.0006].map(fmtFeePct)).toEqual(['0.1%', '0.075%', '0.06%'])
})

test('the next tier is the lowest above the own one', () => {
  const levels = (level?: number) => {
    const { own, next } = placeOf(tiers, level)
    return [own?.level, next?.level]
  }
  expect([levels(2), levels(4), levels(7), levels()]).toEqual([
    [2, 4],
    [4, undefined],
    [undefined, undefined],
    [undefined, undefined],
  ])
})

test('how far the next tier is, with and without a projection', () => {
  const [own, next] = [tiers[0]!, tiers[1]!]
  // An empty projection counts as none.
  for (const none of [undefined, readProjection({})])
    expect(goalsOf(own, next, none)).toMatchObject({
      isReal: false,
      volume: { current: 0, wanted: 50_000, percent: 0 },
    })
  // No balance threshold is given, so the tier's own 1,000 is used; 5,000 would be 500 percent and
  // is held at 100.
  const projection = readProjection({ volume30d: 25_000, nextVolumeThreshold: 50_000, currentBalance: 5000 })
  expect(goalsOf(own, next, projection)).toEqual({
    isReal: true,
    volume: { current: 25_000, wanted: 50_000, percent: 50 },
    balance: { current: 5000, wanted: 1000, percent: 100 },
  })
  expect(readProjection({ estimatedDaysToNext: null }).daysToNext).toBe('')
})

test('the largest discount fills its bar, and each can be seen', () => {
  expect(discountOf(0.0002, 0.001)).toBeCloseTo(0.8)
  expect(discountOf(0.002, 0.001)).toBe(0)
  // The discounts are 0, 0.2 and 0.8. A quarter of the largest gives 25, and no discount still
  // gets 8.
  expect(discountBars(tiers, 'spotFee').map(Math.round)).toEqual([8, 25, 100])
  // Here the largest discount is 0, which must not end in a division by zero.
  expect(discountBars([tiers[0]!, tiers[0]!], 'spotFee')).toEqual([8, 8])
})
