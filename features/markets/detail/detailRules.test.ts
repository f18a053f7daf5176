import { levelToSend, normalizeSymbol } from './detailRules'

test.each([
  ['btcusdt', 'BTC/USDT'],
  ['ETHBTC', 'ETH/BTC'],
  ['btc/usdt', 'btc/usdt'],
  ['doge', 'DOGE'],
  ['usdt', 'USDT'],
  ['', 'BTC/USDT'],
  [['a', 'b'], 'BTC/USDT'],
])('the address %j shows %s', (parameter, symbol) => expect(normalizeSymbol(parameter)).toBe(symbol))

test('a level is sent as a plain number, an empty one clears', () =>
  expect(['1,250.5', ' ', '0', '-5', '12 USDT'].map(levelToSend)).toEqual([
    '1250.5',
    '0',
    undefined,
    undefined,
    undefined,
  ]))
