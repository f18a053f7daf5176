/*
 * Checks that `isOfPair` matches labels by coin across their spellings, but keeps a different
 * quote coin apart.
 */
import { isOfPair } from './listRules'

test('contracts on one coin are one pair, other quote coins are not', () => {
  for (const pair of ['BTC/USDT', 'BTCUSD'])
    expect(
      ['BTC/USDT', 'BTCUSDT', 'BTCUSD', 'BTC', 'ETHUSDC'].filter((label) => isOfPair(label, pair)),
    ).toEqual(['BTC/USDT', 'BTCUSDT', 'BTCUSD', 'BTC'])
  expect(isOfPair('ETHUSDC', 'ETH/USDT')).toBe(false)
})
