/*
 * Checks how raw order records become rows, badges and tabs. Records go through the real mapping
 * as user 7, so loosely typed fields such as '1' or 'true' are tested together with the rules that
 * read them.
 */
import type { TFunction } from '#/core/texts/i18n'
import { countedIds, mapMyOrder, ofTab, orderBadge } from './myOrders'

/**
 * Gives back the last part of the key: 'p2p.status.awaitingPayment' becomes 'awaitingPayment'.
 */
const t: TFunction = (key) => key.split('.').at(-1)!
const row = (fields: Record<string, unknown>) => mapMyOrder(fields, '7')

test('each order says what it waits for, on either side of the trade', () => {
  const cases: [Record<string, unknown>, string][] = [
    [{ status: 0, buyerId: '7' }, 'payNow'],
    [{ status: 0, isBuyer: 'true' }, 'awaitingPayment'],
    [{ status: 0, direction: 2 }, 'payNow'],
    [{ status: 1, isBuyer: true }, 'awaitingRelease'],
    [{ status: '1', isBuyer: false, buyerId: 7 }, 'releaseCrypto'],
    [{ status: 1, isBuyer: false, hasOpenAppeal: 1 }, 'underAppeal'],
    [{ status: 7, hasOpenAppeal: '0' }, 'cancelled'],
    [{ status: 8 }, 'completed'],
    [{ status: 3 }, 'statusUnknown'],
  ]
  for (const [fields, badge] of cases)
    expect([fields, orderBadge(row(fields), t).text]).toEqual([fields, badge])
})

test('tabs filter the orders, and unread messages are counted for 25 of them at most', () => {
  // The statuses repeat as 0, 8, 1, 8, so half of the 60 orders run, 30 are completed and none is
  // cancelled. Of those 30, 25 are counted.
  const rows = Array.from({ length: 60 }, (_, id) => row({ id, status: [0, 8, 1, 8][id % 4] }))
  expect(ofTab(rows, 'processing')).toHaveLength(30)
  expect(ofTab(rows, 'cancelled')).toHaveLength(0)
  expect(countedIds(rows)).toHaveLength(25)
  expect(row({ id: 5, merchantUid: 9, coin: 'BTC', createTime: '2026-01-05' })).toMatchObject({
    reference: '5',
    coin: 'BTC',
    createDate: '2026-01-05',
    fiat: 'USD',
    counterparty: { name: '', uid: '9' },
  })
})
