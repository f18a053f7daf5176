/*
 * Keeps all open tickets, waiting orders and closings in memory and moves the money that belongs
 * to them. A wish enters through `place`, which either opens a ticket at once or stores an order
 * with its margin and fee frozen. Closing and liquidation both end in `book`, which frees the
 * margin, settles the result and records a closing. Positions are not stored: they are grouped
 * from the tickets on each request. Waiting orders, liquidations, take-profits and stop-losses act
 * only when `step` is called, so a price change alone has no effect on them.
 */
import Big from 'big.js'
import { balanceOf, freeze, move, writeDown, type Person } from '../../people.ts'
import type { Prices } from '../../prices.ts'
import { Refusal, refuse } from '../../refusal.ts'
import { listContracts, type Contract } from './futuresContracts.ts'
import {
  averagePrice,
  feeOf,
  liquidationPrice,
  profitOf,
  smaller,
  valueOf,
  type Direction,
  type Holding,
} from './futuresRules.ts'

export interface FuturesWish {
  person: Person
  contract: Contract
  direction: Direction
  type: 'market' | 'limit' | 'stop'
  isolated: boolean
  leverage: number
  /** Coins, or contracts when coin-margined. */
  volume: Big
  /**
   * The limit price. An order that waits must have this or a trigger, since its cost is worked out
   * from one of them.
   */
  price?: Big | undefined
  trigger?: Big | undefined
  takeProfit?: Big | undefined
  stopLoss?: Big | undefined
}
/** An order that waits, or has waited. */
export interface Entrust extends FuturesWish {
  id: number
  status: 'open' | 'filled' | 'cancelled'
  /** Margin and fee that are put aside for it. */
  locked: Big
  /** For a stop order: whether it waits for the price to rise, not to fall. */
  waitsForRise: boolean
  createdAt: number
}
/** What one filled order holds. */
export interface Ticket extends FuturesWish, Holding {
  id: number
  /**
   * Frozen when the ticket opens; `added` is frozen later, on request, and kept apart so that it
   * alone can be taken back.
   */
  margin: Big
  added: Big
  openFee: Big
  openedAt: number
}
/** The cross tickets of a contract and side together, or one isolated ticket. */
export interface Position extends Holding {
  person: Person
  isolated: boolean
  tickets: Ticket[]
  margin: Big
  added: Big
  /**
   * Filled in only after all positions are built, because a cross position's limit depends on its
   * neighbours.
   */
  liquidatedAt: Big | undefined
}
/** One closing, of a ticket or of a part of it, with that part as it was. */
export interface Closing {
  /**
   * Drawn from the same counter as orders and tickets, so it differs from the id of the ticket
   * that was closed.
   */
  id: number
  ticket: Ticket
  price: Big
  profit: Big
  fee: Big
  kind: 'full' | 'partial' | 'liquidated'
  at: number
}

export type FuturesEngine = ReturnType<typeof openFuturesEngine>

const zero = new Big(0)
const ownerOf = (one: Ticket | Entrust | Closing) => ('ticket' in one ? one.ticket.person : one.person)

