import { normalizeAccount } from '#/features/margin/rules/records'
import { checkLevels, closeFields, levelFields, standingLevels } from './closeRules'

const position = (row: object = {}) =>
  normalizeAccount({ wallets: [{ coin: 'BTC', balance: '0.3', ...row }] }).wallets[0]!

test('a share is closed where the position is, and pays back what was borrowed', () => {
  expect(closeFields(position(), 0.25, 'cross')).toEqual({
    symbol: 'BTC/USDT',
    side: 'SELL',
    orderType: 'market',
    amount: '0.07500000',
    leverage: '1',
    autoBorrow: 'false',
    autoRepay: 'true',
    walletType: 'cross',
  })
  const short = position({
    coin: 'ETH',
    balance: 0.1,
    borrowed: 0.3,
    walletType: 'isolated',
    pairSymbol: 'ETH/USDC',
  })
  expect(closeFields(short, 1, 'cross')).toMatchObject({
    symbol: 'ETH/USDC',
    side: 'BUY',
    amount: '0.20000000',
    walletType: 'isolated',
  })
  expect(closeFields(position({ balance: 0 }), 1, 'cross')).toBe('nothing')
  // BTC is the quote coin of this isolated pair, and has no pair of its own there.
  expect(closeFields(position({ pairSymbol: 'ETHBTC' }), 1, 'isolated')).toBe('nowhere')
})

test('price levels can be set and moved, but not removed by emptying their field', () => {
  const standing = position({ takeProfit: '0.0000007', stopLoss: 50_000 })
  expect(standingLevels(standing)).toEqual({ takeProfit: '0.0000007', stopLoss: '50000' })
  const check = (takeProfit: string, stopLoss: string, of = standing) =>
    checkLevels({ takeProfit, stopLoss }, of)
  expect(check('70,000', '50000').kind).toBe('ready')
  expect(check('70000', ' ')).toEqual({
    kind: 'emptied',
    standing: { takeProfit: '70000', stopLoss: '50000' },
  })
  expect(check('', '', position()).kind).toBe('emptied')
  expect(check('70000', '', position()).kind).toBe('ready')
  expect(check('60,0', '', position()).kind).toBe('invalid')
  expect(levelFields({ takeProfit: '70,000', stopLoss: '' }, position(), 'cross')).toEqual({
    coin: 'BTC',
    walletType: 'cross',
    takeProfit: '70000',
  })
})
