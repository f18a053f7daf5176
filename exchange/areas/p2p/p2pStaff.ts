import { refuse, type Exchange } from '../../exchange.ts'
import { p2pOf } from './p2pEngine.ts'

/** What staff do, for tests: freeze an order, decide an appeal, and the like. */
export default function p2pStaff(exchange: Exchange): void {
  const p2p = p2pOf(exchange)
  const orderOf = (number: unknown) => {
    const order = p2p.orders.find((one) => one.number === number)
    if (!order) throw refuse(404, `No order ${String(number)}`)
    return order
  }

  exchange.control('p2p-freeze', ({ order: number, reason = '', on = true }) => {
    const order = orderOf(number)
    if (on === true) order.frozen = String(reason)
    else delete order.frozen
    p2p.note(order, on === true ? 'ADMIN_FREEZE' : 'ADMIN_UNFREEZE')
  })

  /** `release` or `refund` also ends the order, where it is still open. */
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
