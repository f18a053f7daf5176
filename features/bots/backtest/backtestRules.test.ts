/*
 * Pins down the pure rules behind the backtest form and its result by comparing exact outputs,
 * without a screen or a request.
 */
import {
  amountText,
  buildBacktestParams,
  checkBacktest,
  countText,
  initialFields,
  readCurve,
  sampleSeries,
  seriesText,
  signedPercent,
  winRateText,
} from './backtestRules'

test('a typed price series is sent unchecked, a sample while none is typed', () => {
  expect(sampleSeries('sideways').slice(0, 3)).toEqual([100, 100.83, 101.64])
  expect(sampleSeries('trend').slice(0, 3)).toEqual([100, 101.1, 102.18])
  // Place 0 jumps down: 100 + 0 - 9 is 91. Place 7 jumps up: 100 + 12 * sin(7/6) + 9 is 120.03.
  // Place 1 has no jump.
  const volatile = sampleSeries('volatile')
  expect([volatile[0], volatile[1], volatile[7], volatile.length]).toEqual([91, 101.99, 120.03, 100])
  expect(seriesText(' [1, 2 ', 'trend')).toBe('[1, 2')
  expect(seriesText('  ', 'sideways')).toMatch(/^\[100,100.83,/)
})

test('parameters are texts, in the order of their type', () => {
  // Spaces and the comma are gone, an empty field is still sent, and the fields of other types are
  // left out.
  expect(buildBacktestParams('SPOT_GRID', { ...initialFields, upperPrice: ' 1,100 ' })).toBe(
    '{"lowerPrice":"","upperPrice":"1100","gridCount":"10","perGridQuote":"25"}',
  )
})

/**
 * Passes as it stands: the price band is empty, but only SPOT_GRID needs one. Each case below
 * replaces just the parts it names.
 */
const form = {
  type: 'DCA' as const,
  symbol: 'BTC',
  startingQuote: '1,000',
  feeRate: '',
  fields: initialFields,
}
test.each([
  [undefined, {}],
  ['bots.errors.symbolRequired', { symbol: ' ' }],
  ['bots.backtest.startingQuoteRequired', { startingQuote: '-5' }],
  ['bots.errors.bandRequired', { type: 'SPOT_GRID' as const }],
])('the problem %s in a form with %j', (problem, parts) => {
  expect(checkBacktest({ ...form, ...parts })).toBe(problem)
})

test('a figure that a result lacks reads "--", and a curve keeps what can be drawn', () => {
  expect(['0.0523', -0.1, 0, '', null].map(signedPercent)).toEqual([
    '+5.23%',
    '-10.00%',
    '+0.00%',
    '--',
    '--',
  ])
  expect([winRateText(0.625), winRateText(undefined)]).toEqual(['62.5%', '--'])
  expect([amountText('1234.5'), amountText(0.0012), amountText(''), countText(35), countText('')]).toEqual([
    '1,234.5',
    '0.0012',
    '--',
    '35',
    '--',
  ])
  // null counts as 0, while 'x' becomes NaN and drops out.
  expect(readCurve([1, null, '2', 'x'])).toEqual([1, 0, 2])
  expect(readCurve('much')).toEqual([])
})
