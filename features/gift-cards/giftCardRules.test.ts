/*
 * Pins the rules for gift cards with plain values; nothing is rendered or requested. Server rows
 * first go through the readers of giftCardRecords, and the rules then work on the typed cards that
 * come out, so a change in either file can break a case here. The cases cover states and visible
 * keys, prices, missing fields, sender names, pasted codes and the search.
 */
import Big from 'big.js'
import { isNoAmount, priceCards } from './create/createRules'
import { readHistoryRow, readLookup, readReceivedCard, readSentCard } from './giftCardRecords'
import {
  findSent,
  readCardCode,
  readSecretKey,
  redeemLink,
  senderName,
  sentState,
  showsSecret,
  writeCardCode,
} from './giftCardRules'

/**
 * The given row is spread last, so a case can replace the default key, as the one with `secretKey:
 * null` does. Without a default, every card would hide its key for want of one, whatever its
 * state.
 */
const sent = (row: Record<string, unknown>) => readSentCard({ id: 1, secretKey: '012345678901', ...row })

test('what the sender reads of a card, and whose key still shows', () => {
  // Pairs the state with the key's visibility. A row without a status reads as '', which is not
  // 'draft', and therefore counts as shared.
  const read = (row: Record<string, unknown>) => [sentState(sent(row)), showsSecret(sent(row))]
  expect([
    read({ status: 'draft', isShared: 0 }),
    read({ status: 'draft', isShared: '1' }),
    read({ status: 'active' }),
    read({}),
    read({ status: 'redeemed', isShared: 1 }),
    read({ status: 'refunded', isShared: 1 }),
    read({ status: 'expired' }),
    read({ status: 'active', secretKey: null }),
  ]).toEqual([
    ['draft', true],
    ['shared', true],
    ['shared', true],
    ['shared', true],
    ['claimed', true],
    ['refunded', false],
    ['expired', false],
    ['shared', false],
  ])
})

test('the price of many cards is exact, and no sum is made of half a number', () => {
  const price = (typed: string, quantity: number, balance?: string) =>
    priceCards(typed, quantity, balance === undefined ? undefined : new Big(balance))
  // In binary floating point 0.1 * 3 is 0.30000000000000004, which would exceed a balance of 0.3
  // and be refused.
  expect(price('0.1', 3, '0.3')).toEqual({ amount: '0.1', total: '0.3', insufficient: false })
  expect(price('25', 4, '99.5')).toEqual({ amount: '25', total: '100', insufficient: true })
  // With no balance known yet, nothing is called insufficient.
  expect(price('25', 4).insufficient).toBe(false)
  for (const typed of ['', '.', '0', '1.2.3', '12a'])
    expect(price(typed, 2, '100')).toEqual({ amount: undefined, total: '0', insufficient: false })
  // Empty, zero and half-typed input is still on its way to an amount, so it is not reported as a
  // mistake; '1.2.3' can't become one.
  expect(['', '0', '1.', '1.2.3'].map(isNoAmount)).toEqual([false, false, false, true])
})

test('rows come from two services, and some lack fields', () => {
  // JavaScript writes this number as "1e-7", so the reader has to spell out its digits.
  expect(readSentCard({ id: 7, currency: 'BTC', amount: 1e-7 })).toMatchObject({
    id: '7',
    coin: 'BTC',
    amount: '0.0000001',
  })
  // A row that doesn't say whether it was claimed counts as claimed, and ReceivedCard then offers
  // no claim button.
  expect(readReceivedCard({ id: 1 }).claimed).toBe(true)
  expect(readReceivedCard({ id: 1, claimed: 0 }).claimed).toBe(false)
  expect(readHistoryRow({ type: 'sent', time: '2026-01-02', counterpartyName: 'Mira' })).toMatchObject({
    id: '',
    counterparty: 'Mira',
    coin: 'USDT',
  })
  // A received row looks for `senderName`, so `counterpartyName` is passed over and the dash
  // stands in.
  expect(readHistoryRow({ id: 3, type: 'received', counterpartyName: 'Mira' }).counterparty).toBe('-')
  expect(readLookup(null)).toBeNull()
  // Somebody who sells a card shows what is in it: a spent one must not look full.
  const closed = (status: string, isShared: number) => readLookup({ amount: '5', status, isShared })?.closed
  expect([closed('active', 1), closed('draft', 1)]).toEqual([undefined, undefined])
  expect([closed('draft', 0), closed('redeemed', 1), closed('refunded', 0), closed('expired', 1)]).toEqual([
    'giftCards.claim.notSharedWarning',
    'giftCards.claimed',
    'earn.redeem.refunded',
    'earn.redeem.expired',
  ])
})

test('names that the exchange has made up say nothing', () => {
  expect([' Mira ', 'User #12', 'user 7', 'USER42', '', 'User friendly'].map(senderName)).toEqual([
    'Mira',
    ...Array(4).fill(undefined),
    'User friendly',
  ])
})

test('codes are read however they are pasted, and stay readable', () => {
  const code = 'ab12'.repeat(8)
  expect(readCardCode(`${writeCardCode(code)} x9`)).toBe(code.toUpperCase())
  const message = `I sent you a 100 USDT gift card: ${redeemLink('https://a.test', { code, secretKey: '482913775016' })}`
  expect([readCardCode(message), readSecretKey(message)]).toEqual([code.toUpperCase(), '482913775016'])
  // No run of exactly twelve digits exists here, so the separators are dropped and the first
  // twelve of thirteen digits are kept.
  expect(readSecretKey('4829 1377-5016 7')).toBe('482913775016')
  expect(writeCardCode('AB12C')).toBe('AB12-C')
  expect(redeemLink('https://a.test', { code: 'AB', secretKey: '12' })).toBe('https://a.test/redeem/AB#k=12')
  expect(redeemLink('https://a.test', { code: '', secretKey: '12' })).toBe('')
})

test('cards are found by sum, recipient and code, and by what the exchange calls their state', () => {
  const cards = [
    sent({ id: 1, amount: 10, status: 'draft', isShared: 1 }),
    sent({ id: 2, amount: 110, status: 'active', code: 'FF00' }),
    sent({ id: 3, amount: 5, status: 'active', recipientEmail: 'Mira10@a.test' }),
  ]
  const find = (...how: [Parameters<typeof findSent>[1], string]) =>
    findSent(cards, ...how).map(({ id }) => id)
  // The sum is matched as part of a text: 10 and 110 both contain it, and the third card has it in
  // its email address.
  expect(find('all', ' 10 ')).toEqual(['1', '2', '3'])
  expect(find('all', 'ff0')).toEqual(['2'])
  // The filter compares the raw status. Card 1 is a draft that was shared: its sender sees
  // "shared", yet it is found under 'draft'.
  expect(find('active', '')).toEqual(['2', '3'])
  expect(find('draft', '')).toEqual(['1'])
})
