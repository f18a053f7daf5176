/*
 * Pins how normalizeSymbol turns an address parameter into a pair, including input that falls back
 * to BTC/USDT.
 */
import { normalizeSymbol } from './detailRules'

test.each([
  ['btcusdt', 'BTC/USDT'],
  ['ETHBTC', 'ETH/BTC'],
  ['btc/usdt', 'btc/usdt'],
  ['doge', 'DOGE'],
  ['usdt', 'USDT'],
  ['', 'BTC/USDT'],
  ['Account frozen', 'BTC/USDT'],
  ['$雨伞1/USDT', '$雨伞1/USDT'],
  [['a', 'b'], 'BTC/USDT'],
])('the address %j shows %s', (parameter, symbol) => expect(normalizeSymbol(parameter)).toBe(symbol))