/** Futures against the exchange itself: orders fill at the mark price, give or take a spread. */
export function openFuturesEngine(exchange: { prices: Prices; now(): number }) {
  const { prices } = exchange
  const contracts = listContracts()
  const tickets: Ticket[] = []
  const entrusts: Entrust[] = []
  const closings: Closing[] = []
  // Lower numbers belong to the demo account's past: see `futuresPast.ts`.
  let numbers = 7100

  // The mark lies a hundredth of a per cent above the plain price: 50000 gives 50005.
  const markOf = ({ coin }: Contract) => new Big(prices.of(coin)).times(1.0001).round(10)

  /** Where a market order fills. */
  function entryOf(contract: Contract, direction: Direction): Big {
    const mark = markOf(contract)
    // With type 1 the spread is a share: 0.0002 of a mark of 50005 is 10.001, so a long fills at
    // 50015.001 and a short at 49994.999. With type 0 it is added or taken off as it is.
    const distance = contract.spreadType === 1 ? mark.times(contract.spread) : new Big(contract.spread)
    return mark.plus(distance.times(direction === 0 ? 1 : -1)).round(10)
  }

  function costOf({ contract, volume, leverage }: FuturesWish, price: Big) {
    // The margin is rounded down to 8 decimals, while the fee is taken from the whole value,
    // whatever the leverage.
    const value = valueOf(contract, volume, price)
    return { value, margin: value.div(leverage).round(8, Big.roundDown), fee: feeOf(value) }
  }

  function lock({ person, contract }: FuturesWish, amount: Big, kind: string, number: number): void {
    // Freezing comes first and may fail; the ledger line is written only once the money has been
    // put aside.
    if (!freeze(person, 'futures', contract.settle, amount)) throw refuse(500, 'Insufficient margin balance')
    writeDown(person, 'futures', contract.settle, amount.times(-1), { kind, number })
  }
  function release({ person, contract }: FuturesWish, amount: Big, kind: string, number: number): void {
    // Without this, nothing frozen would still leave an empty line in the ledger.
    if (amount.lte(0)) return
    freeze(person, 'futures', contract.settle, amount.times(-1))
    writeDown(person, 'futures', contract.settle, amount, { kind, number })
  }
  /** Nobody can lose more than is there. */
  function settle({ person, contract }: FuturesWish, amount: Big, kind: string, number: number): void {
    const { available } = balanceOf(person, 'futures', contract.settle)
    // A loss of 120 with 80 available takes 80, so the balance ends at zero and not below. Gains
    // pass unchanged.
    const change = amount.lt(0) ? smaller(amount.times(-1), available).times(-1) : amount
    if (!change.eq(0)) move(person, 'futures', contract.settle, change, { kind, number })
  }

  // `step` hands in the waiting order's id, so the ticket keeps the number the person was given.
  // Other callers leave it out and get a new one.
  function open(wish: FuturesWish, price = entryOf(wish.contract, wish.direction), id = ++numbers): Ticket {
    const { margin, fee } = costOf(wish, price)
    const { available } = balanceOf(wish.person, 'futures', wish.contract.settle)
    // Margin and fee are checked together before either is taken. `settle` would otherwise cut the
    // fee down silently to whatever the margin had left.
    if (available.lt(margin.plus(fee))) throw refuse(500, 'Insufficient margin balance')
    lock(wish, margin, 'SWAP_OPEN_PRINCIPAL', id)
    settle(wish, fee.times(-1), 'SWAP_OPEN_FEE', id)
    const ticket: Ticket = {
      ...wish,
      id,
      openPrice: price,
      margin,
      added: zero,
      openFee: fee,
      openedAt: exchange.now(),
    }
    tickets.push(ticket)
    return ticket
  }

  // For direction 0 the price has come when the mark is at or below it, for direction 1 when at or
  // above it. Entries, liquidations and stop-losses use it with the trade's own direction,
  // take-profits with the opposite one.
  const hasCome = (price: Big, direction: Direction, mark: Big) =>
    direction === 0 ? mark.lte(price) : mark.gte(price)

  /** Fills an order at once, or lets it wait with its money put aside. */
  function place(wish: FuturesWish): Ticket | Entrust {
    const entry = entryOf(wish.contract, wish.direction)
    // A limit that the market already meets fills at the market's entry, not at its own price: a
    // long with limit 51000 and an entry of 50015.001 opens at 50015.001.
    if (wish.type === 'market' || (wish.price && hasCome(wish.price, wish.direction, entry)))
      return open(wish, entry)
    // A limit order is reckoned at its price, a stop order at its trigger, since its real entry is
    // not known yet.
    const { margin, fee } = costOf(wish, (wish.price ?? wish.trigger)!)
    const entrust: Entrust = {
      ...wish,
      id: ++numbers,
      status: 'open',
      locked: margin.plus(fee),
      waitsForRise: wish.trigger?.gt(markOf(wish.contract)) ?? false,
      createdAt: exchange.now(),
    }
    lock(wish, entrust.locked, 'SWAP_OPEN_PRINCIPAL', entrust.id)
    entrusts.push(entrust)
    return entrust
  }

  // Frees the money without looking at the status, so callers must make sure the order is still
  // open; a second call would release the same sum twice.
  function end(entrust: Entrust, status: 'filled' | 'cancelled'): void {
    release(entrust, entrust.locked, 'SWAP_CANCEL_REFUND', entrust.id)
    entrust.status = status
  }

  function close(ticket: Ticket, wanted = ticket.volume, price = markOf(ticket.contract)): Closing {
    // Asking for more than the ticket holds closes the whole of it.
    const volume = smaller(wanted, ticket.volume)
    const isWhole = volume.eq(ticket.volume)
    // A part takes its share rounded down, and the rest stays on the ticket: closing 1 of 3 with a
    // margin of 10 frees 3.33333333 and leaves 6.66666667. A whole closing takes the sums as they
    // are, so no remainder is stranded.
    const share = (sum: Big) => (isWhole ? sum : sum.times(volume).div(ticket.volume).round(8, Big.roundDown))
    // The copy is what the closing keeps. The ticket itself shrinks below, so a closing that
    // pointed to it would lose its volume and margin.
    const part: Ticket = {
      ...ticket,
      volume,
      margin: share(ticket.margin),
      added: share(ticket.added),
      openFee: share(ticket.openFee),
    }
    const fee = feeOf(valueOf(ticket.contract, volume, price))
    const closing = book(part, price, profitOf(part, price), fee, isWhole ? 'full' : 'partial')
    for (const sum of ['volume', 'margin', 'added', 'openFee'] as const)
      ticket[sum] = ticket[sum].minus(part[sum])
    if (isWhole) tickets.splice(tickets.indexOf(ticket), 1)
    return closing
  }

  /** Takes the whole margin; from a cross account also what was lost beyond it. */
  function liquidate({ tickets: all }: Position): void {
    // This list belongs to the position and is separate from the engine's `tickets`, so removing
    // from the latter does not disturb the loop.
    for (const ticket of all) {
      const price = markOf(ticket.contract)
      const margin = ticket.margin.plus(ticket.added).times(-1)
      // Both figures are negative, and the smaller is the larger loss: with a margin of 100 and a
      // loss of 130, a cross ticket pays 130 and an isolated one 100.
      const loss = ticket.isolated ? margin : smaller(margin, profitOf(ticket, price))
      book(ticket, price, loss, zero, 'liquidated')
      tickets.splice(tickets.indexOf(ticket), 1)
    }
  }

  function book(part: Ticket, price: Big, profit: Big, fee: Big, kind: Closing['kind']): Closing {
    // The margin has to be freed before the loss is settled, because `settle` takes no more than
    // the available balance. The fee comes last, from what is left.
    release(part, part.margin.plus(part.added), 'SWAP_CLOSE_PRINCIPAL', part.id)
    settle(part, profit, profit.lt(0) ? 'CONTRACT_LOSS' : 'CONTRACT_PROFIT', part.id)
    settle(part, fee.times(-1), 'SWAP_CLOSE_FEE', part.id)
    const closing = { id: ++numbers, ticket: part, price, profit, fee, kind, at: exchange.now() }
    closings.push(closing)
    return closing
  }

  /** Closes this much, the oldest tickets first. */
  function closeFrom(from: readonly Ticket[], volume: Big): Closing[] {
    let rest = volume
    // With tickets of 0.15 and 0.1, a volume of 0.2 closes the first whole and 0.05 of the second.
    // The list is copied because `close` removes tickets from the engine's own list, which may be
    // the one passed in.
    return [...from].flatMap((ticket) => {
      if (rest.lte(0)) return []
      const closing = close(ticket, rest)
      // Counts what was really closed, read from the closing's copy, as the ticket has already
      // shrunk.
      rest = rest.minus(closing.ticket.volume)
      return closing
    })
  }

  function positions(person?: Person): Position[] {
    const groups = new Map<string, Ticket[]>()
    for (const ticket of tickets) {
      if (person && ticket.person !== person) continue
      const { contract, direction, isolated, id } = ticket
      // An isolated ticket forms a group of its own by its id; cross tickets meet by person,
      // contract and direction. Groups keep the order of the tickets, so the first of each is the
      // oldest.
      const key = isolated ? `${id}` : `${ticket.person.id} ${contract.id} ${direction}`
      groups.set(key, [...(groups.get(key) ?? []), ticket])
    }
    const sum = (group: Ticket[], read: (ticket: Ticket) => Big) =>
      group.reduce((total, ticket) => total.plus(read(ticket)), zero)
    const all = [...groups.values()].map((group): Position => {
      const { person: owner, contract, direction, isolated } = group[0]!
      return {
        person: owner,
        contract,
        direction,
        isolated,
        tickets: group,
        volume: sum(group, (one) => one.volume),
        openPrice: averagePrice(group),
        margin: sum(group, (one) => one.margin),
        added: sum(group, (one) => one.added),
        liquidatedAt: undefined,
      }
    })
    // Needs a second pass: the margin behind a cross position includes the profit of the others,
    // so all of them must exist first.
    for (const position of all)
      position.liquidatedAt = liquidationPrice(position, marginBehind(position, all))
    return all
  }

  /** An isolated position has its own margin. Cross ones share theirs, the free balance and what others win or lose. */
  function marginBehind(position: Position, all: Position[]): Big {
    // The position's own profit counts as 0 here, since it changes with the very price being
    // sought; the others count at their current mark. Only positions settled in the same coin
    // share their money.
    const { person, contract, isolated, margin, added } = position
    if (isolated) return margin.plus(added)
    return all
      .filter((one) => one.person === person && !one.isolated && one.contract.settle === contract.settle)
      .reduce(
        (total, one) =>
          total
            .plus(one.margin)
            .plus(one.added)
            .plus(one === position ? 0 : profitOf(one, markOf(one.contract))),
        balanceOf(person, 'futures', contract.settle).available,
      )
  }

  /** What may leave the futures wallet: no money that open positions have lost, nor a reserve for their funding fee. */
  function withdrawable(person: Person, settle: string): Big {
    const open = tickets.filter((one) => one.person === person && one.contract.settle === settle)
    const profit = open.reduce((sum, one) => sum.plus(profitOf(one, markOf(one.contract))), zero)
    const { available } = balanceOf(person, 'futures', settle)
    // A loss is taken off, but a gain is not added. With 1000 available, a loss of 200 leaves 800,
    // of which 720 may go; a gain of 200 still allows only 900. Without open tickets all 1000 may
    // go.
    const free = profit.lt(0) ? available.plus(profit) : available
    return free.gt(0) ? free.times(open.length > 0 ? 0.9 : 1) : zero
  }

  function isDue({ contract, direction, price, trigger, waitsForRise }: Entrust): boolean {
    // A limit order is compared with the entry, spread included, and a stop order with the bare
    // mark.
    if (price) return hasCome(price, direction, entryOf(contract, direction))
    // Direction 1 in `hasCome` means at or above, which is what a stop waiting for a rise needs.
    return hasCome(trigger!, waitsForRise ? 1 : 0, markOf(contract))
  }

  return {
    contracts,
    tickets,
    entrusts,
    closings,
    markOf,
    entryOf,
    costOf,
    place,
    open,
    end,
    close,
    closeFrom,
    positions,
    withdrawable,
    lock,
    release,
    /** For tests that begin with nothing. */
    forget(person: Person) {
      for (const list of [tickets, entrusts, closings]) {
        // The lists are refilled in place because the engine hands them out directly; a new array
        // would leave their users with the old one.
        const others = (list as (Ticket | Entrust | Closing)[]).filter((one) => ownerOf(one) !== person)
        list.splice(0, list.length, ...(others as never[]))
      }
      // After the lists are emptied nothing needs the frozen money, so all of it goes back, in
      // each coin.
      for (const [coin, { frozen }] of person.balances.futures)
        freeze(person, 'futures', coin, frozen.times(-1))
    },
    /** One step of the market for everything that is open. */
    step() {
      for (const entrust of entrusts.filter(({ status }) => status === 'open')) {
        if (!isDue(entrust)) continue
        // The order's money must be freed first, since `open` checks and freezes the margin again
        // from the available balance.
        end(entrust, 'filled')
        try {
          // A limit order fills at its own price. A stop order has none, so the default applies
          // and it fills at the market's entry.
          open(entrust, entrust.price, entrust.id)
        } catch (error) {
          // If the money no longer suffices, the order ends as cancelled, and its frozen sum has
          // already been returned. Other errors are passed on.
          if (!(error instanceof Refusal)) throw error
          entrust.status = 'cancelled'
        }
      }
      if (tickets.length === 0) return
      // Liquidation prices are worked out once here, for all persons, and hold for the whole loop.
      for (const position of positions()) {
        const { contract, direction, liquidatedAt } = position
        const mark = markOf(contract)
        const against = direction === 0 ? 1 : 0
        // Liquidation goes before take-profit and stop-loss, and skips them, because its tickets
        // are already gone from the list.
        if (liquidatedAt && hasCome(liquidatedAt, direction, mark)) {
          liquidate(position)
          continue
        }
        for (const ticket of position.tickets) {
          const { takeProfit, stopLoss } = ticket
          if (
            (takeProfit && hasCome(takeProfit, against, mark)) ||
            (stopLoss && hasCome(stopLoss, direction, mark))
          )
            close(ticket)
        }
      }
    },
  }
}
