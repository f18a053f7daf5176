/*
 * Checks the plain rules behind buying and selling, without a screen or a server. Raw answers go
 * through the readers first, and their results feed the estimates and texts, so the cases also pin
 * down how missing or oddly typed fields travel on.
 */
import Big from 'big.js'
import { buyBadge, checkBuy, estimateBuy, quoteAmount, readBanxaPrice, readRates } from './buy/buyRules'
import {
  coinChoices,
  coinText,
  FALLBACK_FIAT_CURRENCIES as currencies,
  fiatChoices,
  mapFiatOrder,
  rateText,
  readBanxaStatus,
} from './fiatRules'
import { cardLine, checkSell, estimateSale, mapOwnCard, readSellRate } from './sell/sellRules'

test('orders come from two services, which name fields differently', () => {
  // `order_no` wins over `orderNo`, and the number 77 becomes text. `exchangeRate` is ignored
  // because only `exchange_rate` is read.
  const order = mapFiatOrder({
    order_no: 77,
    orderNo: 'other',
    gatewayName: 'bank_transfer',
    fiat_amount: '250.50 USD',
    crypto_amount: '',
    crypto_currency: 'BTC',
    exchangeRate: 5,
  })
  expect(order).toMatchObject({
    orderNo: '77',
    gateway: 'bank_transfer',
    fiatAmount: 250.5,
    exchangeRate: undefined,
    status: '',
  })
  // An amount of 0 is still an amount, while a missing one leaves the coin alone. `Big` rounds
  // 1.005 up to 1.01, where a binary float would give 1.00.
  const coins = (cryptoAmount: number | undefined, cryptoCurrency: string) =>
    coinText({ ...order, cryptoAmount, cryptoCurrency }, ['USDT'])
  expect([coins(0, 'BTC'), coins(undefined, 'BTC'), coins(1.005, 'USDT'), coins(3, 'USDC')]).toEqual([
    '0.00000000 BTC',
    'BTC',
    '1.01 USDT',
    '3.00000000 USDC',
  ])
  // The rate itself picks the decimals, before rounding: 9.99996 is below 10, gets four, and ends
  // as 10.
  expect([0.8648, 1, 9.99996, 83.256].map(rateText)).toEqual(['0.8648', '1', '10', '83.26'])
})

test('the partner is offered by a real yes alone, and narrows the choice only where something is left', () => {
  const status = (supportedFiat: unknown, enabled: unknown = true) =>
    readBanxaStatus({ enabled, supportedFiat, supportedCrypto: ['DOGE'] })
  const codes = (...given: Parameters<typeof fiatChoices>) => fiatChoices(...given).map(({ code }) => code)
  // The text 'true' doesn't count as a yes, nor does an empty answer.
  expect([status([]).offered, status([], 'true').offered, readBanxaStatus(null).offered]).toEqual([
    true,
    false,
    false,
  ])
  // The order is that of the exchange's list, not the partner's.
  expect(codes(currencies, 'banxa', status(['GBP', 'EUR']))).toEqual(['EUR', 'GBP'])
  // An unlisted currency, a list that isn't one and a missing status each leave nothing to pick,
  // so all five stay.
  for (const nothing of [status(['CHF']), status(null), undefined])
    expect(codes(currencies, 'banxa', nothing)).toHaveLength(5)
  expect(codes(currencies, 'manual', status(['EUR']))).toHaveLength(5)
  // Coins aren't matched against the usual ones: DOGE is offered though only BTC was passed in.
  expect([coinChoices(['BTC'], 'banxa', status([])), coinChoices(['BTC'], 'manual', status([]))]).toEqual([
    ['DOGE'],
    ['BTC'],
  ])
})

