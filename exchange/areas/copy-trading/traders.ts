/*
 * Answers public questions about lead traders (a ranked page, one trader's detail, a daily curve)
 * and drives their simulated trading. Figures start from the fixed `past` of a lead; live
 * followers, copies and futures closings are added where a route calls for them. One timer steps
 * the copy engine, a slower one opens and closes positions for followed leads, and the
 * `lead-trades` control takes a lead out of that slower timer. Tickets and closings belong to the
 * futures engine and are matched to a lead through its `person`.
 */
import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import type { Ticket } from '../futures/futuresEngine.ts'
import { profitOf } from '../futures/futuresRules.ts'
import { copiesOf } from './copyEngine.ts'
import { accountOf, leadsOf, pastCurve, publicId, type Lead } from './leadTraders.ts'

const DAY = 86_400_000

/** What everybody may read about lead traders. */
export default function traders(exchange: Exchange): void {
  const { futures, prices } = exchange
  const leads = leadsOf(exchange)
  const copies = copiesOf(exchange)

  function leadOf(id: string | undefined): Lead {
    // The id arrives as text, so both sides are compared as strings. A lead whose status is not 1
    // gets the same 404 as an unknown id.
    const lead = leads.find((one) => String(one.id) === id && one.status === 1)
    if (!lead) throw refuse(404, 'Trader not found')
    return lead
  }
  const followsOf = (lead: Lead) => copies.follows.filter((follow) => follow.lead === lead && follow.active)
  const followers = (lead: Lead) => lead.past.followers + followsOf(lead).length
  const managed = (lead: Lead) =>
    followsOf(lead).reduce((sum, { budget }) => sum + budget.toNumber(), lead.past.managed)
  const closingsOf = (lead: Lead) => futures.closings.filter(({ ticket }) => ticket.person === lead.person)

  exchange.get(
    '/uc/copy-trader/page',
    { session: 'optional', query: ['pageNo', 'pageSize', 'sort?', 'dir?', 'window?'] },
    ({ query }) => {
      // `filter` makes a new array, so sorting it leaves the shared `leads` in its own order.
      const listed = leads
        .filter(({ status }) => status === 1)
        .sort((one, other) => other.past.return - one.past.return)
      // This list comes without a total.
      return { records: pageOf(listed, query).map(traderRow), total: null }
    },
  )
  // `place` counts within the page that was asked for, not over the whole ranking, so the resting
  // rows are the 8th, the 19th and so on of a page.
  function traderRow(lead: Lead, place: number) {
    const { past } = lead
    // `return` is in percent: 20 on 50,000 managed is a profit of 10,000, and 24,000 as the
    // lifetime figure below.
    const profit = (past.return / 100) * past.managed
    // Some have not traded in the last 30 days: the app then shows their lifetime figures.
    const rests = place % 11 === 7
    return {
      id: lead.id,
      public_id: publicId(lead),
      nickname: lead.nickname,
      avatar: lead.avatar || null,
      introduction: lead.introduction,
      status: lead.status,
      is_paused: lead.paused ? 1 : 0,
      windowed_pnl: rests ? '0' : profit.toFixed(2),
      windowed_trades: rests ? 0 : String(past.trades),
      win_rate: rests ? null : past.won,
      lifetime_pnl: (profit * 2.4).toFixed(2),
      lifetime_trades: past.trades * 3,
      lifetime_win_rate: (past.won * 100).toFixed(1),
      lifetime_30d_return: String(past.return),
      follower_count: followers(lead),
      aum: managed(lead).toFixed(2),
    }
  }

  exchange.get('/uc/copy-trader/detail', { session: 'none', query: ['traderId'] }, ({ query }) => {
    const lead = leadOf(query.traderId)
    const { past } = lead
    const profit = (past.return / 100) * past.managed
    const mine = copies.copies.filter(({ follow }) => follow.lead === lead)
    const real = closingsOf(lead).toReversed()
    // The factors 3 and 2.4 are those of `traderRow`, so page and detail agree on the profit;
    // change them together. Closings made here raise the number of trades, but not the profit or
    // the win rate.
    return {
      id: String(lead.id),
      publicId: publicId(lead),
      nickname: lead.nickname,
      avatar: lead.avatar,
      introduction: lead.introduction,
      tradingPairs: lead.coins,
      traderCategory: 0,
      status: lead.status,
      isPaused: lead.paused,
      followersCount: followers(lead),
      totalTrades: String(past.trades * 3 + real.length),
      thirtyDayReturn: past.return,
      winRate: past.won,
      totalProfitRate: (past.return * 2.4).toFixed(2),
      totalProfit: (profit * 2.4).toFixed(2),
      maxDrawdown: (past.managed * 0.06).toFixed(2),
      followerPnlTotal: copies
        .sum(mine, copies.realized)
        .plus(profit * 0.7)
        .toFixed(2),
      followerOrdersTotal: past.trades * past.followers + mine.length,
      aum: managed(lead),
      openPositions: futures.tickets
        .filter(({ person }) => lead.person && person === lead.person)
        .map(positionRow),
      recentTrades: [...real.map(tradeRow), ...pastTrades(lead)],
    }
  })
  // A ticket holds the volume that is still open, so the original volume adds back the closed
  // parts with the same id: 0.01 left after closings of 0.004 and 0.006 gives 0.02.
  const positionRow = (ticket: Ticket) => ({
    symbol: ticket.contract.symbol,
    direction: String(ticket.direction),
    volume: ticket.volume.toFixed(),
    originalVolume: futures.closings
      .filter(({ ticket: part }) => part.id === ticket.id)
      .reduce((sum, { ticket: part }) => sum.plus(part.volume), ticket.volume)
      .toNumber(),
    entryPrice: ticket.openPrice.toFixed(),
    pnl: profitOf(ticket, futures.markOf(ticket.contract)).toFixed(2),
  })
  const tradeRow = ({ ticket, profit, at }: (typeof futures.closings)[number]) => ({
    symbol: ticket.contract.symbol,
    direction: ticket.direction,
    pnl: profit.toFixed(2),
    result: profit.gt(0) ? 'WIN' : 'LOSS',
    closeTime: at,
  })
  // Makes up to 25 trades from the lead's id and the place alone, without chance, so each request
  // shows the same symbols and results; only `openTime` moves along with the clock.
  function pastTrades({ id, coins, past }: Lead) {
    const symbols = coins.split(',').map((pair) => pair.trim())
    return Array.from({ length: Math.min(25, past.trades) }, (_, place) => {
      // With id 3 and place 10 this is 73, a loss when `won` is 0.7. At 90,000 managed the size is
      // then 100 * (1 + 8) = 900, and the loss -540.00.
      const wins = (place * 7 + id) % 100 < past.won * 100
      const size = (past.managed / 900) * (1 + ((place * 5 + id) % 9))
      return {
        symbol: symbols[place % symbols.length],
        direction: place % 2,
        pnl: (wins ? size : -0.6 * size).toFixed(2),
        result: wins ? 'WIN' : 'LOSS',
        openTime: exchange.now() - (place + 0.4) * DAY,
      }
    })
  }

  exchange.get(
    '/uc/copy-trader/perf-history',
    { session: 'none', query: ['traderId', 'days'] },
    ({ query }) => {
      const lead = leadOf(query.traderId)
      if (lead.past.trades === 0) return { rows: [] }
      // The last point of the curve is dated today and each earlier one a day before the next, in
      // UTC: three points are two days ago, yesterday and today.
      const curve = pastCurve(lead, Number(query.days))
      return {
        rows: curve.map((equity, day) => ({
          snapshot_date: new Date(exchange.now() - (curve.length - 1 - day) * DAY).toISOString().slice(0, 10),
          equity: equity.toFixed(2),
          aum: lead.past.managed,
          principal_volume: (lead.past.managed / 3).toFixed(0),
        })),
      }
    },
  )

  /**
   * Copied traders open a position and close it after a minute, until a test takes over with `lead-trades`:
   * { trader, coin?, direction? } opens a position, { trader, percent } closes this much of each.
   */
  const led = new Set<Lead>()
  // Opens a position worth about 1000 USDT at the current price: at 50,000 the volume is 0.02.
  const place = (lead: Lead, coin: string, direction: 0 | 1) =>
    futures.place({
      person: accountOf(exchange, lead),
      contract: futures.contracts.find(({ symbol }) => symbol === `${coin}/USDT`)!,
      direction,
      type: 'market',
      isolated: true,
      leverage: 10,
      volume: new Big(1000).div(prices.of(coin)).round(4),
    })
  exchange.control('lead-trades', ({ trader, coin = 'BTC', direction = 0, percent }) => {
    const lead = leads.find(({ nickname }) => nickname === trader)!
    // Nothing takes a lead out of `led` again, so one call stops its automatic trading for as long
    // as this exchange runs.
    led.add(lead)
    if (percent === undefined) place(lead, String(coin), Number(direction) as 0 | 1)
    else
      for (const ticket of futures.tickets.filter(({ person }) => person === lead.person))
        futures.close(ticket, ticket.volume.times(Number(percent)).div(100))
    // Lets the copies follow at once, without waiting for the next 500 ms tick.
    copies.step()
  })
  exchange.every(500, copies.step)
  exchange.every(4000, () => {
    for (const lead of new Set(copies.follows.filter(({ active }) => active).map((follow) => follow.lead))) {
      // Users who became lead traders trade by themselves.
      if (led.has(lead) || lead.past.trades === 0) continue
      // `held` is a snapshot, so a position opened on this tick is not looked at below, and
      // closing tickets cannot disturb the loop. Once a position is closed, the next tick finds
      // none and opens another.
      const held = futures.tickets.filter(({ person }) => person === lead.person)
      if (held.length === 0) place(lead, lead.id % 2 ? 'BTC' : 'SOL', 0)
      for (const ticket of held) if (exchange.now() - ticket.openedAt > 60_000) futures.close(ticket)
    }
  })
}
