/*
 * Checks how raw server rows become sub-accounts and names, and which balances and coins a
 * transfer may offer. The rows mix numbers, text, null and absent fields on purpose, as the
 * readers have to accept them all.
 */
import Big from 'big.js'
import { availableFor, coinsFor, isFrozen, readSubAccount, readSubNames } from './subRules'

test('what is not said is allowed, and a sub-account without any right is frozen', () => {
  const [fresh, frozen, half] = [
    {
      id: 4,
      status: 0,
      balances: [
        { coin: 'usdt', available: '12.50000001' },
        { coin: 'doge', available: '5' },
      ],
    },
    { id: '5', status: '-1', canTrade: 0, canWithdraw: '0', canDeposit: 0 },
    { id: 6, canTrade: 0, canWithdraw: null, canDeposit: '1' },
  ].map(readSubAccount)
  // One remaining right is enough not to be frozen: the third account may not trade, but its null
  // and "1" both count as allowed.
  expect([fresh, frozen, half].map((sub) => isFrozen(sub!))).toEqual([false, true, false])
  expect(frozen).toMatchObject({ id: '5', isRemoved: true, balances: undefined })
  expect(half!.rights).toEqual({ canTrade: false, canWithdraw: true, canDeposit: true })

  const own = new Map([['USDT', new Big(100)]])
  const free = (direction: 'MASTER_TO_SUB' | 'SUB_TO_MASTER', coin: string, sub = fresh!) =>
    availableFor({ direction, coin, typed: '' }, sub, own)?.toFixed()
  // A coin absent from known balances is 0, while the account without any balances yields
  // undefined below: nothing there differs from not known.
  expect([
    free('MASTER_TO_SUB', 'USDT'),
    free('SUB_TO_MASTER', 'USDT'),
    free('SUB_TO_MASTER', 'BTC'),
  ]).toEqual(['100', '12.50000001', '0'])
  expect(free('SUB_TO_MASTER', 'USDT', half)).toBeUndefined()
  // The chosen coin is offered even when the sending side has none of it, as DOGE and BTC show.
  // With unknown balances USDT is still in the row.
  expect([
    coinsFor('MASTER_TO_SUB', 'USDT', fresh!, own),
    coinsFor('SUB_TO_MASTER', 'USDT', fresh!, own),
    coinsFor('MASTER_TO_SUB', 'DOGE', fresh!, own),
    coinsFor('SUB_TO_MASTER', 'BTC', half!, own),
  ]).toEqual([['USDT'], ['USDT', 'DOGE'], ['USDT', 'DOGE'], ['USDT', 'BTC']])
})

test('the first entry about its making names a sub-account', () => {
  const names = readSubNames([
    { subId: 4, action: 'TRANSFER', detail: '5 USDT' },
    { subId: 4, action: 'create', detail: 'Grid bot' },
    { subId: 4, action: 'CREATE', detail: 'Older' },
  ])
  // The action matches in either case, the transfer entry is passed over, "Older" loses to the
  // entry before it, and the numeric id becomes a text key.
  expect([...names]).toEqual([['4', 'Grid bot']])
})
