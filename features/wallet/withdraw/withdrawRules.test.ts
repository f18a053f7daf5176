/*
 * Checks the rules of a withdrawal as plain functions, without rendering or requests. Small
 * builders make networks, address book entries and refusals in the shapes that the exchange sends,
 * and each test compares whole lists of results, so that a wrong case shows next to its
 * neighbours. The cases dwell on the edges: closed networks, amounts at a limit, missing figures
 * and loosely typed flags.
 */
import Big from 'big.js'
import { ApiError } from '#/core/api/client'
import { readAmount } from '#/core/format/amount'
import type { AddressBookEntry } from '#/features/wallet/addressBook'
import type { NetworkOption } from '#/features/wallet/networks'
import { readWithdrawRecord } from './withdrawRecords'
import {
  addressesFor,
  addressFits,
  amountReceived,
  checkWithdrawAmount,
  keepOrPickNetwork,
  networkSavedFor,
  readWithdrawRefusal,
  savedNetworks,
  withdrawLimits,
} from './withdrawRules'

/**
 * An open network, unless the given fields say otherwise: they are spread last and override
 * `withdrawEnabled`.
 */
const network = (id: number, coinNetwork: NetworkOption['coinNetwork'] = {}): NetworkOption => ({
  network: { id, name: `Net ${id}`, enabled: 1 },
  coinNetwork: { withdrawEnabled: 1, ...coinNetwork },
})

test('a chosen network stays while it is open, and gives way to the default', () => {
  // Network 1 is open and stays. Network 3 is suspended, 9 isn't in the list and `undefined` is no
  // choice, so these three give way to 2, the default.
  const list = [network(1), network(2, { isDefaultNetwork: 1 }), network(3, { suspended: '1' })]
  expect([1, 3, 9, undefined].map((id) => keepOrPickNetwork(list, id))).toEqual([1, 2, 2, 2])
  expect(keepOrPickNetwork([], 1)).toBeUndefined()
  // Without its memo, a withdrawal may be lost.
  const memo = (memoSupported: unknown) => withdrawLimits({ network: { memoSupported } }).needsMemo
  expect([1, '1', true, 0, '0', undefined].map(memo)).toEqual([true, true, true, false, false, false])
})

test('an address goes to the network that it was saved for, unless that is closed or one of several', () => {
  // ERC20 stands for two open networks and TRC20 only for a suspended one. The last entry gets a
  // name of its own, in order to be found by `SOL`.
  const list = [
    network(1, { tokenStandard: 'ERC20' }),
    network(2, { tokenStandard: 'BEP20' }),
    network(3, { tokenStandard: 'ERC20' }),
    network(4, { tokenStandard: 'TRC20', suspended: 1 }),
    network(5, { tokenStandard: 'native' }),
    { ...network(0, { tokenStandard: 'SPL' }), network: { id: 6, name: 'solana', enabled: 1 } },
  ]
  const named = (names: string[]) => names.map((name) => networkSavedFor(list, name))
  expect(named(['bep20', 'Net 5', 'SOL'])).toEqual([2, 5, 6])
  // A wrong guess could send coins to the wrong network, so an ambiguous, closed or empty name
  // yields nothing.
  expect(named(['ERC20', 'TRC20', 'native', ''])).toEqual([undefined, undefined, undefined, undefined])
})

