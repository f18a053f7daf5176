/*
 * Gives the two parties of an order its list, details and events, and takes their steps: paying,
 * asking to cancel, answering that and rating. The engine holds the orders and moves the coins.
 * Status 0 is unpaid, 1 paid, 7 cancelled and 8 completed. Paying and asking to cancel fetch the
 * order through running, which refuses while it is frozen, under appeal or has a request waiting;
 * the other routes use orderOf, which checks only that the person is a party. Setup adds the demo
 * account's past and starts the timer that lets unpaid orders expire.
 */
import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import type { Person } from '../../people.ts'
import { localTime } from '../../times.ts'
import { p2pOf, type P2pEngine } from './p2pEngine.ts'
import type { Order } from './p2pRecords.ts'

const HOUR = 3_600_000
/** A request names an order by its number or its id. */
export const orderFields = ['orderId?', 'orderNo?']

/** The orders of two people with one another, from payment to release or cancellation. */
export default function p2pOrders(exchange: Exchange): void {
  const p2p = p2pOf(exchange)
  seedPast(exchange, p2p)
  // An order with a dealTime of 15 expires at the first run past minute 16, because the engine
  // adds a minute of grace.
  exchange.every(1000, () => p2p.step())
  // Whoever is not the buyer is taken for the seller, so call it only with one of the two parties.
  const other = (order: Order, person: Person) => (order.buyer === person ? order.seller : order.buyer)

  exchange.post(
    '/uc/p2p/order-list',
    { session: 'needed', form: ['pageNo', 'pageSize', 'orderStatus?'] },
    ({ person, form }) => {
      // Only 'running' narrows the list; any other orderStatus gives all orders. The filters make
      // a new array, so sorting leaves the engine's list alone, and total counts the matches
      // before paging.
      const mine = p2p.orders
        .filter(({ buyer, seller }) => buyer === person || seller === person)
        .filter((order) => form.orderStatus !== 'running' || p2p.isOpen(order))
        .sort((one, another) => another.at - one.at)
      const row = (order: Order) => ({
        id: order.id,
        orderNo: order.number,
        isBuyer: order.buyer === person,
        buyerId: order.buyer.id,
        currencyName: order.coin,
        legalCurrency: order.fiat,
        amount: order.amount.toFixed(),
        price: order.price.toFixed(),
        cny: order.fiatAmount.toFixed(2),
        merchantName: p2p.traderOf(other(order, person)).name,
        merchantUid: other(order, person).id,
        status: order.status,
        hasOpenAppeal: p2p.openAppeal(order) ? 1 : 0,
        createDate: localTime(order.at),
      })
      return { records: pageOf(mine, form).map(row), total: mine.length }
    },
  )

  exchange.get('/uc/p2p/order-detail', { session: 'needed', query: orderFields }, ({ person, query }) => {
    const order = p2p.orderOf(person, query)
    const isBuyer = order.buyer === person
    const party = p2p.traderOf(other(order, person))
    const { request, payTo, frozen } = order
    // Normally the buyer is shown the account as it was when the order was made, so a later edit
    // by its owner does not slip in. With tellsLiveAccount set, the account as it is now goes out
    // instead, marked 'live'.
    const account = payTo && (order.tellsLiveAccount ? payTo.method : payTo.asAgreed)
    // The newest appeal, decided or not, whereas hasOpenAppeal and DISPUTED look for an undecided
    // one. After a decision the appeal is still told while the flag is false.
    const latest = p2p.appeals.findLast((appeal) => appeal.order === order)
    // This GET changes state: messages addressed to the viewer count as read from here on.
    p2p.lookedAt(order, person)
    // remainingSeconds stops at 0 and may stay there while the order is still open, during the
    // minute of grace or after the buyer has said that a payment is on its way. An open appeal
    // hides the order's own label behind DISPUTED.
    return {
      id: order.id,
      orderId: order.number,
      status: order.status,
      statusLabel: p2p.openAppeal(order) ? 'DISPUTED' : (order.label ?? null),
      isBuyer,
      buyerId: order.buyer.id,
      sellerId: order.seller.id,
      buyerName: p2p.traderOf(order.buyer).name,
      sellerName: p2p.traderOf(order.seller).name,
      counterpartyStats: { name: party.name, publicId: party.publicId, uid: party.person.id },
      coinUnit: order.coin,
      fiatCurrency: order.fiat,
      fiatAmount: order.fiatAmount.toFixed(2),
      amount: order.amount.toNumber(),
      price: order.price.toFixed(),
      remainingSeconds: Math.max(0, Math.round((order.payUntil - exchange.now()) / 1000)),
      expireTime: localTime(order.payUntil),
      frozen: frozen !== undefined,
      frozenReason: frozen ?? null,
      hasOpenAppeal: p2p.openAppeal(order) !== undefined,
      cancelReason: order.cancelReason,
      cancelRequestUid: request?.by.id ?? null,
      isCancelRequester: request?.by === person,
      canRespondToCancelRequest: request !== undefined && request.by !== person,
      cancelRequestReason: request?.reason ?? null,
      canMarkPaying: isBuyer && order.status === 0 && !order.isPaying,
      paymentProof: order.proofs.findLast(({ by }) => by === order.buyer)?.path ?? null,
      rated: order.ratedBy.includes(person),
      appeal: latest
        ? {
            status: latest.status,
            appealType: latest.type,
            content: latest.content,
            adminNote: latest.adminNote,
          }
        : null,
      createTime: localTime(order.at),
      ...(account && {
        payTo: {
          source: order.tellsLiveAccount ? 'live' : 'snapshot',
          methodType: account.methodType,
          accountName: account.accountName,
          accountNumber: account.accountNumber,
          bankName: account.bankName,
          qrCodeUrl: account.qrCodeUrl,
          ...(!order.tellsLiveAccount && { capturedAt: order.at }),
        },
        detailsChangedSinceOrder: payTo.method.changedAt > order.at,
      }),
    }
  })

  // Events come in the order they were noted; one without an actor was the exchange's own doing.
  exchange.get('/uc/p2p/order-events', { session: 'needed', query: orderFields }, ({ person, query }) =>
    p2p.orderOf(person, query).events.map(({ id, type, by, detail, at }) => ({
      id,
      eventType: type,
      actorUid: by ? String(by.id) : null,
      detail: detail || null,
      createdAt: localTime(at),
    })),
  )

  exchange.post('/uc/p2p/mark-paying', { session: 'needed', form: orderFields }, ({ person, form }) => {
    const order = p2p.running(person, form, 0, 'buyer')
    if (order.isPaying) throw refuse(500, 'You have already said so')
    // The status stays 0, but the flag keeps the timer from cancelling the order while the money
    // is on its way.
    order.isPaying = true
    p2p.note(order, 'PAYMENT_IN_PROGRESS', person)
    p2p.say(order, 'The buyer is paying now.')
  })
  exchange.post('/uc/p2p/pay', { session: 'needed', form: orderFields }, ({ person, form }) => {
    const order = p2p.running(person, form, 0, 'buyer')
    // Works without mark-paying before it. From status 1 on the order no longer expires, since the
    // timer only looks at status 0.
    order.status = 1
    p2p.note(order, 'PAID', person)
    p2p.say(order, 'The buyer has marked the order as paid.')
  })

  exchange.post('/uc/p2p/cancel-order', { session: 'needed', form: orderFields }, ({ person, form }) => {
    // With no status given, running lets both open states through, 0 and 1, and either party may
    // ask.
    const order = p2p.running(person, form)
    // Coins and status stay as they are until the other party agrees, but running now refuses, so
    // the buyer can't pay in the meantime. An unpaid order can still expire, which also removes
    // the request.
    order.request = { by: person, reason: '' }
    p2p.note(order, order.status ? 'REFUND_REQUEST' : 'CANCEL_REQUEST', person)
  })
  exchange.post(
    '/uc/p2p/respond-cancel-request',
    { session: 'needed', form: [...orderFields, 'accept'] },
    ({ person, form }) => {
      // Not fetched through running, which would refuse the order for the very request that is to
      // be answered; so the freeze is checked here.
      const order = p2p.orderOf(person, form)
      if (order.frozen !== undefined) throw refuse(500, 'This order is frozen')
      if (!order.request || order.request.by === person) throw refuse(500, 'There is no request to answer')
      const isRefund = order.status === 1
      // Any text but 'true' is a no. Without the request, running lets the order go on as before.
      if (form.accept !== 'true') {
        delete order.request
        return p2p.note(order, 'CANCEL_REJECTED', person)
      }
      // Noted before cancel adds its own event, so the history shows the consent first. A paid
      // order then ends in status 7 with the label REFUNDED, an unpaid one without a label.
      p2p.note(order, isRefund ? 'REFUND_ACCEPTED' : 'CANCEL_ACCEPTED', person)
      return p2p.cancel(order, 'By agreement', isRefund ? 'REFUNDED' : undefined)
    },
  )
  exchange.post(
    '/uc/p2p/withdraw-cancel-request',
    { session: 'needed', form: orderFields },
    ({ person, form }) => {
      const order = p2p.orderOf(person, form)
      // Refuses as well when there is no request at all, as undefined is not the person.
      if (order.request?.by !== person) throw refuse(500, 'There is no request of yours')
      delete order.request
      p2p.note(order, 'CANCEL_WITHDRAWN', person)
    },
  )

  exchange.post(
    '/uc/p2p/rate-order',
    { session: 'needed', form: [...orderFields, 'rating'] },
    ({ person, form }) => {
      const order = p2p.orderOf(person, form)
      if (!['0', '1'].includes(form.rating!)) throw refuse(400, 'rating is 1 or 0')
      if (order.status !== 8) throw refuse(500, 'Only completed orders can be rated')
      // Each party rates once, so an order can bring two ratings; each goes to the trader on the
      // other side.
      if (order.ratedBy.includes(person)) throw refuse(500, 'You have rated this order already')
      order.ratedBy.push(person)
      const rating = { id: p2p.number(), by: person, isPositive: form.rating === '1', comment: '' }
      p2p.traderOf(other(order, person)).ratings.push({ ...rating, at: exchange.now() })
    },
  )
}

