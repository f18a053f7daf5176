/*
 * Checks which notifications count as trading news and that `seen` keeps an id from being taken
 * twice.
 */
import { isMobileTradingOrExpiryNotification, takeUnseenTradingIds } from './tradingNews'

test('unread notifications about trades and expired orders are taken, each once', () => {
  const list = [
    { id: 1, type: ' Trading ' },
    { id: '2', type: 'news', metadata: { reasonCode: 'ORDER.EXPIRED.GTD' } },
    { id: 3, type: 'trading', isRead: true },
    { id: 4, metadata: { reasonCode: 'kyc' }, reasonCode: 'order.expired.x' },
    { id: null, type: 'trading' },
    null,
  ]
  expect(isMobileTradingOrExpiryNotification({ reasonCode: 'order.expired.x' })).toBe(true)
  const seen = new Set<string>()
  // The third is read, the fourth has a code in its metadata that hides the fitting one beside it,
  // and the fifth lacks an id.
  expect(takeUnseenTradingIds(list, seen)).toEqual(['1', '2'])
  expect(takeUnseenTradingIds(list, seen)).toEqual([])
  expect(takeUnseenTradingIds(undefined, seen)).toEqual([])
})
