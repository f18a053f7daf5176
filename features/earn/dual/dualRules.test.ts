/*
 * Checks the rules for products together with the reading of server rows: the products are built
 * by `readDualProducts` from raw rows, so a change in either can fail here. The rules get the time
 * as an argument, which lets one fixed instant serve all cases.
 */
import i18n from '#/core/texts/i18n'
import { latestPrice, readDualPrices, readDualProducts } from './dualRecords'
import {
  checkDualAmount,
  countdownText,
  distance,
  estimatedYield,
  filterProducts,
  groupProducts,
  isSubscribable,
  noDualFilters,
  settledNow,
  shownProducts,
  stateOf,
  strikeUnit,
} from './dualRules'

const now = Date.parse('2026-03-01T12:00:00Z')
const MINUTE = 60_000
/**
 * Open by default, without times or caps. Overrides use the server's field names, such as
 * `subscribeStart`, and numbers left out are read as 0.
 */
const product = (row: object = {}) =>
  readDualProducts([
    { id: 1, investCoin: 'BTC', altCoin: 'USDT', direction: 'SELL_HIGH', status: 'ACTIVE', ...row },
  ])[0]!
const buysLow = { investCoin: 'USDT', altCoin: 'BTC', direction: 'buy_low' }

// The start counts as open and the end as ended, to the millisecond. Sold out wins over ended, and
// a cap of 0 is no cap.
test.each([
  ['open', {}],
  ['open', { subscribeStart: '2026-03-01 12:00:00', subscribeEnd: now + 1 }],
  ['notOpenYet', { subscribeStart: now + MINUTE }],
  ['notOpenYet', { status: 'subscribing' }],
  ['ended', { subscribeEnd: '2026-03-01 12:00:00' }],
  ['soldOut', { subscribeEnd: now - 1, soldCap: '5', soldCurrent: 6 }],
  ['open', { soldCap: 0, soldCurrent: 6 }],
])('a product is %s with %j', (state, row) => {
  expect(stateOf(product(row), now)).toBe(state)
  expect(isSubscribable(product(row), now)).toBe(state === 'open')
})

// 90,061 seconds are a day, an hour, a minute and a second; the seconds drop out once there are
// days. The extra 400 ms show that part of a second is rounded down, and 0 stays exactly 0.
test.each([
  [90_061, '1d 01h 01m'],
  [3661, '1h 01m 01s'],
  [61, '1m 01s'],
  [9, '0m 09s'],
  [0, ''],
])('%d seconds are %j', (seconds, text) =>
  expect(countdownText(now + seconds * 1000 + (seconds && 400), now, i18n.t)).toBe(text),
)

test('a price that is 0 or cannot be read counts as none', () => {
  expect(['0', '', 'soon', null, '3'].map((currentPrice) => product({ currentPrice }).currentPrice)).toEqual([
    undefined,
    undefined,
    undefined,
    undefined,
    3,
  ])
  const prices = readDualPrices([
    { id: '1', currentPrice: '5' },
    { id: 2, currentPrice: 0 },
    { currentPrice: 9 },
  ])
  // Product 2 has lost its price and must not fall back to its own 4; product 3 was not in the
  // answer, so it does.
  const latest = [1, 2, 3].map((id) => latestPrice(prices, product({ id, currentPrice: 4 })))
  expect(latest).toEqual([5, undefined, 4])
})

test('how far the market is from the target, and what would come back now', () => {
  expect(distance(product({ strike: 100 }), 95)).toEqual({ isAbove: false, amount: '-5', percent: '-5.00%' })
  expect(distance(product({ strike: 100 }), 100)).toMatchObject({ isAbove: true, amount: '+0' })
  // Without a strike there is nothing to divide by.
  expect([distance(product(), 95), distance(product({ strike: 1 }), undefined)]).toEqual([
    undefined,
    undefined,
  ])

  const high = product({ strike: 2 })
  const low = product({ ...buysLow, strike: 4 })
  expect([settledNow(high, 10, 3), settledNow(high, 10, 1)]).toEqual([
    { coin: 'USDT', amount: 20 },
    { coin: 'BTC', amount: 10 },
  ])
  // Buying low converts at or below the target: 10 / 4 = 2.5.
  expect([settledNow(low, 10, 3), settledNow(low, 10, 5)]).toEqual([
    { coin: 'BTC', amount: 2.5 },
    { coin: 'USDT', amount: 10 },
  ])
  expect([strikeUnit(high), strikeUnit(low)]).toEqual(['USDT', 'USDT'])
  // 100 × 0.365 × 10 / 365 = 1, give or take floating point.
  expect(estimatedYield(product({ apy: '0.365', tenorDays: 10 }), 100)).toBeCloseTo(1)
})

test('filters, sorts and groups by the coin whose price decides', () => {
  // Product 4 falls out by its status and 5 for want of coins.
  const products = shownProducts(
    readDualProducts([
      { id: 1, ...buysLow, status: 'active', apy: 0.25, tenorDays: 7 },
      {
        id: 2,
        ...buysLow,
        altCoin: 'ada',
        status: 'PENDING',
        apy: 0.2499,
        settleTime: '2026-03-05 00:00:00',
      },
      {
        id: 3,
        investCoin: 'BTC',
        altCoin: 'USDT',
        direction: 'sell_high',
        status: 'ACTIVE',
        apy: 1,
        settleTime: now,
      },
      { id: 4, ...buysLow, status: 'SETTLED' },
      { id: 5, status: 'ACTIVE' },
    ]),
  )
  const ids = (filters: object) =>
    filterProducts(products, { ...noDualFilters, ...filters }).map(({ id }) => id)
  expect(ids({})).toEqual([1, 2, 3])
  // The minimum is included: 0.25 passes 25 %, 0.2499 doesn't.
  expect(ids({ minApy: 25, sort: 'apy' })).toEqual([3, 1])
  // Product 1 has no settlement time and so comes last.
  expect(ids({ sort: 'settle' })).toEqual([3, 2, 1])
  expect([ids({ coin: 'BTC', direction: 'BUY_LOW' }), ids({ tenor: 7 })]).toEqual([[1], [1]])
  const groups = (list: typeof products) =>
    groupProducts(list).map(({ product: { id }, groupOf }) => [id, groupOf])
  // Groups go by the alphabet, ADA before BTC, and keep the given order inside.
  expect(groups(products)).toEqual([
    [2, 1],
    [1, 2],
    [3, undefined],
  ])
  expect(groups(products.slice(0, 1))).toEqual([[1, undefined]])
})

test('takes an amount from the minimum on', () => {
  const check = (typed: string) => checkDualAmount(product({ minAmount: '0.1' }), typed)?.toFixed()
  // The minimum itself passes; there is no upper limit in this check.
  expect(['.1', '500', '0.09', '1.2.3', '0'].map(check)).toEqual([
    '0.1',
    '500',
    undefined,
    undefined,
    undefined,
  ])
})