test('amounts are judged digit by digit, and one reason is given', () => {
  // Gives the accepted amount as text, or the problem and its limit as a pair. Both are undefined
  // where there is nothing to send and nothing to say.
  const judge = (typed: string, available: string | undefined, minimum: unknown, maximum?: unknown) => {
    const limits = withdrawLimits(
      network(1, {
        minWithdrawAmount: minimum,
        ...(maximum !== undefined && { maxWithdrawAmount: maximum }),
      }),
    )
    const check = checkWithdrawAmount(
      readAmount(typed),
      available === undefined ? undefined : new Big(available),
      limits,
    )
    return check.amount ? check.amount.toFixed() : [check.problem, check.limit]
  }
  const nothing = [undefined, undefined]
  expect(judge('1,234.5', '2000', '10')).toBe('1234.5')
  // The amount exceeds the balance only in its seventeenth decimal, which an exact comparison
  // notices.
  expect(judge('0.30000000000000004', '0.3', 0)).toEqual(['amountExceedsBalance', '0.300000'])
  // 5 is below the minimum as well, but the balance is checked first. The limit is cut, since
  // 1.234568 would be more than the user has.
  expect(judge('5', '1.23456789', '10')).toEqual(['amountExceedsBalance', '1.234567'])
  expect(judge('5', '100', '10')).toEqual(['amountBelowMin', '10'])
  expect(judge('501', '1000', null, '500.0')).toEqual(['amountAboveMax', '500.0'])
  expect(judge('499', '1000', null, '500.0')).toBe('499')
  // From 999,999,999 on, a maximum counts as none.
  expect(judge('501', '1000', null, 999999999)).toBe('501')
  // An unknown balance doesn't block the amount.
  expect(judge('1', undefined, 0)).toBe('1')
  expect([judge('0', '1', '10'), judge('', '1', 0), judge('0,5', '1', 0)]).toEqual(Array(3).fill(nothing))
  // The fee would use up the whole amount.
  const dear = withdrawLimits(network(1, { withdrawFee: '12', minWithdrawAmount: 0 }))
  // The fee of 12 lifts the minimum of 0 to 12. 10 is below that; 12 reaches it but would leave
  // nothing; 12.1 leaves 0.1 and passes.
  const sent = ['10', '12', '12.1'].map((sum) => checkWithdrawAmount(new Big(sum), new Big(50), dear).amount)
  expect([dear.minimum.toFixed(), ...sent.map(String)]).toEqual(['12', 'undefined', 'undefined', '12.1'])
})

test('never less than nothing arrives', () => {
  const arrives = (amount: string, fee: string) => amountReceived(new Big(amount), new Big(fee))
  // In floating point, 0.3 - 0.1 falls just short of 0.2 and would be cut to 0.19999999. The last
  // case would be -3.5 and is held at zero.
  expect([arrives('12.345', '1'), arrives('0.3', '0.1'), arrives('1', '4.5')]).toEqual([
    '11.34500000',
    '0.20000000',
    '0.00000000',
  ])
})

test('addresses: patterns, saved ones', () => {
  expect(addressFits('0xAB', '^0x[A-F]+$')).toBe(true)
  expect(addressFits('0xAB ', '^0x[A-F]+$')).toBe(false)
  // A pattern that can't be compiled must not keep the user from withdrawing.
  expect(addressFits('anything', '([')).toBe(true)

  const entry = (coin: string, address: string): AddressBookEntry => ({ id: 1, coin, address, notes: '' })
  const book = [
    entry('USDT(TRC20)', 'T1'),
    entry('', 'any'),
    entry('BTC', 'bc1'),
    entry('USDT', ''),
    entry('USDC(ERC20)', '0xAB'),
    entry('USDC(BEP20)', '0xab'),
  ]
  expect(addressesFor('usdt', book).map(({ address }) => address)).toEqual(['T1', 'any'])
  // Case and outer spaces don't count, so both spellings of `0xAB` are one address with two
  // networks. An empty list means saved without a network; undefined means not saved.
  expect([' t1 ', 'bc1', '0xab', '', 'T2'].map((address) => savedNetworks(address, book))).toEqual([
    ['TRC20'],
    [],
    ['ERC20', 'BEP20'],
    undefined,
    undefined,
  ])
})

test('a refusal counts whatever its code, and `emailOtpRequired` in any truthy form', () => {
  const read = (data: unknown, code = 500) => readWithdrawRefusal(new ApiError('No', code, undefined, data))
  // In the second case `emailRequired` is 1, not `true`, so it is passed over and the truthy
  // `emailOtpRequired` decides.
  expect([
    read({ emailRequired: true, emailOtpRequired: 1 }),
    read({ emailRequired: 1, emailOtpRequired: 1 }),
    read({ require2faForWithdraw: true }),
    read(null),
  ]).toEqual(['emailMissing', 'emailOtp', 'require2fa', undefined])
})

test('a failed broadcast is a failed withdrawal, whatever its status', () => {
  const key = (row: object) => readWithdrawRecord({ ...row }, 0).status.key
  // A status of -1 from the exchange isn't in the table and stays unknown; a missing status reads
  // as pending.
  expect([
    key({ status: 3, broadcast_status: 'FAILED' }),
    key({ status: -1 }),
    key({ status: '5' }),
    key({}),
  ]).toEqual(['failed', 'unknown', 'underReview', 'pending'])
})
