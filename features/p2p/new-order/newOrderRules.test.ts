/*
 * Pins down the arithmetic and the choices behind a new order, from reading an ad to recognising
 * that its price has moved. Most cases build on one shared ad and change a few fields of it.
 * Expected amounts are compared as decimal strings, so a wrong last digit fails the test.
 */
import Big from 'big.js'
import { ApiError } from '#/core/api/client'
import { mapMethod } from '#/features/p2p/payment-methods/paymentMethods'
import { amountProblem, mapOrderAd, payChoices, quantityNow, sumsOf } from './newOrderRules'
import { expectedPriceParam, hasMoved, priceMovedFrom } from './priceMoved'

const limits = { surplusAmount: '400', minAmount: 20, maxAmount: '1000' }
const record = { id: 9, direction: 1, currencyName: 'USDT', fiatCurrency: 'USD', price: '1.25', ...limits }
/**
 * Direction 1 makes the user the buyer. The surplus of 400 coins costs 500 dollars at 1.25, less
 * than the maximum of 1000, so the surplus is the limit that is met first.
 */
const ad = mapOrderAd(record)

// A number 0 or an empty `effectivePrice` gives way to `price`, but the text '0' is taken as it
// is. Words after the number are dropped.
test.each([
  [{ effectivePrice: 0, price: '2' }, '2'],
  [{ effectivePrice: '', price: '2' }, '2'],
  [{ effectivePrice: '0', price: '2' }, '0'],
  [{ effectivePrice: '3 USD', price: '2' }, '3'],
])('%j costs %s', (row, price) => {
  expect(mapOrderAd(row).price.toFixed()).toBe(price)
})

test('what an ad leaves out has its usual value', () => {
  // Without a direction the ad is one to sell to, and 0 minutes become 15.
  const bare = mapOrderAd({ trader: { name: 'Kite' }, dealTime: '0' })
  expect(bare).toMatchObject({ fiat: 'USD', dealTime: 15, merchantName: 'Kite', isForBuyers: false })
  const methods = [
    { id: 0, methodType: 'X' },
    { id: '4', methodType: 'WISE', label: 'Mine' },
  ]
  // The method with id 0 is dropped, since an order couldn't name it.
  expect(mapOrderAd({ paymentMethods: methods }).paymentMethods).toEqual([
    { id: '4', methodType: 'WISE', detail: 'Mine' },
  ])
})

// Empty input is no error yet. 500 dollars buy exactly the surplus of 400 and pass; 1,000 would
// buy 800, and 1000.01 breaks the maximum, which is checked before the surplus.
test.each([
  ['', undefined],
  ['0', 'invalid'],
  ['-5', 'invalid'],
  ['1e3', 'invalid'],
  ['0,5', 'invalid'],
  ['19.99', 'belowMin'],
  ['1,000', 'exceedsSurplus'],
  ['1000.01', 'aboveMax'],
  ['500', undefined],
])('what is wrong with %j dollars: %s', (typed, problem) => {
  expect(amountProblem(ad, 'fiat', typed)).toBe(problem)
})

test('sums go both ways, digit for digit, and limits of 0 are none', () => {
  expect(sumsOf(ad, 'fiat', '100').quantity.toFixed()).toBe('80')
  expect(sumsOf(ad, 'crypto', '0.1').total.toFixed()).toBe('0.125')
  expect(sumsOf(ad, 'crypto', '25.123456789').quantity.toFixed()).toBe('25.12345678')
  // A price of 0 gives a quantity of 0 instead of a division by zero.
  expect(sumsOf({ ...ad, price: new Big(0) }, 'fiat', '100').quantity.toFixed()).toBe('0')
  // The eighth decimal of an expensive coin is worth several cents.
  const dear = { ...ad, price: new Big('9123456.78'), minAmount: new Big(500), maxAmount: new Big(100_000) }
  // The cost of the rounded quantity, which may differ from the sum typed.
  const costs = (typed: string) => sumsOf(dear, 'fiat', typed).quantity.times(dear.price).toFixed(2)
  // One step of the eighth decimal costs about 9 cents here. Cut off, 500 would come to 499.97,
  // below the minimum, so one step is added. 100000 stays cut off, as it is far above the minimum.
  expect([costs('500'), costs('100000')]).toEqual(['500.06', '99999.93'])
  const free = { ...ad, minAmount: new Big(0), maxAmount: new Big(0) }
  expect(amountProblem(free, 'crypto', '400')).toBeUndefined()
})

