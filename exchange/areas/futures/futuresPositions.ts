/*
 * Lists open positions and changes them: closing in whole or in part, new take-profit and
 * stop-loss levels, added margin and reversal. Cross positions are addressed by contract and
 * direction and are grouped anew for each request, while single tickets are addressed by their id.
 * Either way the tickets reached are the engine's own objects, so a change to one takes effect
 * directly. The only state kept here is the count of closings that shall fall short and the
 * request ids already carried out.
 */
import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import type { Person } from '../../people.ts'
import { readSum } from '../../sums.ts'
import type { Position, Ticket } from './futuresEngine.ts'
import { liquidationPrice, profitOf, smaller, valueOf } from './futuresRules.ts'

/** Open positions, and everything that changes them. */
export default function futuresPositions(exchange: Exchange): void {
  const { futures } = exchange
  /** How many of the next closings will fill only half. */
  let failing = 0

  function ticketOf(person: Person, id: string | undefined): Ticket {
    // Searching among the person's own tickets gives the same refusal for a closed ticket, an
    // unknown id and one that belongs to somebody else.
    const ticket = futures.tickets.find((one) => one.person === person && String(one.id) === id)
    if (!ticket) throw refuse(500, 'This position is closed.')
    return ticket
  }
  function nettedOf(person: Person, form: Record<string, string>): Position {
    // Contract and direction are enough to find one position, because the engine merges all cross
    // tickets that share them.
    const position = futures
      .positions(person)
      .find(
        (one) =>
          !one.isolated &&
          String(one.contract.id) === form.contractId &&
          String(one.direction) === form.direction,
      )
    if (!position) throw refuse(500, 'This position is closed.')
    return position
  }

  exchange.get('/tx/futures-close/positions-netted', { session: 'needed' }, ({ person }) => ({
    content: futures
      .positions(person)
      .filter(({ isolated }) => !isolated)
      .map(nettedRow),
  }))
  exchange.post(
    '/tx/futures/position-list',
    { session: 'needed', form: ['contractCoinId', 'pageNo', 'pageSize'] },
    ({ person, form }) => {
      const mine = futures.tickets.filter((ticket) => ticket.person === person)
      return { records: pageOf(mine, form).map(ticketRow) }
    },
  )

  function nettedRow(position: Position) {
    // The leverage shown is worked back from the sums, as the tickets may differ: a value of 5000
    // on a margin of 250 gives 20. Added margin is left out of it.
    const { contract, direction, tickets, volume, openPrice, margin, added, liquidatedAt } = position
    const mark = futures.markOf(contract)
    const profit = profitOf(position, mark)
    // A group has at least one ticket, and the oldest lends the position its id and its opening
    // time.
    const [first] = tickets
    const openFee = tickets.reduce((sum, one) => sum.plus(one.openFee), new Big(0))
    return {
      id: first!.id,
      netted: true,
      contractId: contract.id,
      symbol: contract.coin,
      pairSymbol: contract.symbol,
      direction: String(direction),
      // A sum of floats: 0.1 and 0.7 are 0.7999999999999999.
      volume: tickets.reduce((sum, one) => sum + one.volume.toNumber(), 0),
      openPrice: openPrice.toFixed(),
      principalAmount: margin.toFixed(),
      addedMargin: added.toNumber(),
      leverage: valueOf(contract, volume, openPrice).div(margin).round(0).toNumber(),
      patterns: 0,
      type: contract.isInverse ? 1 : 0,
      settleCoin: contract.settle,
      liquidationPrice: liquidatedAt?.toFixed() ?? null,
      liquidationPriceKind: 'CROSS_ESTIMATE',
      unrealizedPnl: profit.toFixed(8),
      realizedPnl: openFee.times(-1).toFixed(8),
      createTime: first!.openedAt,
      orderIds: tickets.map(({ id }) => id),
      tpSlLegs: tickets.map(legOf),
    }
  }

  function ticketRow(ticket: Ticket) {
    // The liquidation price counts only this ticket's own and added margin, even for a cross
    // ticket. The netted row differs, since there the engine includes the shared balance.
    const { id, contract, direction, volume, openPrice, margin, added, isolated } = ticket
    const mark = futures.markOf(contract)
    return {
      id,
      contractId: String(contract.id),
      symbol: contract.coin,
      direction,
      volume: volume.toNumber(),
      averagePrice: openPrice.toFixed(),
      principalAmount: margin.toFixed(),
      added_margin: added.toFixed(),
      leverage: String(ticket.leverage),
      patterns: isolated ? 1 : 0,
      marginModel: isolated ? '1' : 0,
      // The type of the order that opened it.
      type: { market: 0, limit: 1, stop: 2 }[ticket.type],
      settleCoin: contract.settle,
      liquidationPrice: liquidationPrice(ticket, margin.plus(added))?.toFixed() ?? '',
      profitAndLoss: profitOf(ticket, mark).toFixed(8),
      fee: ticket.openFee.toFixed(),
      time: String(ticket.openedAt),
      tpSlLegs: [legOf(ticket)],
    }
  }
  // A missing take-profit is the string '0' but a missing stop-loss is null, and set levels differ
  // in the same way: one is text, the other a number.
  const legOf = ({ id, volume, takeProfit, stopLoss }: Ticket) => ({
    orderId: id,
    volume: volume.toFixed(),
    tp: takeProfit?.toFixed() ?? '0',
    sl: stopLoss?.toNumber() ?? null,
  })

  exchange.post('/tx/futures-close/close', { session: 'needed', form: ['orderId'] }, ({ person, form }) => {
    futures.close(ticketOf(person, form.orderId))
  })
  exchange.post(
    '/tx/futures-close/partial',
    { session: 'needed', form: ['orderId', 'volume'] },
    ({ person, form }) => {
      const ticket = ticketOf(person, form.orderId)
      // The ticket is passed on too, because the volume is checked against its contract and cut to
      // what it holds.
      futures.close(ticket, volumeOf(ticket, form.volume))
    },
  )

  const closeNetted = (position: Position, volume: Big) => {
    // Each closing of a cross position uses up one planned failure, whether it was meant to be
    // whole or partial.
    const fails = failing > 0
    if (fails) failing--
    // When it falls short, half is closed: 0.25 becomes 0.125. Contracts stay whole and a half
    // rounds up, so of 3 contracts 2 are closed.
    futures.closeFrom(
      position.tickets,
      fails ? volume.div(2).round(position.contract.isInverse ? 0 : 8) : volume,
    )
    return { fillsFailed: fails ? '1' : 0 }
  }
  exchange.post(
    '/tx/futures-close/close-position',
    { session: 'needed', form: ['contractId', 'direction'] },
    ({ person, form }) => {
      const position = nettedOf(person, form)
      return closeNetted(position, position.volume)
    },
  )
  exchange.post(
    '/tx/futures-close/partial-position',
    { session: 'needed', form: ['contractId', 'direction', 'volume'] },
    ({ person, form }) => {
      const position = nettedOf(person, form)
      return closeNetted(position, volumeOf(position, form.volume))
    },
  )
  /** Lets the next closings of cross positions fill only half: { times }. */
  exchange.control('futures-fills-fail', ({ times = 1 }) => void (failing = Number(times)))

  exchange.post(
    '/tx/futures/reset-tpsl',
    { session: 'needed', form: ['orderId', 'tp', 'sl'] },
    ({ person, form }) => {
      const ticket = ticketOf(person, form.orderId)
      // A zero or an empty field clears the level, and any other text must be a readable sum.
      const level = (name: 'tp' | 'sl') => (Number(form[name]) === 0 ? undefined : readSum(form[name], name))
      // Both levels are replaced together, so a client that changes one must send the other again
      // or lose it.
      Object.assign(ticket, { takeProfit: level('tp'), stopLoss: level('sl') })
    },
  )

  // Request ids whose change has been made. Adding and reducing share this set, so an id used for
  // one is also spent for the other.
  const done = new Set<string>()
  const adjust = (name: string, change: (ticket: Ticket, amount: Big) => void) =>
    exchange.post(
      `/tx/futures/${name}`,
      { session: 'needed', form: ['orderId', 'amount', 'reqId'] },
      ({ person, form }) => {
        const ticket = ticketOf(person, form.orderId)
        const amount = readSum(form.amount)
        if (!ticket.isolated) throw refuse(500, 'Only isolated positions have a margin of their own')
        if (!form.reqId) throw refuse(400, 'reqId is empty')
        // Sent again after a lost answer: it is done already.
        if (done.has(form.reqId)) return
        change(ticket, amount)
        // Noted only after the change went through; a refusal throws before this line, so the same
        // id can be tried again.
        done.add(form.reqId)
      },
    )
  adjust('add-margin', (ticket, amount) => {
    // Freezing may be refused, so it comes before the ticket is changed. Otherwise the ticket
    // would show margin that nobody paid.
    futures.lock(ticket, amount, 'SWAP_OPEN_PRINCIPAL', ticket.id)
    ticket.added = ticket.added.plus(amount)
  })
  adjust('reduce-margin', (ticket, amount) => {
    // The margin from the opening stays until the ticket closes: with 250 at the opening and 40
    // added, at most 40 can be taken back.
    if (amount.gt(ticket.added)) throw refuse(500, 'Only added margin can be taken back')
    futures.release(ticket, amount, 'SWAP_CLOSE_PRINCIPAL', ticket.id)
    ticket.added = ticket.added.minus(amount)
  })

  exchange.post(
    '/tx/futures/reverse',
    { session: 'needed', form: ['orderId?', 'contractId?', 'direction?'] },
    ({ person, form, request }) => {
      if (request.headers['x-order-source'] !== 'mobile') throw refuse(400, 'X-Order-Source is missing')
      // An order id reverses that one ticket; without it the whole cross position of the contract
      // and direction is taken.
      const tickets = form.orderId ? [ticketOf(person, form.orderId)] : nettedOf(person, form).tickets
      const [first] = tickets
      // Must be summed before the closing, which brings the volume of each ticket down to zero.
      const volume = tickets.reduce((sum, one) => sum.plus(one.volume), new Big(0))
      futures.closeFrom(tickets, volume)
      const direction = first!.direction === 0 ? 1 : 0
      // The closing stands even if the new ticket is refused, for example because a loss has left
      // too little for its margin. The client then gets the reason in a normal answer instead of
      // an error.
      try {
        const { contract, isolated, leverage } = first!
        const { id } = futures.open({
          person,
          contract,
          isolated,
          leverage,
          direction,
          volume,
          type: 'market',
        })
        return { opened: true, newOrderId: id }
      } catch (failure) {
        return { opened: false, reason: (failure as Error).message }
      }
    },
  )
}

/** The volume to close: no more than is open, and whole contracts only. */
function volumeOf({ contract, volume }: Position | Ticket, text: string | undefined): Big {
  // Asking for 5 when 3 are open gives 3. The check for whole contracts comes before that cut, so
  // 3.5 is refused and not reduced.
  const wanted = readSum(text, 'volume')
  if (contract.isInverse && !wanted.eq(wanted.round(0))) throw refuse(500, 'Contracts are traded whole')
  return smaller(wanted, volume)
}
