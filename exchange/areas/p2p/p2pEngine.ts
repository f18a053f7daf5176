import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { move, type Person } from '../../people.ts'
import type { Ad, Appeal, Order, PaymentMethod, Trader } from './p2pRecords.ts'
import { fiatRates, seedMarket, type Market } from './p2pTraders.ts'

/** An order that nobody pays is not cancelled the very second its time is up. */
const GRACE_MS = 60_000
const all = new WeakMap<Exchange, P2pEngine>()
export type P2pEngine = ReturnType<typeof openP2p>

/** The one P2P market of this exchange. */
export function p2pOf(exchange: Exchange): P2pEngine {
  const engine = all.get(exchange) ?? openP2p(exchange)
  all.set(exchange, engine)
  return engine
}

export interface Wish {
  ad: Ad
  taker: Person
  /** In the coin. */
  amount: Big
  /** One of the seller's accounts: of the ad when it sells, of the taker otherwise. */
  method?: PaymentMethod | undefined
  /** The price that the taker has seen; refused when it has moved by more than half a percent. */
  expectedPrice?: Big | undefined
}

function openP2p(exchange: Exchange) {
  let numbers = 700
  const orders: Order[] = []
  const appeals: Appeal[] = []
  const market: Market = { traders: [], methods: [], ads: [], number: () => ++numbers }
  seedMarket(exchange, market)

  function traderOf(person: Person): Trader {
    const known = market.traders.find((trader) => trader.person === person)
    if (known) return known
    const trader: Trader = {
      person,
      publicId: `TR${person.id}Q`,
      name: person.email.split('@')[0] || `Trader ${person.id}`,
      avatar: '',
      isOnline: true,
      registeredDays: person.newcomer ? 0 : 400,
      past: { trades: 0, completed: 0, releaseSeconds: 0, paySeconds: 0 },
      ratings: [],
      blocked: [],
    }
    market.traders.push(trader)
    return trader
  }

  /** Fiat for one coin at this moment. */
  function priceOf(ad: Ad): Big {
    if (ad.floatRatio === undefined) return ad.price
    const worth = exchange.prices.of(ad.coin) * (fiatRates[ad.fiat] ?? 1)
    return new Big((worth * (1 + ad.floatRatio / 100)).toFixed(2))
  }

  const hasBlocked = (one: Person, other: Person) =>
    traderOf(one).blocked.some(({ person }) => person === other)

  const note = (order: Order, type: string, by?: Person, detail = '') =>
    void order.events.push({ id: ++numbers, type, ...(by && { by }), detail, at: exchange.now() })
  /** `from` is missing for what the exchange itself says. */
  const say = (order: Order, text: string, from?: Person, picture?: string) => {
    const message = {
      id: ++numbers,
      text,
      isRead: false,
      at: exchange.now(),
      ...(from && { from, to: from === order.buyer ? order.seller : order.buyer }),
      ...(picture && { picture }),
    }
    order.messages.push(message)
    return message
  }

  /** Takes the coins out of the seller's funding wallet until they are released or given back. */
  function openOrder({ ad, taker, amount, method, expectedPrice }: Wish): Order {
    const price = priceOf(ad)
    const fiatAmount = amount.times(price).round(2)
    if (ad.owner === taker) throw refuse(500, 'You cannot trade with your own ad')
    if (ad.isDeleted || !ad.isOnline) throw refuse(500, 'This ad is offline')
    if (hasBlocked(ad.owner, taker) || hasBlocked(taker, ad.owner))
      throw refuse(500, 'You cannot trade with this user')
    if (expectedPrice && expectedPrice.minus(price).abs().div(price).gt(0.005))
      throw refuse(409, 'The price has changed', { code: 'PRICE_MOVED', price: price.toFixed() })
    if (amount.lte(0)) throw refuse(400, 'Invalid amount')
    if (amount.gt(ad.surplus)) throw refuse(500, 'The ad has not enough left')
    if (ad.min.gt(0) && fiatAmount.lt(ad.min)) throw refuse(500, 'Below the minimum of this ad')
    if (ad.max.gt(0) && fiatAmount.gt(ad.max)) throw refuse(500, 'Above the maximum of this ad')
    const [seller, buyer] = ad.sells ? [ad.owner, taker] : [taker, ad.owner]
    if (method && method.owner !== seller) throw refuse(400, "This is not the seller's account")
    const id = ++numbers
    const number = `P2P-${20_000 + id}`
    const isHeld = ad.isBacked === true && seller === ad.owner
    if (!isHeld && !move(seller, 'funding', ad.coin, amount.neg(), { kind: 'P2P_AMOUNT_LOCK', number }))
      throw refuse(500, seller === taker ? 'Insufficient balance' : 'The seller has not enough left')
    ad.surplus = ad.surplus.minus(amount)
    const at = exchange.now()
    const order: Order = {
      ...{ id, number, ad, buyer, seller, amount, price, fiatAmount, at },
      coin: ad.coin,
      fiat: ad.fiat,
      status: 0,
      payUntil: at + ad.dealTime * 60_000,
      ...(method && { payTo: { method, asAgreed: { ...method } } }),
      isPaying: false,
      cancelReason: '',
      proofs: [],
      ratedBy: [],
      messages: [],
      events: [],
    }
    orders.push(order)
    note(order, 'CREATED', taker)
    if (ad.autoReply) say(order, ad.autoReply, ad.owner)
    return order
  }

  /** The coins go to the buyer. */
  function complete(order: Order, by?: Person): void {
    const reason = { kind: 'P2P_BUY', number: order.number }
    move(order.buyer, 'funding', order.coin, order.amount, reason)
    order.status = 8
    delete order.request
    note(order, 'RELEASED', by)
    note(order, 'COMPLETED')
  }
  /** The coins go back to the seller, or to the ad that they were taken for. */
  function cancel(order: Order, reason: string, label?: Order['label']): void {
    const { isBacked, isDeleted } = order.ad
    if (!isBacked || isDeleted || order.seller !== order.ad.owner)
      move(order.seller, 'funding', order.coin, order.amount, {
        kind: 'P2P_AMOUNT_RELEASE',
        number: order.number,
      })
    order.ad.surplus = order.ad.surplus.plus(order.amount)
    order.status = 7
    order.cancelReason = reason
    if (label) order.label = label
    delete order.request
    note(order, label === 'EXPIRED' ? label : 'CANCEL')
  }

  const isOpen = ({ status }: Order) => status < 2
  const openAppeal = (order: Order) =>
    appeals.find((appeal) => appeal.order === order && ['PENDING', 'REVIEWING'].includes(appeal.status))

  function step(): void {
    for (const order of orders) {
      const isLate = order.status === 0 && exchange.now() > order.payUntil + GRACE_MS
      if (isLate && !order.isPaying && order.frozen === undefined && !openAppeal(order))
        cancel(order, 'Not paid in time', 'EXPIRED')
    }
  }

  /** An order by its number or id; only its two parties get it. */
  function orderOf(person: Person, { orderId, orderNo }: Record<string, string | undefined>): Order {
    const found = orders.find(({ id, number }) => (orderId ? String(id) === orderId : number === orderNo))
    if (!found || (found.buyer !== person && found.seller !== person)) throw refuse(404, 'Order not found')
    return found
  }

  return {
    ...market,
    orders,
    appeals,
    traderOf,
    priceOf,
    hasBlocked,
    openOrder,
    complete,
    cancel,
    isOpen,
    openAppeal,
    note,
    say,
    step,
    orderOf,
    /** As `orderOf`, for what can't be done while the order is frozen, under appeal or waits for an answer. */
    running(
      person: Person,
      key: Record<string, string | undefined>,
      status?: Order['status'],
      party?: 'buyer' | 'seller',
    ): Order {
      const order = orderOf(person, key)
      if (order.frozen !== undefined) throw refuse(500, 'This order is frozen')
      if (order.request) throw refuse(500, 'A request waits for an answer')
      if (openAppeal(order)) throw refuse(500, 'This order is under appeal')
      const isRight = status === undefined ? isOpen(order) : order.status === status
      if (!isRight) throw refuse(500, 'The order is no longer in this state')
      if (party && order[party] !== person) throw refuse(500, `Only the ${party} can do that`)
      return order
    },
    /** Whoever has the order open has read what the other wrote. */
    lookedAt(order: Order, person: Person): void {
      for (const message of order.messages) if (message.to === person) message.isRead = true
    },
    /** Completed trades with this person, before the exchange was opened and since. */
    tradesOf: (person: Person) =>
      traderOf(person).past.completed +
      orders.filter(({ status, buyer, seller }) => status === 8 && [buyer, seller].includes(person)).length,
  }
}
