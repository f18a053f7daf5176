/*
 * Checks the order of each category, the choice of pairs for the overview and the return of a
 * trader, all on plain data without a screen.
 */
import { mapHomeTrader } from '#/features/markets/home/homeQueries'
import type { SpotPair } from '#/market-data/spotPrices'
import { arrangeMarkets, overviewPairs } from './marketLists'

const pair = (symbol: string, chg: number, turnover = 0, volume = 0): SpotPair => ({
  symbol,
  chg,
  turnover,
  volume,
  close: 1,
  high: 1,
  low: 1,
})
/**
 * NRV has no turnover, only a volume of 6, which places it between ETH with 7 and SOL with 5 under
 * "hot".
 */
const market = [
  pair('SOL/USDT', 0.08, 5),
  pair('ETH/USDT', 0.02, 7),
  pair('NRV/USDT', -0.09, 0, 6),
  pair('BTC/USDT', 0, 9),
]
const symbols = (pairs: SpotPair[]) => pairs.map(({ symbol }) => symbol.split('/')[0]).join(' ')

// GONE/USDT is a favourite the market does not list, so it drops out.
test.each([
  ['hot', 'BTC ETH NRV SOL'],
  ['gainers', 'SOL ETH BTC NRV'],
  ['losers', 'NRV BTC ETH SOL'],
  ['favorites', 'SOL BTC'],
] as const)('%s: %s', (category, order) =>
  expect(symbols(arrangeMarkets(market, category, ['BTC/USDT', 'SOL/USDT', 'GONE/USDT']))).toBe(order),
)

// NRV wins the third place because its fall of 0.09 outweighs SOL's rise of 0.08.
test('the overview shows the two leaders and whatever moved most, also downwards', () => {
  expect(symbols(overviewPairs(market))).toBe('BTC ETH NRV')
  expect(symbols(overviewPairs(market.slice(0, 2)))).toBe('ETH SOL')
  expect(overviewPairs([])).toEqual([])
})

test.each([
  [{ windowed_pnl: 250, aum: '1000', lifetime_30d_return: 40 }, 25],
  [{ windowed_pnl: 0, windowed_trades: 0, aum: 1000, lifetime_30d_return: '40' }, 40],
  [{ windowed_pnl: 0, windowed_trades: 3, aum: 1000, lifetime_30d_return: 40 }, 0],
  [{ windowed_trades: 3, aum: 0, lifetime_30d_return: 40 }, 40],
])("a trader's return from %j is %d %%", (row, percent) =>
  expect(mapHomeTrader(row).thirtyDayReturn).toBe(percent),
)
