/*
 * Checks the order rules against one shared draft and pair: what blocks an order, which request
 * fields it becomes, how a share of a balance turns into an amount, and which leverages a pair
 * allows. Cases spread their changes over the draft instead of altering it, so they don't affect
 * one another. Wallets pass through `normalizeAccount` first, because the rules read figures
 * derived there.
 */
import type { OrderDraft } from '#/features/margin/marginState'
import { normalizeAccount, normalizePair } from '#/features/margin/rules/records'
import { balanceIn } from '#/features/margin/rules/wallets'
import {
  allowedLeverages,
  checkOrder,
  fitLeverage,
  notionalOf,
  orderFields,
  sizeByPercent,
} from './orderRules'

/**
 * Worth 2,000 at its own price. The comma checks that a grouped price is read as 4000.
 */
const draft: OrderDraft = { side: 'BUY', orderType: 'limit', price: '4,000', amount: '0.5', leverage: 3 }
/**
 * A limit of 7 lies between the offered steps 5 and 10. No quote coin is given, yet the 'minimum'
 * cases below hold only if it comes out as USDT or USDC.
 */
const pair = normalizePair({ symbol: 'ETH/USDT', baseCoin: 'ETH', maxLeverage: 7 })
const inBtc = { ...pair, symbol: 'ETH/BTC', quoteCoin: 'BTC' }

// 0.001 at 4,000 is worth 4, below the minimum of 5. The market row types 10,000, which would make
// 10, and still fails: a market order counts at the last price, here 4000.
test.each<[Partial<OrderDraft>, string | undefined, typeof pair?]>([
  [{}, undefined],
  [{ amount: '0' }, 'amount'],
  [{ amount: '1e3' }, 'amount'],
  [{ price: '' }, 'price'],
  [{ amount: '0.001' }, 'minimum'],
  [{ amount: '0.001', side: 'SELL' }, undefined],
  [{ amount: '0.001', price: '10,000', orderType: 'market' }, 'minimum'],
  // The minimum of 5 is in dollars.
  [{ amount: '0.001' }, undefined, inBtc],
])('the problem of an order with %j: %s', (changes, problem, of = pair) =>
  expect(checkOrder({ ...draft, ...changes }, of, 4000)).toBe(problem),
)

test('a market order without a price is for the exchange to judge, and borrows only above 1x', () => {
  const market: OrderDraft = { ...draft, orderType: 'market' }
  // With a last price of 0 the value can't be worked out, so the minimum is skipped instead of
  // failing the order.
  expect(checkOrder(market, pair, 0)).toBeUndefined()
  expect(orderFields(market, pair, 'cross', undefined)).toEqual({
    symbol: 'ETH/USDT',
    side: 'BUY',
    orderType: 'market',
    amount: '0.5',
    leverage: '3',
    autoBorrow: 'true',
    autoRepay: 'false',
    walletType: 'cross',
  })
  expect(orderFields({ ...market, leverage: 1 }, pair, 'cross', undefined).autoBorrow).toBe('false')
  // JavaScript would print the number 0.0000001 as 1e-7, so both fields must be written out in
  // plain digits. Being a limit order, it doesn't borrow even at 3x.
  const cheap = { ...draft, amount: '.0000001', price: '0.00000065' }
  expect(orderFields(cheap, pair, 'isolated', undefined)).toMatchObject({
    amount: '0.0000001',
    price: '0.00000065',
    autoBorrow: 'false',
  })
})

test('selling what is held borrows nothing, also while a part of it waits in an order', () => {
  // 0.2 free plus 0.5 frozen less 0.1 borrowed makes 0.6 held. Selling 0.6 therefore needs no loan
  // although only 0.2 is free, while 0.61 does.
  const { wallets } = normalizeAccount({
    wallets: [{ coin: 'ETH', balance: '0.2', frozenBalance: '0.5', borrowed: '0.1' }],
  })
  const sale: OrderDraft = { ...draft, side: 'SELL', orderType: 'market' }
  const borrows = (amount: string, side = sale.side) =>
    orderFields({ ...sale, amount, side }, pair, 'cross', wallets).autoBorrow
  expect([borrows('0.6'), borrows('0.61'), borrows('0.6', 'BUY')]).toEqual(['false', 'true', 'true'])
})

// At the market a full share is capped at 99.8%: 998 / 3000, cut to six places, is 0.332666.
// Undefined means the typed amount is kept, an empty string that it is cleared.
test.each<[string, Partial<OrderDraft>, number, string, string | undefined]>([
  ['never more than there is', { side: 'SELL', orderType: 'market' }, 100, '0.12345678', '0.123456'],
  ['a purchase at its own price', {}, 50, '1000', '0.125'],
  ['a purchase that spends all', {}, 100, '1000', '0.25'],
  ['a purchase at the market', { orderType: 'market' }, 100, '1000', '0.332666'],
  ['without a price the amount stays', { price: '' }, 50, '1000', undefined],
  ['nothing there', { side: 'SELL' }, 100, '0', ''],
])('a share of the balance: %s', (_name, changes, percent, balance, amount) =>
  expect(sizeByPercent({ ...draft, ...changes }, percent, balance, 3000)).toBe(amount),
)

test('leverages follow the pair', () => {
  expect(allowedLeverages(pair)).toEqual([1, 2, 3, 5])
  // No step fits under 0.5, so 1x remains: the list is never empty, and `fitLeverage` can rely on
  // its last entry.
  expect(allowedLeverages({ ...pair, maxLeverage: 0.5 })).toEqual([1])
  expect([3, 10].map((leverage) => fitLeverage(leverage, pair))).toEqual([3, 5])
  expect(fitLeverage(3, { ...pair, maxLeverage: 2 })).toBe(2)
})

test('the value of an order, and the exact balance of a coin, never below 0', () => {
  expect(notionalOf({ ...draft, price: '200' }, 0)).toBe(100)
  expect(notionalOf({ ...draft, orderType: 'market' }, 3000)).toBe(1500)
  // These 19 digits are more than a JavaScript number holds exactly, so the balance has to stay a
  // string. The lower-case coin must still be found as USDT.
  const { wallets } = normalizeAccount({
    wallets: [
      { coin: 'usdt', balance: '12345678901.12345678' },
      { coin: 'ETH', balance: -2 },
    ],
  })
  expect(['USDT', 'ETH', 'BTC'].map((coin) => balanceIn(wallets, coin))).toEqual([
    '12345678901.12345678',
    '0',
    '0',
  ])
})
