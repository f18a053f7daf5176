/*
 * Checks the rules of transferRules as plain functions, with no rendering and no requests: where a
 * link may start, which wallets go together, how much may leave and which amounts pass.
 */
import Big from 'big.js'
import {
  capByMaxWithdrawable,
  checkTransfer,
  choose,
  sheetKinds,
  startCoin,
  startPair,
  type TransferPair,
} from './transferRules'

test('a link sets the wallets only if money can move between them, and the coin only if its name is well formed', () => {
  const ordinary = { from: 'spot', to: 'funding' }
  expect(startPair('spot', 'futures')).toEqual({ from: 'spot', to: 'futures' })
  expect(startPair('spot', 'forex')).toEqual({ from: 'spot', to: 'forex' })
  for (const [from, to] of [
    ['futures', 'futures'],
    ['margin', 'spot'],
    ['futures', 'forex'],
    [undefined, 'futures'],
    [['spot'], 'futures'],
  ])
    expect(startPair(from, to)).toEqual(ordinary)
  // Spaces around a name are trimmed and letters raised; 21 characters are one too many, and a
  // hyphen or an array is refused.
  expect(['btc', ' eth ', 'A'.repeat(21), 'BTC-USD', ['BTC', 'ETH'], undefined].map(startCoin)).toEqual([
    'BTC',
    'ETH',
    'USDT',
    'USDT',
    'USDT',
    'USDT',
  ])
})

test('choosing one wallet changes the other only when no money can move between the two', () => {
  const pair: TransferPair = { from: 'funding', to: 'futures' }
  expect(sheetKinds(pair, 'to')).not.toContain('forex')
  expect(sheetKinds(pair, 'from')).toEqual(['spot', 'funding', 'options', 'earn', 'forex'])
  // Forex has spot as its only partner, so futures gives way.
  expect(choose(pair, 'from', 'forex')).toEqual({ from: 'forex', to: 'spot' })
  // Funding cannot pay into forex, so the first partner of funding, spot, takes its place.
  expect(choose({ from: 'spot', to: 'forex' }, 'from', 'funding')).toEqual({ from: 'funding', to: 'spot' })
  expect(choose(pair, 'from', 'earn')).toEqual({ from: 'earn', to: 'futures' })
  expect(choose(pair, 'to', 'earn')).toEqual({ from: 'funding', to: 'earn' })
  // Taking the paying wallet as the receiver pushes it off the other side.
  expect(choose(pair, 'to', 'funding').from).not.toBe('funding')
  expect(sheetKinds({ from: 'forex', to: 'spot' }, 'to')).toEqual(['spot'])
})

test('what may leave a wallet', () => {
  const cap = (maxWithdrawable: unknown) => capByMaxWithdrawable(new Big(120), { maxWithdrawable }).toNumber()
  // A limit below zero leaves 0 and one above the balance leaves all 120; an empty, null or
  // unreadable limit counts as none.
  expect([80, '80', -5, 500, '', null, 'soon'].map(cap)).toEqual([80, 80, 0, 120, 120, 120, 120])
})

test('an amount is judged digit by digit', () => {
  const pair: TransferPair = { from: 'spot', to: 'funding' }
  // '0.3' equals the balance and passes, while a surplus in the 17th decimal is caught. '1,000' is
  // read as a thousand, but '0,5' is refused.
  const problems = ['', '0', '1e3', '0,5', '0.30000000000000004', '0.3', '1,000'].map(
    (typed) => checkTransfer(typed, new Big('0.3'), pair).problem,
  )
  expect(problems).toEqual([
    'invalid',
    'invalid',
    'invalid',
    'invalid',
    'overBalance',
    undefined,
    'overBalance',
  ])
})
