/*
 * Checks how a position is turned into a closing order, when closing it again could do no harm,
 * and how typed price levels are judged and sent. Every position is built from a raw row through
 * `normalizeAccount`, so the rules are tested on the same derived figures that the app uses.
 */
import Big from 'big.js'
import { normalizeAccount } from '#/features/margin/rules/records'
import {
  checkLevels,
  closableShare,
  closeFields,
  closesOnce,
  levelFields,
  standingLevels,
} from './closeRules'

/**
 * A long of 0.3 BTC unless the row says otherwise.
 */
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
  // 0.1 held against 0.3 borrowed is a short of 0.2, so closing it buys. The wallet's own type
  // wins over the 'cross' passed in.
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

// With 0.2 of 0.3 free, only two thirds can be closed. A long's amount is rounded down,
// 0.1999995679 to 0.19999956, so as not to sell more than there is; a whole short is rounded up,
// 0.1000004321 to 0.10000044, so that the debt is covered. Half a short is just half the loan,
// without interest.
test.each<[string, object, number, number, string]>([
  ['a third waits in an order', { balance: 0.2, frozenBalance: 0.1 }, 1, 0.66, '0.2'],
  ['what is free is enough', { balance: 0.2, frozenBalance: 0.1 }, 0.5, 0.5, '0.15'],
  // The exchange refuses it, and says why.
  ['next to nothing is free', { balance: 0.0002, frozenBalance: 0.1 }, 1, 1, '0.1002'],
  ['it pays for its own loan', { borrowed: 0.1, interest: '0.0000004321' }, 1, 1, '0.19999956'],
  ['a short', { balance: 0, borrowed: 0.1, interest: '0.0000004321' }, 1, 1, '0.10000044'],
  ['half a short', { balance: 0, borrowed: 0.1, interest: '0.0000004321' }, 0.5, 0.5, '0.05'],
])('closing a position: %s', (_name, row, wanted, share, amount) => {
  const held = position(row)
  // Cut to two decimals, so that 0.666… can be compared as 0.66.
  expect(Math.floor(closableShare(held, wanted) * 100) / 100).toBe(share)
  expect(closeFields(held, wanted, 'cross')).toMatchObject({ amount: new Big(amount).toFixed(8) })
})

// A second full sale of a long without a loan finds no coins left. After half a sale there would
// still be some to sell.
test('all of a long is sold only once, and needs no fresh figure, unless some of the coins are borrowed', () => {
  const short = position({ balance: 0, borrowed: 0.1 })
  expect([position(), position({ borrowed: 0.1 }), short].map((one) => closesOnce(one, 1))).toEqual([
    true,
    false,
    false,
  ])
  expect(closesOnce(position(), 0.5)).toBe(false)
})

// A blank field counts as 'emptied' when its level is standing, or when no level is given at all.
// Beside a valid new level it is ignored if nothing stood there. '60,0' is invalid because its
// comma doesn't separate thousands.
test('price levels can be set and moved, but not removed by emptying their field', () => {
  const standing = position({ takeProfit: '0.0000007', stopLoss: 50_000 })
  expect(standingLevels(standing)).toEqual({ takeProfit: '0.0000007', stopLoss: '50000' })
  expect(checkLevels({ takeProfit: '70,000' }, standing)).toBe('ready')
  expect(checkLevels({ takeProfit: '70000', stopLoss: ' ' }, standing)).toBe('emptied')
  expect(checkLevels({}, standing)).toBe('unchanged')
  expect(checkLevels({}, position())).toBe('emptied')
  expect(checkLevels({ takeProfit: '70000', stopLoss: '' }, position())).toBe('ready')
  expect(checkLevels({ takeProfit: '60,0' }, position())).toBe('invalid')
  // The blank stop-loss is left out of the request, not sent as an empty value, although one is
  // standing.
  expect(levelFields({ takeProfit: '70,000', stopLoss: '' }, standing, 'cross')).toEqual({
    coin: 'BTC',
    walletType: 'cross',
    takeProfit: '70000',
  })
})
