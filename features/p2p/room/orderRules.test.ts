/*
 * Checks the rules of an order's room as plain functions, without rendering a screen. Raw fields
 * like those of an answer go through `readOrder` or `readChatPage` first, so the reading of
 * answers is tested together with the rules that build on it. The two helpers below fix the texts,
 * the viewer and the clock, which is what lets the tables expect exact values.
 */
import type { TFunction } from '#/core/texts/i18n'
import { countUnread, readChatPage } from './chatRecord'
import { eventActor, eventName } from './eventNames'
import { readOrder } from './orderRecord'
import { orderPoll, stageOf, statusPill, timeToPay, whichOrder } from './orderRules'
import { withPage } from './useChat'

/**
 * Gives back the last part of the key, so 'p2p.orderDetail.underAppeal' becomes 'underAppeal' and
 * the tests don't depend on wording. Values passed along with a key are dropped.
 */
const t: TFunction = (key) => key.split('.').at(-1)!
/**
 * The viewer is '7', the buyer unless `fields`, spread last, says otherwise. The last argument is
 * the moment of reading, from which `remainingSeconds` counts.
 */
const order = (fields: object) => readOrder({ status: 0, buyerId: 7, sellerId: 9, ...fields }, '7', 1_000_000)

test('who may do what, and how often the order is read', () => {
  const dispute = { hasOpenAppeal: true }
  const asked = { cancelRequestUid: 9 }
  // Each row holds the fields, the pill, the stage and the poll. The label 'DISPUTED' changes only
  // the pill, while `hasOpenAppeal` also takes the stage away. With status 8 an open appeal keeps
  // the poll going at 15,000 instead of ending it.
  const cases: [object, string, string | undefined, number | false][] = [
    [{}, 'statusPendingPayment', 'pay', 5000],
    [{ isBuyer: false }, 'statusPendingPayment', 'awaitPayment', 5000],
    [{ buyerId: 8 }, 'statusPendingPayment', 'awaitPayment', 5000],
    [{ status: 1 }, 'awaitingRelease', 'awaitRelease', 5000],
    [{ status: 1, isBuyer: false }, 'awaitingRelease', 'release', 5000],
    [{ status: 1, statusLabel: 'DISPUTED' }, 'underAppeal', 'awaitRelease', 5000],
    [{ status: 1, ...dispute }, 'underAppeal', undefined, 5000],
    [{ status: 1, ...asked }, 'awaitingRelease', undefined, 5000],
    [{ status: 1, frozen: true, ...dispute }, 'frozen', undefined, 5000],
    [{ status: 1, frozen: true, isBuyer: false }, 'frozen', undefined, 5000],
    [{ status: 7, ...asked }, 'cancelled', 'appeal', false],
    [{ status: 7, statusLabel: 'REFUNDED' }, 'statusRefunded', 'appeal', false],
    [{ status: 8, ...dispute }, 'underAppeal', undefined, 15_000],
    [{ status: 5 }, 'statusUnknown', undefined, 5000],
  ]
  for (const [fields, pill, stage, poll] of cases) {
    const one = order(fields)
    // The fields stand on both sides so that a failure shows which row it was.
    expect([fields, statusPill(one, t).text, stageOf(one), orderPoll(one)]).toEqual([
      fields,
      pill,
      stage,
      poll,
    ])
  }
})

test('the name of a counterparty is short and on one line, before the number of the order', () => {
  const which = (sellerName: string) => whichOrder(order({ sellerName, orderId: 'P2P-8' }), t)
  // Line breaks and the sign that turns the writing direction are gone after reading, but the
  // joined emoji stays whole.
  expect(which('Dana 👩‍💻\n\n\u202EBerg')).toBe('counterparty: Dana 👩‍💻 Berg · P2P-8')
  // 27 letters are more than 20, so 17 remain and the ellipsis follows.
  expect(which('Dana: the money has arrived')).toBe('counterparty: Dana: the money h… · P2P-8')
  expect(which('Dana has been here 👍👍👍')).toBe('counterparty: Dana has been her… · P2P-8')
  // The double space becomes one, which leaves 14 letters and 8 emojis, 22 in all. The cut at 17
  // keeps three whole emojis; counted in JavaScript's characters it would split the second.
  expect(which('Dana was here  👍👍👍👍👍👍👍👍')).toBe('counterparty: Dana was here 👍👍👍… · P2P-8')
  expect(which('\n')).toBe('counterparty: trader · P2P-8')
})

