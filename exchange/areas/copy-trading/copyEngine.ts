import Big from 'big.js'
import type { Exchange } from '../../exchange.ts'
import type { Person } from '../../people.ts'
import { Refusal } from '../../refusal.ts'
import type { Closing, Entrust, FuturesWish, Ticket } from '../futures/futuresEngine.ts'
import { profitOf, smaller } from '../futures/futuresRules.ts'
import { accountOf, leadsOf, type Lead } from './leadTraders.ts'

/** Somebody copies a trader, or has stopped and still holds some of the positions. */
export interface Follow {
  id: number
  person: Person
  lead: Lead
  budget: Big
  perOrder: Big
  active: boolean
}
/** One order in a follower's account that a trader's order has led to. */
export interface Copy {
  /** Id of the follower's own order; its position has the same. */
  id: number
  follow: Follow
  /** Id of the trader's order. */
  source: number
  wish: FuturesWish
  margin: Big
  at: number
}

const zero = new Big(0)
const all = new WeakMap<Exchange, CopyEngine>()
export type CopyEngine = ReturnType<typeof openCopyEngine>

export function copiesOf(exchange: Exchange): CopyEngine {
  const engine = all.get(exchange) ?? openCopyEngine(exchange)
  all.set(exchange, engine)
  return engine
}

/** What a lead trader does with futures happens in the followers' accounts, too, as large as their budget allows. */
function openCopyEngine(exchange: Exchange) {
  const { futures } = exchange
  const leads = leadsOf(exchange)
  const follows: Follow[] = []
  const copies: Copy[] = []
  /** What was open of each order and position of the traders at the last step, by id. */
  const seen = new Map<number, Big>()
  let numbers = 300
  /** How many positions the exchange will fail to close. */
  let failing = 0

  const ticketOf = ({ id }: Copy) => futures.tickets.find((ticket) => ticket.id === id)
  const entrustOf = ({ id }: Copy) => futures.entrusts.find((one) => one.id === id && one.status === 'open')
  const closingsOf = ({ id }: Copy): Closing[] => futures.closings.filter(({ ticket }) => ticket.id === id)
  const isOpen = (copy: Copy) => ticketOf(copy) !== undefined || entrustOf(copy) !== undefined
  const of = (follow: Follow) => copies.filter((copy) => copy.follow === follow)
  const open = (follow: Follow) => of(follow).filter((copy) => ticketOf(copy) !== undefined)
  const sum = (from: readonly Copy[], read: (copy: Copy) => Big) =>
    from.reduce((total, copy) => total.plus(read(copy)), zero)

  const unrealized = (copy: Copy): Big => {
    const ticket = ticketOf(copy)
    return ticket ? profitOf(ticket, futures.markOf(ticket.contract)) : zero
  }
  const realized = (copy: Copy): Big =>
    closingsOf(copy).reduce((total, { profit }) => total.plus(profit), zero)

  function mirror(order: Ticket | Entrust, follow: Follow): void {
    const used = sum(of(follow).filter(isOpen), ({ margin }) => margin)
    const margin = smaller(follow.perOrder, follow.budget.minus(used))
    const price = order.price ?? order.trigger ?? futures.entryOf(order.contract, order.direction)
    if (margin.lt(1)) return
    const volume = margin.times(order.leverage).div(price).round(6, Big.roundDown)
    const { contract, direction, leverage, takeProfit, stopLoss } = order
    const waits = 'status' in order
    const wish: FuturesWish = {
      ...{ person: follow.person, contract, direction, leverage, takeProfit, stopLoss, volume },
      isolated: true,
      type: waits ? order.type : 'market',
      ...(waits && { price: order.price, trigger: order.trigger }),
    }
    try {
      const { id } = futures.place(wish)
      copies.push({ id, follow, source: order.id, wish, margin, at: exchange.now() })
    } catch (failure) {
      // Too little in the wallet: this one is left out.
      if (!(failure instanceof Refusal)) throw failure
    }
  }

  /** Looks at what the traders have done since the last time. */
  function step(): void {
    for (const lead of leads) {
      if (!lead.person || lead.status !== 1) continue
      const mine = (one: Ticket | Entrust) => one.person === lead.person
      const waiting = futures.entrusts.filter((one) => mine(one) && one.status === 'open')
      const held = futures.tickets.filter(mine)
      for (const order of [...waiting, ...held]) {
        if (!seen.has(order.id))
          for (const follow of follows) if (follow.lead === lead && follow.active) mirror(order, follow)
      }
      const now = new Map([...waiting, ...held].map((order) => [order.id, order.volume]))
      for (const copy of copies.filter(({ follow }) => follow.lead === lead)) {
        const left = now.get(copy.source) ?? zero
        const before = seen.get(copy.source) ?? left
        const entrust = entrustOf(copy)
        if (entrust && left.eq(0)) futures.end(entrust, 'cancelled')
        const ticket = ticketOf(copy)
        if (ticket && left.lt(before))
          futures.close(
            ticket,
            left.eq(0) ? ticket.volume : ticket.volume.times(before.minus(left)).div(before).round(8),
          )
      }
      for (const [id, volume] of now) seen.set(id, volume)
      for (const copy of copies)
        if (copy.follow.lead === lead && !now.has(copy.source)) seen.set(copy.source, zero)
    }
  }

  function closeAll(follow: Follow) {
    const held = open(follow)
    const closed = held.filter((copy) => {
      const fails = failing > 0
      if (fails) failing--
      else futures.close(ticketOf(copy)!)
      return !fails
    })
    return { closed: closed.length, failed: held.length - closed.length }
  }

  return {
    follows,
    copies,
    step,
    of,
    open,
    isOpen,
    ticketOf,
    closingsOf,
    unrealized,
    realized,
    sum,
    closeAll,
    failNext: (times: number) => void (failing = times),
    join(person: Person, lead: Lead, budget: Big, perOrder: Big): Follow {
      accountOf(exchange, lead)
      // Notes what the trader already holds, so that it isn't copied.
      step()
      const follow = { id: ++numbers, person, lead, budget, perOrder, active: true }
      follows.push(follow)
      return follow
    },
    /** New orders are no longer copied, and those that wait are taken back. */
    leave(follow: Follow): number {
      follow.active = false
      const waiting = of(follow).flatMap((copy) => entrustOf(copy) ?? [])
      for (const entrust of waiting) futures.end(entrust, 'cancelled')
      return waiting.length
    },
  }
}
