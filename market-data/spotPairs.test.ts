import { mergeSpotPairUpdate, normalize, resolveSpotPricePairKey } from './spotPairs'

const listed = {
  id: 1,
  symbol: 'BTC/USDT',
  close: 100,
  chg: 0.02,
  high: 110,
  low: 90,
  volume: 5,
  turnover: 500,
  trend: [1, 2],
  logo: 'btc.png',
}

test.each([
  ['figures as text', { pair: 'BTC/USDT', close: '100.5', rose: '-1.2' }, { close: 100.5, chg: -0.012 }],
  ['other names', { name: 'BTC/USDT', usdRate: 7, change: 2.5 }, { close: 7, chg: 0.025 }],
  ['no figures', { pair: 'BTC/USDT' }, { close: 0, chg: 0, high: 0, turnover: 0, trend: undefined }],
  [
    'nonsense',
    { pair: 'BTC/USDT', close: 'x', chg: 'x', turnover: 'x' },
    { close: NaN, chg: 0, turnover: 0 },
  ],
  ['a price without end', { pair: 'BTC/USDT', close: '1e999' }, { close: NaN }],
  ['a pair in one word', { symbol: 'BTCUSDT' }, { symbol: 'BTC/USDT' }],
  ['one coin alone', { name: 'text' }, { symbol: 'TEXT/USDT' }],
  ['a trend as text', { pair: 'BTC/USDT', trend: '[1,"2",3]' }, { trend: [1, 2, 3] }],
  ['a trend by its other name', { pair: 'BTC/USDT', kline: [1, 'x', 3] }, { trend: [1, 3] }],
  ['a trend of one point', { pair: 'BTC/USDT', trend: [1] }, { trend: undefined }],
  ['a broken trend', { pair: 'BTC/USDT', trend: '[1,' }, { trend: undefined }],
])('reads a row with %s', (_what, row, pair) => expect(normalize(row)).toMatchObject(pair))
test('a row whose pair is empty is left out', () =>
  expect(normalize({ pair: '', symbol: 'BTC/USDT' })).toBeUndefined())

test.each([
  [{ pair: ' btc/usdt ' }, 'BTC/USDT'],
  [{ symbol: 'eth' }, 'ETH/USDT'],
  [{ pair: 'BTCUSDT', symbol: 'BTCUSDT' }, 'BTCUSDT/USDT'],
  [{ pair: 'BTCUSDT', name: 'btc/usdc' }, 'BTC/USDC'],
  [{ symbol: ' ' }, undefined],
  [{}, undefined],
])('a live row %j is about %s', (row, key) => expect(resolveSpotPricePairKey(row)).toBe(key))

test('a live row changes only what it says, and the day range takes in its price', () => {
  const live = (row: object) => normalize({ ...row }, 'BTC/USDT')!
  expect(mergeSpotPairUpdate(listed, live({ close: 101 }))).toEqual({ ...listed, close: 101 })
  expect(mergeSpotPairUpdate(listed, live({ close: 101, chg: -1, high: 120, volume: 6 }))).toEqual({
    ...listed,
    close: 101,
    chg: -0.01,
    high: 120,
    volume: 6,
  })
  expect(mergeSpotPairUpdate(listed, live({ close: 'x', high: 120 }))).toBe(listed)
  expect(mergeSpotPairUpdate(listed, live({ close: 115 }))).toMatchObject({ high: 115, low: 90 })
  expect(mergeSpotPairUpdate(listed, live({ close: 85 }))).toMatchObject({ high: 110, low: 85 })
})
