import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { move, type Person } from '../../people.ts'
import { p2pOf } from './p2pEngine.ts'
import { newMethod } from './p2pTraders.ts'

const MERCHANT = 'harbour.desk@norvanta.example'

/** For tests: an order between two people, and what staff do about it. */
export default function p2pStaff(exchange: Exchange): void {
  const p2p = p2pOf(exchange)
  const orderOf = (number: unknown) => {
    const order = p2p.orders.find((one) => one.number === number)
    if (!order) throw refuse(404, `No order ${String(number)}`)
    return order
  }

  /** 100 USDT for euros, to be paid. The demo account buys from a merchant, unless other e-mails are named. */
  exchange.control('p2p-trade', ({ buyer = exchange.demo.email, seller = MERCHANT, status = 0 }) => {
    const [to, from] = [buyer, seller].map((email) => exchange.people.byEmail(String(email))!) as [
      Person,
      Person,
    ]
    const isMerchant = ({ email }: Person) => email === MERCHANT
    const owner = isMerchant(from) ? from : to
    const ad = p2p.ads.find(
      (one) => one.owner === owner && one.sells === (owner === from) && one.fiat === 'EUR',
    )!
    const account = { accountName: 'Iris Calder', accountNumber: 'gb29 0001', bankName: 'Harbour Savings' }
    const method = isMerchant(from) ? ad.methods[0] : newMethod(p2p, from, exchange.now(), account)
    if (!isMerchant(from)) move(from, 'funding', 'USDT', 100, { kind: 'ADJUSTMENT' })
    const taker = owner === from ? to : from
    const order = p2p.openOrder({ ad, taker, amount: new Big(100), method })
    order.status = status === 1 ? 1 : 0
    return order.number
  })

  exchange.control('p2p-freeze', ({ order: number, reason = '', on = true }) => {
    const order = orderOf(number)
    if (on === true) order.frozen = String(reason)
    else delete order.frozen
    p2p.note(order, on === true ? 'ADMIN_FREEZE' : 'ADMIN_UNFREEZE')
  })

  /** The buyer wants to cancel, or the money back; or the seller offers that. */
  exchange.control('p2p-request', ({ order: number, by = 'buyer' }) => {
    const order = orderOf(number)
    order.request = { by: by === 'seller' ? order.seller : order.buyer, reason: '' }
  })

  /** Staff decide an appeal. `then`, "release" or "refund", also ends the order if it is still open. */
  exchange.control('p2p-decide', ({ order: number, status = 'RESOLVED', note = '', then }) => {
    const order = orderOf(number)
    const appeal = p2p.openAppeal(order)
    if (!appeal) throw refuse(500, 'Nothing to decide')
    appeal.status = status as typeof appeal.status
    appeal.adminNote = String(note)
    if (status === 'REVIEWING') return
    appeal.decidedAt = exchange.now()
    p2p.note(order, 'DISPUTE_RESOLVED')
    if (!p2p.isOpen(order)) return
    if (then === 'release') p2p.complete(order)
    if (then === 'refund') p2p.cancel(order, 'Decided by the exchange', 'REFUNDED')
  })

  /** The seller changes the account that money goes to. `live`: the app is told the account as it is now. */
  exchange.control('p2p-account', ({ order: number, live = false, ...changes }) => {
    const order = orderOf(number)
    const method = order.payTo?.method
    if (method) Object.assign(method, changes, { changedAt: exchange.now() + 1 })
    order.tellsLiveAccount = live === true
  })

  /** Minutes of the payment window that are left. */
  exchange.control('p2p-window', ({ order: number, minutes = 0 }) => {
    orderOf(number).payUntil = exchange.now() + Number(minutes) * 60_000
  })
}
