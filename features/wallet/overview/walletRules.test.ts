/*
 * Runs raw records with differing field names through mapping, total and filter, using one shared
 * set of rows.
 */
import { mapWalletRow, visibleRows, walletTotal } from './walletRules'

test('wallet rows of every shape, their total and their order', () => {
  // USDT's own `usdValue` of 1 must lose to its total of 10 + 5, and ETH's `lockedMargin` must win
  // over `frozenBalance`.
  const rows = [
    { coinName: 'USDT', balance: '10', frozenBalance: 5, usdValue: 1 },
    { coin: 'BTC', coinBalance: 0.5, coinFrozenBalance: '0' },
    { symbol: 'ETH', usdtBalance: '1', lockedMargin: '2.5', frozenBalance: 9, usdBalance: '7000' },
    { coin_name: 'ADA', balance: 0 },
    { coin: 'usdt', balance: 3, usdValue: 3 },
  ].map(mapWalletRow)
  expect(rows.map(({ coin, total, usdValue, usdKnown }) => [coin, total, usdValue, usdKnown])).toEqual([
    ['USDT', 15, 15, true],
    ['BTC', 0.5, 0, false],
    ['ETH', 3.5, 7000, true],
    ['ADA', 0, 0, true],
    ['usdt', 3, 3, true],
  ])
  // 15 + 7000 + 3; unpriced BTC adds nothing but makes the sum approximate.
  expect(walletTotal(rows)).toEqual({ usd: 7018, approximate: true })
  const shown = (search: string, hideZero = true) =>
    visibleRows(rows, { hideZero, search }).map(({ coin }) => coin)
  expect(shown('')).toEqual(['ETH', 'USDT', 'usdt', 'BTC'])
  // ADA and BTC tie at 0, so their names decide.
  expect(shown('', false)).toEqual(['ETH', 'USDT', 'usdt', 'ADA', 'BTC'])
  expect(shown('\u200F usd ')).toEqual(['USDT', 'usdt'])
})
