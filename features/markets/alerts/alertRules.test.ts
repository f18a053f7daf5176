/*
 * Checks the pure alert rules with small tables of inputs and expected results, without a screen
 * or an exchange.
 */
import {
  alertFiredCount,
  alertPage,
  alertPercentInfo,
  alertState,
  alertTarget,
  buildAlertPairOptions,
  filterAlertPairOptions,
  isUsdQuoted,
  signedPercent,
} from './alertRules'

test('a percentage is checked in the direction it is meant', () => {
  const below = ['99', '99.5', '0', '', '-5', '5%', '.5'].map((text) => signedPercent('BELOW', text))
  // 99 is the largest fall allowed, so 99.5 is out of range. A typed minus sign is refused,
  // because the direction comes from the condition.
  expect(below).toEqual([-99, 'range', 'zero', 'nan', 'nan', -5, -0.5])
  const above = ['1000', '1,000', '1000.01', '1e2'].map((text) => signedPercent('ABOVE', text))
  expect(above).toEqual([1000, 1000, 'range', 'nan'])
})

// BUSD passes as B priced in USD, while USDT alone has nothing in front of its quote.
test('a percentage is for pairs with a price in dollars', () =>
  expect(['btc/usdt', 'ETHBTC', 'BUSD', 'USDT'].map(isUsdQuoted)).toEqual([true, false, true, false]))

test('armed alerts come first, triggered ones fill the page', () => {
  // Triggered alerts are put first in the input, so the order on the page can't come from the
  // input order.
  const alerts = (armed: number, triggered: number) => [
    ...Array.from({ length: triggered }, (_, id) => ({ id, is_triggered: '1' })),
    ...Array.from({ length: armed }, (_, id) => ({ id: `armed ${id}` })),
  ]
  const shape = (armed: number, triggered: number, limit: number) => {
    const page = alertPage(alerts(armed, triggered), limit)
    return [page.armed.length, page.triggered.length, page.hasMore]
  }
  expect(shape(12, 5, 10)).toEqual([10, 0, true])
  expect(shape(12, 5, 20)).toEqual([12, 5, false])
  expect(shape(3, 20, 10)).toEqual([3, 7, true])
  // All ten armed alerts fit, yet the page is full and hasMore still has to announce the one
  // triggered alert.
  expect(shape(10, 1, 10)).toEqual([10, 0, true])
})

test('what a row says about its alert', () => {
  const repeating = { recurring: 1, status: 'triggered', triggerCount: '2' }
  expect([{}, repeating, { triggered: true }].map(alertState)).toEqual(['armed', 'rearming', 'triggered'])
  expect([repeating, { triggerCount: 2 }].map(alertFiredCount)).toEqual([2, undefined])
  // 0.1 + 0.2 is 0.30000000000000004 in binary floating point, and the base must come out as 0.3.
  expect(alertPercentInfo({ percentMove: '-5', basePrice: 0.1 + 0.2 })).toEqual({ pct: '-5%', base: '0.3' })
  expect(alertPercentInfo({ percentMove: 5, basePrice: 2.114e-7 })).toEqual({
    pct: '+5%',
    base: '0.0000002114',
  })
  expect(alertPercentInfo({ percentMove: 5, basePrice: null })).toBeUndefined()
  const targets = [2.2197e-7, '2.2197e-7', '64,000.50', undefined]
  expect(targets.map((targetPrice) => alertTarget({ targetPrice }))).toEqual([
    '0.00000022197',
    '0.00000022197',
    '64,000.50',
    '',
  ])
})

test('a pair is found however it is written, and one that is not listed can be used all the same', () => {
  const options = buildAlertPairOptions(['BTC/USDT', 'btc_usdt', 'ETH/USDT'])
  const found = (search: string) =>
    filterAlertPairOptions(options, search).map(({ displayLabel }) => displayLabel)
  // BTC/USDT and btc_usdt share the key BTCUSDT, and the first spelling is the one shown.
  expect(found(' btc-usdt ')).toEqual(['BTC/USDT'])
  expect(found('btc')).toEqual(['BTC/USDT', 'BTC'])
  expect(found('')).toEqual(['BTC/USDT', 'ETH/USDT'])
})