test('what a purchase costs and brings', () => {
  const problem = (typed: string) => checkBuy(typed).problem
  // A comma may group thousands but not mark decimals. The minimum of 10 itself is allowed.
  expect(['', '10,5', '9.99', '10', '1,000', '10.12', '10.123'].map(problem)).toEqual([
    'invalid',
    'invalid',
    'belowMinimum',
    undefined,
    undefined,
    undefined,
    'decimals',
  ])
  expect([quoteAmount('1,000'), quoteAmount('0'), quoteAmount('')]).toEqual(['1000', '100', '100'])

  const rates = readRates({ rate: '50000', buyFeePercent: 1.5 })
  // The fee is 250 × 1.5 / 100 = 3.75, and the coins are 250 / 50000 = 0.005, with no fee taken
  // off.
  expect(estimateBuy(new Big(250), rates, 'manual')).toEqual({
    feePercent: '1.5',
    fee: '3.75',
    coins: '0.00500000',
  })
  expect(estimateBuy(undefined, rates, 'manual')).toMatchObject({ fee: '0.00', coins: '0.00000000' })
  const unknown = { coins: undefined }
  // Without a rate `readRates` gives 0, and the estimate leaves the coins out instead of dividing
  // by it.
  expect(estimateBuy(new Big(250), readRates({}), 'manual')).toMatchObject(unknown)
  expect(estimateBuy(new Big(250), undefined, 'banxa')).toEqual({
    feePercent: '2.0',
    fee: '5.00',
    ...unknown,
  })

  const price = { fiatAmount: 100, cryptoAmount: '98.5', processingFee: 2.49 }
  // The percentage is worked out from the fee, 2.49 of 100, and rounded to 2.5; the partner's own
  // figures stay as text.
  expect(readBanxaPrice(price, '100')).toEqual({
    rate: 100 / 98.5,
    feePercent: '2.5',
    cryptoAmount: '98.5',
    processingFee: '2.49',
  })
  expect(readBanxaPrice({}, '50')).toEqual({ rate: 0, feePercent: '2.0' })
  // Statuses match by exact case, and a name that every object inherits finds no badge.
  expect([buyBadge('pending'), buyBadge('toString'), buyBadge('PAID')?.tone]).toEqual([
    undefined,
    undefined,
    'gold',
  ])
})

test('what a sale may be, and what it brings', () => {
  const check = (amount: string, balance: string | undefined, mode: 'banxa' | 'manual' = 'manual') =>
    checkSell(new Big(amount), balance === undefined ? undefined : new Big(balance), mode)
  // Even an excess in the seventeenth decimal is over the balance. The minimum binds the partner
  // alone, and an unknown balance blocks nothing.
  expect([
    check('0', '5'),
    check('0.30000000000000004', '0.3'),
    check('9.99', '100', 'banxa'),
    check('9.99', '100'),
    check('10', '10', 'banxa'),
    check('1', undefined),
  ]).toEqual(['invalid', 'overBalance', 'belowMinimum', undefined, undefined, undefined])

  const sale = (gross: string, feePercent: string) => estimateSale(new Big(gross), { rate: 1, feePercent })
  // A fee above the whole sum brings 0.00, not a negative payout.
  expect([sale('0.8', '1.0'), sale('100', '2.0'), sale('100', '150')]).toEqual([
    { fee: '0.0080', net: '0.79' },
    { fee: '2.00', net: '98.00' },
    { fee: '150.00', net: '0.00' },
  ])
  expect(estimateSale(undefined, { rate: 5, feePercent: '1' })).toEqual({ fee: '0.0000', net: '0.00' })
  // The exchange's percentage applies to its own way only; the partner keeps its usual 2.0.
  const answer = { rate: null, sellFeePercent: 0.8 }
  expect([readSellRate(answer, 'manual').feePercent, readSellRate(answer, 'banxa').feePercent]).toEqual([
    '0.8',
    '2.0',
  ])
  // The card's fields may come in either naming style, and the text id becomes a number.
  const card = mapOwnCard({ id: '12', bank_name: 'Harbour', bankAccount: 4417820395, real_name: 'Ann' })
  expect([card.id, card.bankName, cardLine(card)]).toEqual([12, 'Harbour', 'Ann · ••••0395'])
})
