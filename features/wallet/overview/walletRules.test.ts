import { mapRecordRow } from '#/features/wallet/records/recordRules'
import { mapWalletRow, visibleRows, walletTotal } from './walletRules'

test('wallet rows of every shape, their total and their order', () => {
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
  expect(walletTotal(rows)).toEqual({ usd: 7018, approximate: true })
  const shown = (search: string, hideZero = true) =>
    visibleRows(rows, { hideZero, search }).map(({ coin }) => coin)
  expect(shown('')).toEqual(['ETH', 'USDT', 'usdt', 'BTC'])
  expect(shown('', false)).toEqual(['ETH', 'USDT', 'usdt', 'ADA', 'BTC'])
  expect(shown('\u200F usd ')).toEqual(['USDT', 'usdt'])
})

test('records say how far a deposit or a withdrawal has come', () => {
  const deposit = (record: object) => mapRecordRow({ ...record }, 0, 'deposit').status.text
  expect(deposit({ status: 'pending', confirmation_state: 'FINALIZED' })).toBe('Credited')
  expect(deposit({ status: 'CONFIRMING', confirmations: 3, required_confirmations: '12' })).toBe('3/12')
  expect(deposit({ status: 'confirming' })).toBe('Confirming')
  const withdrawal = (status?: unknown) => mapRecordRow({ status }, 0, 'withdraw').status.text
  expect(['5', 4, 7, undefined, -3, 1.5].map(withdrawal)).toEqual([
    'Under review',
    'Broadcasting',
    'Unknown',
    'Pending',
    'Failed',
    'Unknown',
  ])
})
