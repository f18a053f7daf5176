/*
 * Checks the plain rules behind the leverage slider and the pair list, without rendering anything.
 * The slider's marks are worked out first, because both placing a value and reading a touch count
 * in steps between them.
 */
import { mapContractSpec } from '#/features/futures/rules/contracts'
import { DEFAULT_LEVERAGE_LIST } from '#/features/futures/rules/leverage'
import type { SpotPair } from '#/market-data/spotPrices'
import { arrangePairs } from './pairList'
import { leverageAt, leverageMarks, shareOf } from './sliderRules'

test('the slider has marks at equal distances, and gives only what the contract has', () => {
  const marks = leverageMarks(DEFAULT_LEVERAGE_LIST, 125)
  expect(marks).toEqual([1, 3, 10, 20, 75, 125])
  expect(leverageMarks([2, 5, 10, 20, 50, 75, 100], 100)).toEqual([1, 2, 5, 10, 50, 75, 100])
  expect([1, 10, 15, 125, 500].map((value) => shareOf(value, marks))).toEqual([0, 0.4, 0.5, 1, 1])
  const at = (x: number) => leverageAt(x, 118, marks, DEFAULT_LEVERAGE_LIST)
  // 118 units less 9 at either end leave 100. A touch at 79 is 0.7 of 5 steps, so 3.5: halfway
  // from 20 to 75, rounded to 48 and snapped to 50. At 59 it is 2.5 steps, so 15, which snaps to
  // 10.
  expect([-50, 9, 49, 59, 69, 79, 118].map(at)).toEqual([1, 1, 10, 10, 20, 50, 125])
})

test('each tab lists its own contracts, in the order asked for', () => {
  const pair = (symbol: string, chg: number, turnover: number) =>
    ({ symbol, chg, turnover, close: 1, high: 1, low: 1, volume: 1 }) as SpotPair
  const pairs = [pair('ETH/USDT', 0.1, 5), pair('BTC/USDT', -0.2, 9), pair('NEW/USDT', 3, 7)]
  const contracts = {
    'BTC/USDT': mapContractSpec({ id: 1 }),
    'ETH/USDT': mapContractSpec({ id: 2 }),
    XRPUSD: mapContractSpec({ id: 3, type: 1, coinSymbol: 'XRP' }),
    BTCUSD: mapContractSpec({ id: 4, type: 1, coinSymbol: 'BTC' }),
  }
  const list = (choice: Partial<Parameters<typeof arrangePairs>[2]>, known = contracts) =>
    arrangePairs(pairs, known, { coinM: false, search: '', order: 'all', ...choice })
  const names = (...given: Parameters<typeof list>) => list(...given).map(({ symbol }) => symbol)
  expect(names({})).toEqual(['BTC/USDT', 'ETH/USDT'])
  expect(names({ order: 'gainers', search: ' usdt' })).toEqual(['ETH/USDT', 'BTC/USDT'])
  expect(names({}, {} as never)).toEqual(['BTC/USDT', 'NEW/USDT', 'ETH/USDT'])
  // `list` reads this same array, so the pair shows up in the next call. Its change is NaN, which
  // has to rank between gains and losses instead of upsetting the sort.
  pairs.push(pair('OLD/USDT', NaN, 8))
  expect(names({ order: 'gainers' }, {} as never)).toEqual(['NEW/USDT', 'ETH/USDT', 'OLD/USDT', 'BTC/USDT'])
  expect(list({ coinM: true })).toMatchObject([
    { symbol: 'BTCUSD', chg: -0.2 },
    { symbol: 'XRPUSD', chg: 0, close: 0 },
  ])
})