test('the time to pay counts from the answer, or ends at the moment told', () => {
  const left = (fields: object) => {
    const { payUntil } = order(fields)
    return payUntil === undefined ? undefined : timeToPay(payUntil, 1_000_000)
  }
  expect(left({ remainingSeconds: 4500 })).toEqual({ text: '75:00', isOver: false, hurry: false })
  expect(left({ remainingSeconds: 299 })).toEqual({ text: '04:59', isOver: false, hurry: true })
  expect(left({ remainingSeconds: 0 })).toEqual({ text: '00:00', isOver: true, hurry: true })
  // Neither a number in quotes nor an unreadable date gives a deadline, so there is no countdown
  // at all.
  expect(left({ remainingSeconds: '90', expireTime: 'soon' })).toBeUndefined()
  // Local time, with months counted from 0: a text without a zone has to be read as local too.
  const end = new Date(2026, 0, 5, 14, 30).getTime()
  expect(order({ expireTime: '2026-01-05 14:30:00' }).payUntil).toBe(end)
})

test('the buyer learns whether the account to pay to may have changed', () => {
  const live = { source: 'live', accountNumber: '1' }
  // Only an explicit `false` together with the source 'live' counts as unchanged; 0 or a missing
  // source does not.
  const cases: [object, string][] = [
    [{}, 'none'],
    [{ payTo: 'bank' }, 'none'],
    [{ payTo: live }, 'mayHaveChanged'],
    [{ payTo: live, detailsChangedSinceOrder: 0 }, 'mayHaveChanged'],
    [{ payTo: live, detailsChangedSinceOrder: false }, 'liveUnchanged'],
    [{ payTo: {}, detailsChangedSinceOrder: false }, 'mayHaveChanged'],
    [{ payTo: { source: 'snapshot' } }, 'snapshot'],
    [{ payTo: { source: 'snapshot' }, detailsChangedSinceOrder: true }, 'changed'],
  ]
  for (const [fields, notice] of cases) expect([fields, order(fields).payTo.notice]).toEqual([fields, notice])
  const own = { paymentBankName: 'Old Bank', paymentAccountNumber: '2' }
  expect(order(own).payTo).toMatchObject({ bank: 'Old Bank', account: '2' })
  // Once `payTo` is there, its missing bank stays empty. Filling it from the old fields would mix
  // two accounts.
  expect(order({ ...own, payTo: live }).payTo).toMatchObject({ bank: '', account: '1' })
  const turned = { paymentBankName: 'Old Bank\n\nPaid already.', paymentAccountNumber: '\u202E43 ٢١' }
  expect(order(turned).payTo).toMatchObject({ bank: 'Old Bank Paid already.', account: '43 21' })
})

test('the chat keeps each message once, and loads older ones anew after a gap', () => {
  // Newest first: `page(50, 99)` starts with 99.
  const page = (from: number, to: number, hasMore = true) => {
    const ids = Array.from({ length: to - from + 1 }, (_, index) => to - index)
    return readChatPage({ currentUid: 7, hasMore, messages: ids.map((id) => ({ id, content: `${id}` })) })
  }
  const first = withPage({ page: undefined, messages: [], pages: 1, hasMore: false }, page(50, 99))
  // Stands for a user who has read back to the very first message.
  const readBack = { ...first, pages: 2, hasMore: false }
  const next = withPage(readBack, page(52, 101))
  expect(next.messages.map(({ id }) => id)).toEqual(Array.from({ length: 52 }, (_, index) => index + 50))
  expect(next).toMatchObject({ pages: 2, hasMore: false })
  // 200 to 249 shares no id with 50 to 101, so something is missing between them and the count of
  // pages starts again at 1.
  expect(withPage(next, page(200, 249))).toMatchObject({ pages: 1, hasMore: true })

  expect(readChatPage([{ id: 2 }, { id: 1, msgType: 'SYSTEM' }])).toMatchObject({
    myUid: '',
    hasMore: false,
    messages: [{ id: 1, isFromExchange: true }, { id: 2 }],
  })
  const unread = { receiverUid: 7 }
  // The first and the last count as unread. The second is read, and the third is addressed to
  // somebody else.
  const messages = [unread, { ...unread, isRead: 1 }, { receiverUid: 9 }, { ...unread, isRead: '0' }]
  expect(countUnread(readChatPage({ currentUid: 7, messages }))).toBe(2)
})

test('events say what happened, and which of the two did it', () => {
  expect(eventName('CANCEL_REQUEST', t)).toBe('cancelRequest')
  expect(eventName('SELLER_WAS_AWAY', t)).toBe('Seller Was Away')
  const parties = { myUid: '7', counterparty: { uid: '9', name: 'Ann' } }
  const actor = (type: string, actorUid: string) => eventActor({ type, actorUid }, parties, t)
  // Uid '5' is neither party, and a freeze by staff names nobody, even with the counterparty's
  // uid.
  expect([actor('PAID', '7'), actor('PAID', '9'), actor('PAID', '5'), actor('ADMIN_FREEZE', '9')]).toEqual([
    'you',
    'Ann',
    '',
    '',
  ])
})
