/*
 * Serves the follower's side of copy trading: lists of copied traders and copied orders, an
 * account overview, and the requests to join, leave and close. The state is in the copy engine,
 * and these handlers check the input, call the engine and shape its answers. A follow outlives the
 * end of copying while its positions are open, which is why the lists and the ways out both start
 * from `followsOf`. Most sums are worked out anew from the engine's copies on each request.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import { balanceOf, type Person } from '../../people.ts'
import { readSum } from '../../sums.ts'
import { copiesOf, type Copy, type Follow } from './copyEngine.ts'
import { leadsOf } from './leadTraders.ts'

/** Whom a person copies, what came of it, and the ways in and out. */
export default function copyTrading(exchange: Exchange): void {
  const { futures } = exchange
  const engine = copiesOf(exchange)
  const { sum, realized, unrealized } = engine

  /** A trader who is no longer copied stays on the list as long as copied positions are open. */
  const followsOf = (person: Person) =>
    engine.follows.filter((one) => one.person === person && (one.active || engine.open(one).length > 0))
  // Unlike `followsOf`, this takes in copies of follows that have ended and hold nothing more, so
  // old orders and their profits stay visible.
  const copiesOfPerson = (person: Person) => engine.copies.filter(({ follow }) => follow.person === person)

  const paged = { session: 'needed' as const, form: ['pageNo', 'pageSize'] }
  const page = (rows: unknown[], form: Record<string, string>) => ({
    content: pageOf(rows, form),
    total: String(rows.length),
  })

  // The engine appends new follows at the end, so turning the list round puts the newest first.
  // `toReversed` makes a copy and leaves the engine's order alone.
  exchange.post('/uc/my-trader-list', paged, ({ person, form }) =>
    page(followsOf(person).toReversed().map(followRow), form),
  )
  // The profit takes in closed and open copies alike and is set against the whole budget, not the
  // part in use: 5 won on a budget of 200 gives "2.5000".
  function followRow(follow: Follow) {
    const { id, lead, budget, active } = follow
    const mine = engine.of(follow)
    const profit = sum(mine, realized).plus(sum(mine, unrealized))
    return {
      id,
      traderId: String(lead.id),
      traderNickname: lead.nickname,
      allInvestAmount: budget.toFixed(),
      profit: profit.toFixed(4),
      profitRate: profit.div(budget).times(100).toFixed(4),
      status: active ? 1 : 0,
      ...(!active && { openCopies: engine.open(follow).length }),
    }
  }

  exchange.post('/uc/copy-trader/my-orders', paged, ({ person, form }) =>
    page(copiesOfPerson(person).toReversed().map(orderRow), form),
  )
  function orderRow(copy: Copy) {
    const { id, follow, wish, margin, at } = copy
    const ticket = engine.ticketOf(copy)
    const closings = engine.closingsOf(copy)
    const profit = unrealized(copy)
    // Over means neither an open position nor a waiting order. With closings it counts as closed,
    // without them as cancelled. A copy that was closed only in part has closings but is still
    // open, so both status fields stay 0.
    const isOver = !engine.isOpen(copy)
    return {
      id,
      traderNickname: follow.lead.nickname,
      symbol: wish.contract.symbol,
      direction: String(wish.direction),
      principalAmount: margin.toFixed(4),
      profitAndLoss: realized(copy).toFixed(4),
      isLiquidated: closings.some(({ kind }) => kind === 'liquidated') ? '1' : 0,
      closeStatus: isOver && closings.length > 0 ? 1 : 0,
      // 2: cancelled before it became a position.
      orderStatus: isOver && closings.length === 0 ? 2 : 0,
      createTime: String(at),
      ...(ticket && {
        unrealizedPnl: profit.toFixed(4),
        unrealizedPnlPct: profit.div(margin).times(100).toNumber(),
        markPrice: futures.markOf(wish.contract).toFixed(),
      }),
    }
  }

  exchange.post('/uc/copy-trader/account-overview', { session: 'needed' }, ({ person }) => {
    const follows = followsOf(person)
    const mine = copiesOfPerson(person)
    // Only copies with a position count here; orders that still wait for their price don't. The
    // engine looks the ticket up each time, so the `!` in the next line rests on this filter.
    const open = mine.filter((copy) => engine.ticketOf(copy))
    const margin = sum(open, (copy) => engine.ticketOf(copy)!.margin)
    // `committedBudget` and `activeTraders` leave out traders who are no longer copied, while
    // `perTrader` still lists them as long as positions are open. The budgets in `perTrader` can
    // therefore add up to more than `committedBudget`.
    return {
      openEquity: margin.plus(sum(open, unrealized)).toFixed(4),
      marginInUse: margin.toFixed(4),
      unrealizedPnl: sum(open, unrealized).toFixed(4),
      realizedPnl: sum(mine, realized).toNumber(),
      committedBudget: follows
        .filter(({ active }) => active)
        .reduce((total, { budget }) => total + budget.toNumber(), 0),
      activeTraders: follows.filter(({ active }) => active).length,
      openPositions: String(open.length),
      availableToAllocate: balanceOf(person, 'futures', 'USDT').available.toFixed(),
      perTrader: follows.map((follow) => ({
        traderId: follow.lead.id,
        traderName: follow.lead.nickname,
        allocated: follow.budget.toFixed(),
        openPositions: engine.open(follow).length,
        unrealizedPnl: sum(engine.of(follow), unrealized).toFixed(4),
        realizedPnl: sum(engine.of(follow), realized).toFixed(4),
      })),
    }
  })

  exchange.post(
    '/uc/copy-trader/join',
    {
      session: 'needed',
      form: ['traderId', 'followerCategory', 'allInvestAmount', 'amountPerOrder', 'sl', 'tp'],
    },
    ({ person, form, request }) => {
      if (request.headers['x-order-source'] !== 'mobile') throw refuse(400, 'X-Order-Source is missing')
      const lead = leadsOf(exchange).find(({ id, status }) => String(id) === form.traderId && status === 1)
      const budget = readSum(form.allInvestAmount, 'allInvestAmount')
      const perOrder = readSum(form.amountPerOrder, 'amountPerOrder')
      if (!lead) throw refuse(500, 'Trader not found')
      if (lead.paused) throw refuse(500, 'Trader is currently not available')
      if (lead.person === person) throw refuse(500, 'You cannot copy yourself')
      // Only an active follow stands in the way. Whoever has left may join again while old
      // positions are open, and then has two follows of the same trader with separate ids and
      // budgets.
      if (engine.follows.some((one) => one.person === person && one.lead === lead && one.active))
        throw refuse(500, 'You already copy this trader')
      if (perOrder.gt(budget)) throw refuse(500, 'The amount per trade is above the budget')
      // The budget is compared with the balance at this moment, but `engine.join` sets nothing
      // aside. Later copies can still find too little in the wallet, and the engine then leaves
      // them out.
      if (budget.gt(balanceOf(person, 'futures', 'USDT').available))
        throw refuse(500, 'Insufficient futures balance')
      engine.join(person, lead, budget, perOrder)
    },
  )

  /** `unfollow` and `close-copies` take the id of the follow, although the field is called `traderId`. */
  function followOf(person: Person, id: string | undefined): Follow {
    // Searching in `followsOf` lets a follow that has ended be found while it has open positions,
    // so `close-copies` still works after an unfollow with `keep_positions`.
    const follow = followsOf(person).find((one) => String(one.id) === id)
    if (!follow) throw refuse(500, 'You do not copy this trader')
    return follow
  }
  exchange.post(
    '/uc/copy-trader/unfollow',
    { session: 'needed', form: ['traderId', 'mode'] },
    ({ person, form: { traderId, mode } }) => {
      // An unknown mode has to be refused before `engine.leave`, which ends the follow and cancels
      // its waiting orders at once.
      if (mode !== 'keep_positions' && mode !== 'close_all') throw refuse(400, `mode "${mode}" is not known`)
      const follow = followOf(person, traderId)
      const cancelledCount = engine.leave(follow)
      // Runs after `leave`, so the follow is already inactive while its positions close. Those
      // that fail to close stay open and show up in `openCopies`, which is read last.
      const { closed, failed } = mode === 'close_all' ? engine.closeAll(follow) : { closed: 0, failed: 0 }
      return {
        ...{ mode, cancelledCount, closedCount: String(closed), failedCount: failed },
        openCopies: engine.open(follow).length,
      }
    },
  )
  exchange.post(
    '/uc/copy-trader/close-copies',
    { session: 'needed', form: ['traderId'] },
    ({ person, form }) => {
      const follow = followOf(person, form.traderId)
      // The follow itself stays as it was: if it is active, the trader's next orders are copied
      // again.
      const { closed, failed } = engine.closeAll(follow)
      return { closedCount: closed, failedCount: failed, openCopies: engine.open(follow).length }
    },
  )
  /** Lets the next copied positions fail to close: { times }. */
  exchange.control('copies-fail', ({ times = 1 }) => engine.failNext(Number(times)))
}
