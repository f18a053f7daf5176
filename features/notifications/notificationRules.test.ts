/*
 * Pins down how a server row becomes a route, a text or a set of switches. Most rows go through
 * `mapNotification` first, so the tables check the mapping together with the rule that reads its
 * result. The preference and expiry rules are called directly, the latter with a translator that
 * hands back the English text.
 */
import { initI18n } from '#/core/texts/i18n'
import { mapNotification } from './notificationRecords'
import { routeForNotification } from './notificationRoute'
import { wordsOf } from './notificationRules'
import { orderExpiryNotice } from './orderExpiry'
import { allOn, parsePrefs, prefChangeBody, withPref } from './preferences/preferenceRules'

const { t } = initI18n()

// The order of the path rules decides several rows. `/wallet/deposit` fits the rule that keeps the
// link, query included, while `/wallet/records` falls to the general wallet rule after it.
// `/profile/kyc` opens the security page, because the kyc rule wants `/kyc` at the very start.
test.each([
  ['/announcement/42', '/announcements/42'],
  ['/announcement', '/announcements'],
  ['/announcements/42', '/announcements/42'],
  ['/support/881', '/support/881'],
  ['/chat/2', '/help'],
  [' /vip ', '/vip'],
  ['/reward-shop', '/rewards'],
  ['/gift-cards/7', '/gift-cards'],
  ['/deposit?coin=USDT', '/wallet/deposit'],
  ['/wallet/assets?tab=spot', '/(tabs)/wallet'],
  ['/wallet/records', '/(tabs)/wallet'],
  ['/wallet/deposit?coin=USDT', '/wallet/deposit?coin=USDT'],
  ['/p2p/order/ABC123', '/p2p/order/ABC123'],
  ['/p2p/orders', '/p2p/my-orders'],
  ['/p2p/merchant?x=1', '/p2p/merchant/dashboard'],
  ['/p2p/merchant/stats', '/p2p'],
  ['/profile/kyc', '/profile/security'],
  // An address elsewhere is never opened.
  ['https://elsewhere.example/vip', undefined],
  ['/market/BTC', undefined],
])('the link %s leads to %s', (action, route) => {
  expect(routeForNotification(mapNotification({ action }))).toBe(route)
})

// A link beats the type, and the wording beats the type too. "Deposit verification required" fits
// two wordings, and the kyc one stands first. "Tickets" and "Supported" fit none, since those
// rules ask for whole words.
test.each([
  [{ type: 'message', action: '/vip' }, '/vip'],
  [{ title: 'Your order', metadata: { source: 'admin-message' } }, '/messages'],
  [{ title: 'Deposit verification required' }, '/profile/kyc'],
  [{ title: 'P2P order appealed' }, '/p2p/my-orders'],
  [{ title: 'Your tickets', message: 'Supported coins' }, undefined],
  [{ title: 'Two withdrawals', type: 'trading' }, '/wallet/withdraw'],
  [{ metadata: { reasonCode: 'order.expired.stop_not_fillable' } }, '/orders'],
  [{ metadata: { reasonCode: 'aml.under_review' }, type: 'account' }, '/(tabs)/wallet'],
  [{ title: 'BTC above 70,000', type: 'PRICE_ALERT' }, '/price-alerts'],
  [{ title: 'Maintenance' }, undefined],
])('the notification %j leads to %s', (row, route) => {
  expect(routeForNotification(mapNotification(row))).toBe(route)
})

test('codes that the app knows are told in its own words', () => {
  const words = (reasonCode: string, symbol?: string) =>
    wordsOf(mapNotification({ title: 'Title', content: 'As sent', reasonCode, metadata: { symbol } }), t)
  expect(words('order.expired.stop_not_fillable', 'btc/usdt').title).toBe('BTC/USDT stop order expired')
  expect(words('aml.passed').message).toMatch(/passed compliance review.*\nAs sent$/)
  // An unknown code yields no general text, so trimming removes the line break that would
  // otherwise precede the server's message.
  expect(words('new.code')).toEqual({ title: 'Title', message: 'As sent' })
})

test('only what was switched off is off, and a change names nothing else', () => {
  for (const answer of [undefined, [], { categories: 'all' }]) expect(parsePrefs(answer)).toEqual(allOn())
  // The text 'false' and the number 0 leave their switches on; just the boolean turns one off. The
  // unknown category `news` is dropped.
  const answer = { categories: { trading: { push: false }, account: { email: 'false', push: 0 }, news: {} } }
  expect(parsePrefs(answer)).toEqual(withPref(allOn(), 'trading', 'push', false))
  expect(prefChangeBody('trading', 'email', false)).toEqual({ categories: { trading: { email: false } } })
})

test('words the notice of an expired stop order', () => {
  const notice = (reasonCode: string, symbol: string) =>
    orderExpiryNotice({ reasonCode, symbol }, (_key, english) => english)
  expect(notice('order.expired.insufficient_balance', ' btc/usdt ')).toEqual({
    title: 'BTC/USDT stop order expired',
    message: 'Insufficient balance at trigger.',
  })
  // The hyphen doesn't fit the pair pattern, so the title does without a pair.
  expect(notice('order.expired.stop_not_fillable', 'BTC-USDT')?.title).toBe('Stop order expired')
  expect(notice('order.filled', 'BTC/USDT')).toBeUndefined()
})
