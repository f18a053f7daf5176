/*
 * Checks the tag runs, coin logo addresses, badge grounds and name tints as plain input and
 * output. Nothing is mounted: `renderTagged` is called as a function and its elements are read
 * directly.
 */
import type { ReactElement } from 'react'
import { badgeColors, baseCoin, logoAddress, tintOf } from './CoinLogo'
import { renderTagged } from './renderTagged'

// In the nested case the first `<b>` pairs with the nearest `</b>`, so "first <b>second" is one
// run, and the leftover tags after it are stripped.
test.each([
  ['', []],
  ['Plain', ['Plain']],
  ['Sent to <b>{email}</b> and <em>you</em>', ['Sent to ', ['{email}'], ' and ', ['you']]],
  ['An <b>open tag', ['An open tag']],
  ['<b>first <b>second</b> rest</b><br />', [['first second'], ' rest']],
  ['<a>one\ntwo</a>', [['one\ntwo']]],
  ['1 < 2 <b>and</c> 3', ['1 < 2 and 3']],
])('runs of %j', (text, runs) => {
  // A tagged run becomes a one-element array, so the expectation can tell it from a plain string.
  const found = renderTagged(text, { fontWeight: '700' }).map((run) =>
    typeof run === 'string' ? run : [(run as ReactElement<{ children: string }>).props.children],
  )
  expect(found).toEqual(runs)
})

// An empty logo falls back to the coin's own picture, just as a missing one does.
test.each([
  ['btc/usdt', undefined, 'https://exchange.test/images/coins/btc.png', 'rgba(99,102,241,0.15)'],
  ['ETH', '/upload/x.png', 'https://exchange.test/upload/x.png', 'rgba(0,214,143,0.15)'],
  ['SOL', 'https://cdn.test/s.png', 'https://cdn.test/s.png', 'rgba(168,85,247,0.15)'],
  ['TRX', '', 'https://exchange.test/images/coins/trx.png', 'rgba(245,71,93,0.13)'],
  ['', null, 'https://exchange.test/images/coins/?.png', 'rgba(168,85,247,0.15)'],
  ['/USDT', null, 'https://exchange.test/images/coins/.png', 'rgba(0,214,143,0.15)'],
])('the logo of "%s" with %j', (coin, logo, address, ground) => {
  expect(logoAddress(baseCoin(coin), logo)).toBe(address)
  expect(badgeColors(baseCoin(coin))[0]).toBe(ground)
})

test('a name keeps its colour', () => {
  expect(['', 'a', 'Harbour Desk'].map((name) => tintOf(name, [0, 1, 2, 3]))).toEqual([0, 1, 2])
})