/** What the demo account did before the exchange was opened: its balances know of it already. */
function seedPast(exchange: Exchange, p2p: P2pEngine): void {
  const { demo } = exchange
  // Writes the order straight into the list, so no coins move and none of openOrder's checks run.
  // The ids lie below 700, where the engine starts counting, and so can't meet a new one. The
  // trader must exist and have an ad, or this throws.
  const past = (id: number, trader: string, hoursAgo: number, fields: Partial<Order>) => {
    const { person } = p2p.traders.find(({ name }) => name === trader)!
    const ad = p2p.ads.find(({ owner }) => owner === person)!
    // 0.05 hours are 3 minutes, so with 45 minutes to pay the unpaid order still has 42 left at
    // the start.
    const at = exchange.now() - hoursAgo * HOUR
    const order = { ad, coin: 'USDT', fiat: 'EUR', amount: new Big(250), price: new Big('0.92'), ...fields }
    // The merged order is spread last, so given fields such as status or buyer win over the
    // defaults. fiatAmount is worked out from the merged values: 120.5 at 0.92 makes 110.86.
    p2p.orders.push({
      ...{ id, number: `P2P-${20_000 + id}`, buyer: demo, seller: person, status: 8, at },
      fiatAmount: order.amount.times(order.price).round(2),
      payUntil: at + 45 * 60_000,
      isPaying: false,
      cancelReason: '',
      proofs: [],
      ratedBy: [],
      messages: [],
      events: [{ id: p2p.number(), type: 'CREATED', by: demo, detail: '', at }],
      ...order,
    })
  }
  const [method] = p2p.methods
  // The one order still open. Its account is copied as openOrder does it, so that later edits of
  // the method can be told from what was agreed.
  past(304, 'Harbour Desk', 0.05, {
    amount: new Big('120.5'),
    status: 0,
    ...(method && { payTo: { method, asAgreed: { ...method } } }),
  })
  past(303, 'Kite & Sons', 27, { status: 7, cancelReason: 'Not paid in time', label: 'EXPIRED' })
  const buyer = p2p.traders[0]!.person
  // Here the demo account is the seller, so that its history has both sides.
  past(302, 'Harbour Desk', 44, { buyer, seller: demo, amount: new Big(80) })
  past(301, 'Harbour Desk', 130, { coin: 'BTC', amount: new Big('0.004'), price: new Big(59_120) })
}
