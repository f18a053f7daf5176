/*
 * Pins down the rules behind the monitor page: running time, returns, grid parsing, and how
 * profits, orders and bands are written. The cases sit mostly at the edges, where a value is
 * missing, unreadable or just short of a limit.
 */
import {
  bandPercent,
  elapsedOf,
  hasBand,
  orderFigure,
  parseGridConfig,
  percentText,
  pnlText,
  returnsOf,
  runtimeText,
} from './monitorRules'

const HOUR = 3_600_000
/**
 * Moments are whole hours counted from zero, so an expected runtime is a plain subtraction: from
 * 76 until now is 24.
 */
const now = 100 * HOUR

// The second row has no start and counts from its creation at hour 10, which gives 90. An empty
// stop, or one at hour 10 before the start at hour 20, is ignored and the run counts until now. A
// paused bot isn't finished, so its stop time is ignored too.
test.each([
  ['RUNNING', 76 * HOUR, null, 24],
  ['RUNNING', null, null, 90],
  // The run is over: the time since then doesn't count.
  ['STOPPED', 20 * HOUR, 50 * HOUR, 30],
  ['STOPPED', 20 * HOUR, '', 80],
  ['STOPPED', 20 * HOUR, 10 * HOUR, 80],
  ['PAUSED', 20 * HOUR, 50 * HOUR, 80],
])('%s since %j until %j has run %d hours', (state, startedAt, stoppedAt, hours) => {
  expect(elapsedOf({ state, createdAt: 10 * HOUR, startedAt, stoppedAt }, now)).toBe(hours * HOUR)
})
// An unreadable start is not replaced by the creation time, since only null and undefined fall
// back to it. The second case does fall back, but finds an empty text there.
test('without a readable start nobody knows', () => {
  const instance = { state: 'RUNNING', createdAt: '', startedAt: 'soon', stoppedAt: null }
  expect(elapsedOf(instance, now)).toBeUndefined()
  expect(elapsedOf({ ...instance, startedAt: undefined }, now)).toBeUndefined()
})

test('a runtime in its two largest units', () => {
  // The 1747 minutes are one day, 5 hours and 7 minutes, and the minutes are dropped once there
  // are days. 59 seconds round down to 0m, while a runtime of 0 gives a dash.
  const minutes = [undefined, 0, 59 / 60, 45, 61, 1747].map((time) => time && time * 60_000)
  expect(minutes.map(runtimeText)).toEqual(['—', '—', '0m', '45m', '1h 1m', '1d 5h'])
})

test('a yearly return only from a whole day on, and no return without money at work', () => {
  expect(returnsOf(5, 100, 23 * HOUR)).toEqual({ gain: 5, apr: undefined })
  expect(returnsOf(5, 100, 24 * HOUR)).toEqual({ gain: 5, apr: 5 * 365.25 })
  // Ten days fit 36.525 times into a year of 365.25 days, hence the factor.
  expect(returnsOf(5, 100, 240 * HOUR).apr).toBe(5 * 36.525)
  expect(returnsOf(5, 0, 24 * HOUR)).toEqual({ gain: undefined, apr: undefined })
  expect([undefined, 0, 1.234, -1].map(percentText)).toEqual(['—', '0.00%', '+1.23%', '-1.00%'])
})

/**
 * Numbers come as texts and the mode in small letters, so the cases also cover the conversion of
 * both. A grid count of 1 is below the minimum of 2, and the broken JSON yields no grid instead of
 * an error.
 */
const params = { lowerPrice: '100', upperPrice: '200', gridCount: '5', gridSpacingMode: 'geometric' }
test.each([
  ['SPOT_GRID', JSON.stringify(params), 'GEOMETRIC'],
  ['FUTURES_GRID', JSON.stringify(params), 'ARITHMETIC'],
  ['DCA', JSON.stringify(params), undefined],
  ['SPOT_GRID', JSON.stringify({ ...params, gridCount: 1 }), undefined],
  ['SPOT_GRID', '[', undefined],
])('%s with %s is drawn %s', (type, text, spacing) => {
  const strategy = { id: '1', symbol: '', quoteCoin: '', type, params: text }
  expect(parseGridConfig(strategy)?.spacingMode).toBe(spacing)
})

test('a profit has two decimals in dollars, and eight in coins', () => {
  // In dollars 0.001 rounds to 0 and then carries no plus sign; in coins the same profit is still
  // visible.
  const profits = [null, 0, 0.001, 12.345678, -0.012345678]
  const inDollars = ['— · —', '0', '0', '+12.35', '-0.01']
  expect(profits.map((value) => pnlText(value, 'BTC/USDT'))).toEqual(inDollars)
  const inCoins = ['— · —', '0', '+0.001', '+12.345678', '-0.01234568']
  expect(profits.map((value) => pnlText(value, 'ETH/BTC'))).toEqual(inCoins)
})

test('small things', () => {
  expect([null, '', 'market', '0.50000', 1234.5].map(orderFigure)).toEqual([
    '--',
    '--',
    'market',
    '0.5',
    '1,234.5',
  ])
  expect([0.05, 0.0125, undefined].map(bandPercent)).toEqual(['5%', '1.25%', '—'])
  expect(
    ['DRAFT', 'STOPPED', 'ARCHIVED', 'VALIDATING', undefined].map((state) => hasBand('SPOT_GRID', state)),
  ).toEqual([true, true, false, false, false])
})
