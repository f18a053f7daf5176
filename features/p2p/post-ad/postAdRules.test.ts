/*
 * Pins down the rules between the ad form and the exchange: which problem is reported first, what
 * is sent for a new or a changed ad, how an existing ad becomes a draft, and how typed numbers are
 * read. The cases share one set of methods and one draft that passes all checks, and spoil a field
 * or two at a time.
 */
import Big from 'big.js'
import { mapMethod } from '#/features/p2p/payment-methods/paymentMethods'
import { normalizePaymentWindow } from './paymentWindows'
import { adForm, adProblem, changedDraft, draftOfAd, NEW_AD, readMargin, typedCount } from './postAdRules'
import type { AdDraft } from './postAdRules'

/**
 * Against the accepted types below, each row ends in another state: 1 is eligible, 2 has a type
 * that is off, 3 is refused and 4 is disabled. "BANK" has to match "BANK_TRANSFER", which works
 * only because both sides go through `canonPaymentType`.
 */
const methods = [
  { id: 1, methodType: 'BANK' },
  { id: 2, methodType: 'Alipay' },
  { id: 3, methodType: 'PayPal', adminStatus: 'BLOCKED' },
  { id: 4, methodType: 'PayPal', adminStatus: 'APPROVED', status: 0 },
].map(mapMethod)
const around = { isEdit: false, methods, accepted: ['BANK_TRANSFER', 'PAYPAL'], balance: new Big(100) }
const entries = { price: '1,250.50', total: '100', min: '10', max: '1,000', methodIds: ['1'] }
const filled: AdDraft = { ...NEW_AD, ...entries }

// The order of the checks counts: NEW_AD lacks nearly everything, yet the price is named first.
// Equal limits fail, method 99 is dropped as unknown and leaves none chosen, and 100.01 is just
// over the balance of 100. A buyer may exceed it, since only sales are checked against the wallet.
test.each([
  [NEW_AD, 'errPrice'],
  [{ ...filled, price: '0,5' }, 'errPrice'],
  [{ ...filled, priceMode: 'floating', margin: '2,5' } as const, 'margin'],
  [{ ...filled, priceMode: 'floating', price: '' } as const, undefined],
  [{ ...filled, total: '' }, 'errTotal'],
  [{ ...filled, min: '0' }, 'errLimits'],
  [{ ...filled, min: '10', max: '10' }, 'errMinMax'],
  [{ ...filled, methodIds: ['99'] }, 'errNoPayment'],
  [{ ...filled, methodIds: ['1', '2'] }, 'methods'],
  [{ ...filled, methodIds: ['3'] }, 'methods'],
  [{ ...filled, total: '100.01' }, 'errBalance'],
  [{ ...filled, side: 'buy', total: '500' } as const, undefined],
  [filled, undefined],
])('the draft %j has the problem %s', (draft, problem) => {
  expect(adProblem(draft, around)?.kind).toBe(problem)
})

// `toMatchObject` compares arrays by length too, so this also proves that method 1 is in none of
// the lists.
test('each method that is no good is told for its own reason', () => {
  expect(adProblem({ ...filled, methodIds: ['1', '2', '3', '4'] }, around)).toMatchObject({
    methods: { refused: [{ id: '3' }], disabled: [{ id: '4' }], typeOff: [{ id: '2' }] },
  })
})

// With `methods` undefined the ticked ids are taken as they are, so even 99 counts as a choice; an
// empty list would give errNoPayment instead.
test('what is not known keeps nobody from posting', () => {
  const draft = { ...filled, total: '500', methodIds: ['2'] }
  expect(adProblem(draft, { ...around, accepted: undefined, balance: undefined })).toBeUndefined()
  expect(
    adProblem({ ...draft, methodIds: ['99'] }, { ...around, methods: undefined, balance: undefined }),
  ).toBeUndefined()
})

test('a new ad and a changed one send what each needs', () => {
  const created = adForm({ ...filled, methodIds: ['99', '1'] }, { methods, needsIdentity: true })
  expect(created).toMatchObject({ priceType: 1, price: '1250.5', minAmount: '10', maxAmount: '1000' })
  expect(created).toMatchObject({ direction: 1, currencyName: 'USDT', totalAmount: '100' })
  expect(created).toMatchObject({ requireKyc: 1, paymentMethodIds: '1' })
  expect(created.requireRegisteredDays).toBeUndefined()
  // The text "0" is truthy and is therefore sent as it is, while the empty day count goes out as
  // '' to clear the old value.
  const floating = { ...filled, priceMode: 'floating', margin: '-2.5', minTrades: '0' } as const
  const changed = adForm(floating, { methods, needsIdentity: false, adId: '7' })
  expect(changed).toMatchObject({ adId: '7', priceType: 2, floatRatio: '-2.5', price: 0, requireKyc: 0 })
  expect(changed).toMatchObject({ requireRegisteredDays: '', requireMinTrades: '0', country: '' })
  expect(changed).not.toHaveProperty('totalAmount')
})

test('an existing ad fills the form', () => {
  const offer = {
    direction: 0,
    currencyName: 'BTC',
    totalAmount: '1.50000000',
    priceType: 2,
    price: '60000',
    floatRatio: 1.5,
  }
  // 20 minutes is no offered window and is raised to 30. The country stays although it is not in
  // AD_COUNTRIES, so editing an ad does not silently drop it.
  const terms = { dealTime: 20, requireMinTrades: 5, country: 'Narnia' }
  const read = draftOfAd({ ...offer, ...terms, paymentMethods: [{ id: 4 }, { id: 0 }, {}] })
  expect(read).toMatchObject({ side: 'buy', coin: 'BTC', fiat: 'USD', total: '1.5', methodIds: ['4'] })
  expect(read).toMatchObject({ priceMode: 'floating', margin: '1.5', price: '' })
  expect(read).toMatchObject({ dealTime: 30, minTrades: '5', minDays: '', country: 'Narnia' })
  const fixed = { side: 'sell', priceMode: 'fixed', price: '1.2', dealTime: 15 }
  expect(draftOfAd({ price: '1.20' })).toMatchObject(fixed)
})

// What counts is whether the value differs, not whether the field is in the part: the same
// currency set again keeps the price.
test('another coin or currency empties the price', () => {
  const price = (part: Partial<AdDraft>) => changedDraft(filled, part).price
  expect([price({ fiat: 'INR' }), price({ coin: 'BTC' })]).toEqual(['', ''])
  expect(price({ fiat: filled.fiat, total: '5' })).toBe(filled.price)
})

test('how payment windows, counts and margins are read', () => {
  const windows = [1, 15, 16, '20', 44.5, 90, 0, '', '20 min'].map((value) => normalizePaymentWindow(value))
  expect(windows).toEqual([15, 15, 30, 30, 45, 60, 15, 15, 15])
  // Letters go first and the cut to five digits comes last: "12a3456" becomes "123456" and then
  // "12345".
  expect(['007', '0', '12a3456', ''].map(typedCount)).toEqual(['7', '0', '12345', ''])
  // Only one sign is taken off, so "--1" leaves "-1" for `readAmount`, which has to refuse it.
  const margins = ['', '-2.5', '+3', 'abc', '--1'].map((typed) => readMargin(typed)?.toFixed())
  expect(margins).toEqual(['0', '-2.5', '3', undefined, undefined])
})