// The user was shown 1.25. At 1.246, 500 dollars would buy 401.28 coins, which is held to the
// surplus of 400. A surplus of 50 is less than the 400 shown, so the quantity isn't lowered to it.
// A balance limits sellers in the same way: 80.1234567899 is above the 80 shown and is used, cut
// to eight decimals, but 79 is not. Without a new price, the quantity shown stands.
test.each([
  ['fiat', '100', { price: '1.246' }, undefined, '80.25682182'],
  ['fiat', '20', { price: '1.246' }, undefined, '16.05136437'],
  ['fiat', '500', { price: '1.246' }, undefined, '400'],
  ['fiat', '500', { price: '1.246', surplusAmount: '50' }, undefined, '401.28410914'],
  ['fiat', '100', { price: '1.246' }, '80.1', '80.25682182'],
  ['fiat', '100', { price: '1.246', direction: 0 }, '80.1234567899', '80.12345678'],
  ['fiat', '100', { price: '1.246', direction: 0 }, '79', '80.25682182'],
  ['fiat', '100', { price: undefined }, undefined, '80'],
  ['crypto', '400', { price: '1.246' }, undefined, '400'],
] as const)(
  '%s %s, where the ad now tells %j and the user has %s: %s are ordered',
  (unit, typed, changes, balance, quantity) => {
    const now = mapOrderAd({ ...record, ...changes })
    expect(quantityNow(ad, now, unit, typed, balance && new Big(balance)).toFixed()).toBe(quantity)
  },
)

test('sellers are paid to accounts that can be used and that the ad takes', () => {
  const own = [
    {
      id: 1,
      methodType: 'Bank Transfer',
      accountName: 'Dana',
      bankName: 'Northgate',
      accountNumber: '40127788',
    },
    { id: 2, methodType: 'bank', adminStatus: 'REJECTED' },
    { id: 3, methodType: 'PayPal', accountNumber: 'dana@example.com', label: 'Mine' },
  ].map(mapMethod)
  // Direction 0 makes the user the seller, so the choices come from `own`.
  const names = (paymentMethods: object[]) =>
    payChoices(mapOrderAd({ ...record, direction: 0, paymentMethods }), own).map(({ detail }) => detail)
  // 'BANK' and 'Bank Transfer' count as one type. The rejected account is missing here and below.
  expect(names([{ id: 5, methodType: 'BANK' }])).toEqual(['****7788 · Northgate · Dana'])
  expect(names([])).toEqual(['****7788 · Northgate · Dana', 'da***@example.com · Mine'])
})

// Takes numbers, texts and Big values, rounds to eight decimals, and sends nothing for a price
// that isn't above 0.
test.each([
  [7.25, '7.25'],
  ['100', '100'],
  [new Big('0.123456789'), '0.12345679'],
  [0, undefined],
  ['', undefined],
  [-1, undefined],
])('the price %s goes out as %s', (price, sent) => {
  expect(expectedPriceParam(price)).toBe(sent)
})

// A price counts with status 409 or the mark PRICE_MOVED, which may stand in the code, the reason
// or the message. Status 500 with a price alone is some other failure.
test.each([
  [undefined, undefined],
  [new ApiError('Busy', 500), undefined],
  [new ApiError('', 409, undefined, { price: ' 1.5' }), '1.5'],
  [new ApiError('Conflict', 409, undefined, { price: 0 }), undefined],
  [new ApiError('Too little', 500, undefined, { price: 2 }), undefined],
  [new ApiError('', 500, undefined, { code: 'PRICE_MOVED', price: 2 }), '2'],
  [new ApiError('', 500, undefined, { reason: 'PRICE_MOVED' }), 'moved'],
  [new ApiError('PRICE_MOVED: try again', 500, undefined, 'text'), 'moved'],
])('the failure %j tells the new price: %s', (failure, price) => {
  const moved = priceMovedFrom(failure)
  // Tells three results apart: no move, a move to a known price, and a move without one.
  expect(moved && (moved.price?.toFixed() ?? 'moved')).toBe(price)
})

test('half a per cent is no move yet', () => {
  // Exactly 0.5 per cent either way is still within bounds. A price of 0 is not treated as a move.
  const moved = [1.005, 0.995, 1.0051, 0.994, 0].map((now) => hasMoved(new Big(1), new Big(now)))
  expect(moved).toEqual([false, false, true, true, false])
})
