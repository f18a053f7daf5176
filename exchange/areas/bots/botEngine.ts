/*
 * Keeps one list of bots for each exchange and trades on their behalf. Each step moves a bot on
 * through its states and hands a running one to the act of its strategy type, which compares what
 * the bot has placed so far with the market and places whatever is due. Orders are remembered by
 * id alone, so figures, limit checks and cancelling look them up again at the spot or futures
 * market. A refusal thrown while an act places orders ends in `act`, which decides whether the bot
 * goes on or turns to ERROR.
 */
import Big from 'big.js'
import type { Exchange } from '../../exchange.ts'
import type { Person } from '../../people.ts'
import { Refusal, refuse } from '../../refusal.ts'
import { profitOf } from '../futures/futuresRules.ts'
import { TAKER_RATE, type SpotOrder } from '../spot/spotEngine.ts'
import { figuresOf, levelsOf, numberOf, type Bot, type BotOrder, type Strategy } from './botRecords.ts'

/** Orders of a spot grid are taken only this near to the market, as a share of its price. */
export const PRICE_BAND = 0.2
/**
 * With one point every 3 seconds, as bots.ts notes them, 400 points reach back 20 minutes.
 */
const MOST_POINTS = 400
const zero = new Big(0)

const all = new WeakMap<Exchange, BotEngine>()
export type BotEngine = ReturnType<typeof openBotEngine>

/**
 * The first call for an exchange opens its engine and later calls return the same one, so callers
 * share one list of bots.
 */
export function botsOf(exchange: Exchange): BotEngine {
  const engine = all.get(exchange) ?? openBotEngine(exchange)
  all.set(exchange, engine)
  return engine
}

/** Bots trade as their owner would, with orders of their own at the spot and futures markets. */
function openBotEngine(exchange: Exchange) {
  const { spot, futures, prices, hub } = exchange
  const bots: Bot[] = []

  const priceOf = ({ strategy }: Bot) => new Big(prices.of(strategy.baseCoin))
  const contractOf = ({ strategy }: Bot) => {
    const contract = futures.contracts.find(({ symbol }) => symbol === strategy.symbol)
    if (!contract) throw refuse(500, `There are no futures on ${strategy.symbol}`)
    return contract
  }
  // An undefined id finds no order, so an empty slot can be looked up without a check.
  const spotOrder = (id: number | undefined) => spot.orders.find((order) => order.id === id)
  const isWaiting = (id: number | undefined) => spotOrder(id)?.status === 'open'

  /** Changes a bot's state, and tells its owner over the socket. */
  function turn(bot: Bot, state: string): void {
    // Turning to the state it already has sends no second message and leaves `stoppedAt` as it
    // was.
    if (bot.state === state) return
    bot.state = state
    if (state === 'STOPPED' || state === 'COMPLETED') bot.stoppedAt = exchange.now()
    const data = { notifType: 'BOT_LIFECYCLE', botId: bot.id, state }
    hub.publish('notifications', { type: 'notification', data }, bot.person)
  }

  // Ids follow from the length of the list, so they stay unique only while no bot is taken out of
  // it. The new strategy id is written last and so replaces the one that a restarted bot's
  // strategy brings along.
  function add(person: Person, strategy: Omit<Strategy, 'id'>): Bot {
    const bot: Bot = {
      id: 4201 + bots.length,
      person,
      strategy: { ...strategy, id: 9301 + bots.length },
      state: 'DRAFT',
      createdAt: exchange.now(),
      startPrice: zero,
      past: [],
      orderIds: [],
      points: [],
      nextAt: 0,
      done: 0,
      slots: [],
    }
    bots.push(bot)
    return bot
  }

  // Past trades come first, then the bot's own in the order of placing. `figuresOf` depends on
  // this, since it sets each sale against the coins held by then.
  function ordersOf(bot: Bot): BotOrder[] {
    if (bot.strategy.type === 'FUTURES_GRID') return [...bot.past, ...futuresOrdersOf(bot)]
    const own = bot.orderIds.flatMap((id) => spotOrder(id) ?? [])
    return [...bot.past, ...own.map(readSpotOrder)]
  }

  function futuresOrdersOf(bot: Bot): BotOrder[] {
    return bot.orderIds.flatMap((id): BotOrder[] => {
      const entrust = futures.entrusts.find((one) => one.id === id)
      const closings = futures.closings.filter(({ ticket }) => ticket.id === id)
      // Entrust, position and closings are all found by the same id. A position that is no longer
      // among the tickets is read from its first closing.
      const opened = futures.tickets.find((one) => one.id === id) ?? closings[0]?.ticket
      const wish = opened ?? entrust
      if (!wish) return []
      const price = opened?.openPrice ?? wish.price ?? zero
      const filled = opened ? wish.volume : zero
      const state = opened ? 'FILLED' : entrust!.status.toUpperCase()
      const buy = { id, side: 'BUY' as const, price, qty: wish.volume, filled, cost: filled.times(price) }
      return [
        { ...buy, fee: opened?.openFee ?? zero, state },
        ...closings.map(({ id: number, ticket, price: out, fee }) => ({
          ...{ id: number, side: 'SELL' as const, price: out, qty: ticket.volume, filled: ticket.volume },
          ...{ cost: ticket.volume.times(out), fee, state: 'FILLED' },
        })),
      ]
    })
  }

  /** As `figuresOf`, for futures: an open position has cost its margin. */
  function futuresFiguresOf({ orderIds }: Bot) {
    const sum = <Row>(rows: Row[], read: (row: Row) => Big) =>
      rows.reduce((total, row) => total.plus(read(row)), zero)
    const open = futures.tickets.filter(({ id }) => orderIds.includes(id))
    const closed = futures.closings.filter(({ ticket }) => orderIds.includes(ticket.id))
    // Opening fees count as lost at once, so a position just opened already lowers the realized
    // result.
    const fees = sum(open, ({ openFee }) => openFee).plus(sum(closed, ({ ticket }) => ticket.openFee))
    // Each closing stands for two fills, the way in and the way out: one open position and two
    // closings give 1 + 2 × 2 = 5.
    return {
      fillCount: open.length + 2 * closed.length,
      cost: sum(open, ({ margin }) => margin),
      realized: sum(closed, ({ profit, fee }) => profit.minus(fee)).minus(fees),
      unrealized: sum(open, (ticket) => profitOf(ticket, futures.markOf(ticket.contract))),
    }
  }

  function analyticsOf(bot: Bot) {
    const price = priceOf(bot)
    const isFutures = bot.strategy.type === 'FUTURES_GRID'
    const figures = isFutures ? futuresFiguresOf(bot) : figuresOf(ordersOf(bot), price)
    const { fillCount, cost, realized, unrealized } = figures
    const net = realized.plus(unrealized)
    const capital = bot.cap ?? cost
    // What the same capital would have won by just holding the coin since the start. With 1000 at
    // a start price of 50000 and a price of 55000 that is 100, so a net of 130 is an excess of 30.
    // Before the first start the start price is zero and must not be divided by.
    const hodl = bot.startPrice.gt(0) ? capital.times(price.div(bot.startPrice).minus(1)) : zero
    return { fillCount, cost, realized, unrealized, net, excess: net.minus(hodl), price }
  }

  /** A bot's open orders and coins together may not cost more than its spending limit. */
  function isWithinLimit(bot: Bot, amount: Big): boolean {
    if (!bot.cap) return true
    // Just the unfilled rest of each open purchase is added here, because the filled part is
    // already in the cost below. A market purchase without a price has its amount in money, hence
    // the factor 1.
    const open = bot.orderIds
      .map(spotOrder)
      .filter((order) => order?.status === 'open' && order.side === 'buy')
      .reduce((sum, order) => sum.plus(order!.amount.minus(order!.filled).times(order!.price ?? 1)), zero)
    return open.plus(analyticsOf(bot).cost).plus(amount).lte(bot.cap)
  }

  function trade(
    bot: Bot,
    wish: Pick<SpotOrder, 'side' | 'type' | 'amount' | 'wanted' | 'price'>,
  ): number | undefined {
    // Amounts that were rounded down to nothing place no order, and the caller's slot stays empty.
    if (wish.amount.lte(0)) return undefined
    const { id } = spot.place({ ...wish, person: bot.person, pair: bot.strategy.symbol, timeInForce: 'GTC' })
    bot.orderIds.push(id)
    return id
  }
  /** The fee comes on top, so a little less than all can be sold. */
  const sellable = (coins: Big) => coins.div(1 + TAKER_RATE).round(6, Big.roundDown)
  // Rounding down keeps the purchase within the money: 100 at 63000 gives 0.001587 coins, which
  // cost 99.981.
  const coinsFor = (money: Big, price: Big) => money.div(price).round(6, Big.roundDown)
  const buyNow = (bot: Bot, amount: Big) =>
    trade(bot, { side: 'buy', type: 'market', amount, wanted: coinsFor(amount, priceOf(bot)) })

  // Each act runs again at every step while its bot is running, so it has to find out by itself
  // whether anything is due.
  const acts: Record<Strategy['type'], (bot: Bot) => void> = {
    RECURRING_BUY(bot) {
      const amount = numberOf(bot.strategy, 'perBuyQuote')
      if (exchange.now() < bot.nextAt) return
      if (!isWithinLimit(bot, amount)) return turn(bot, 'COMPLETED')
      buyNow(bot, amount)
      // Set after the purchase, so a refused one leaves the time unchanged and can be tried again
      // at the next step. `nextAt` begins at 0, which makes the first purchase due at once.
      bot.nextAt = exchange.now() + numberOf(bot.strategy, 'intervalSeconds').toNumber() * 1000
    },

    TWAP(bot) {
      const { strategy } = bot
      const slices = Math.floor(numberOf(strategy, 'sliceCount').toNumber())
      // Checked before the clock, so the bot completes at the step after its last slice without
      // waiting another interval. A missing slice count reads as 0 and ends here too, before
      // anything is divided by it.
      if (bot.done >= slices) return turn(bot, 'COMPLETED')
      if (exchange.now() < bot.nextAt) return
      if (strategy.params.side === 'SELL') {
        const amount = numberOf(strategy, 'totalBaseQty').div(slices).round(6, Big.roundDown)
        trade(bot, { side: 'sell', type: 'market', amount })
      } else {
        // Rounded down, so the slices never exceed the total: 100 in 3 slices gives 33.333333
        // each.
        const amount = numberOf(strategy, 'totalQuote').div(slices).round(6, Big.roundDown)
        if (!isWithinLimit(bot, amount)) return turn(bot, 'COMPLETED')
        buyNow(bot, amount)
      }
      bot.done++
      bot.nextAt = exchange.now() + numberOf(strategy, 'intervalSeconds').toNumber() * 1000
    },

    /** Buys a level below the price, and sells one level higher what it got. */
    SPOT_GRID(bot) {
      const levels = levelsOf(bot.strategy)
      const price = priceOf(bot)
      const amount = numberOf(bot.strategy, 'perGridQuote')
      // Each slot belongs to the gap between two levels, so 9 levels make 8 slots and the highest
      // level is only sold at. With levels 1000 apart, the slot that buys at 62000 sells at 63000.
      for (let at = 0; at < levels.length - 1; at++) {
        const slot = (bot.slots[at] ??= {})
        const [level, next] = [levels[at]!.round(8), levels[at + 1]!.round(8)]
        if (isWaiting(slot.buy) || isWaiting(slot.sell)) continue
        const bought = spotOrder(slot.buy)
        if (bought?.status === 'filled') {
          // Forgetting the purchase keeps it from being sold a second time. Once the sale is
          // filled as well, the slot is free to buy again.
          slot.buy = undefined
          slot.sell = trade(bot, {
            side: 'sell',
            type: 'limit',
            amount: sellable(bought.filled),
            price: next,
          })
        } else if (level.lt(price) && level.gt(price.times(1 - PRICE_BAND)) && isWithinLimit(bot, amount)) {
          slot.sell = undefined
          slot.buy = trade(bot, { side: 'buy', type: 'limit', amount: coinsFor(amount, level), price: level })
        }
      }
    },

    /** A first purchase, more as the price falls, and one sale of everything above the average. */
    DCA(bot) {
      const { strategy } = bot
      // The first slot holds the first purchase and the sale of the whole round; the others hold
      // the safety orders.
      const [first = {}, ...safety] = bot.slots
      const sold = spotOrder(first.sell)
      if (bot.slots.length === 0 || sold?.status === 'filled') {
        // Safety orders left from the last round would still count against the spending limit and
        // could fill in the new one.
        for (const { buy } of safety) if (isWaiting(buy)) spot.end(spotOrder(buy)!, 'cancelled')
        const amount = numberOf(strategy, 'baseOrderQuote')
        if (!isWithinLimit(bot, amount)) return turn(bot, 'COMPLETED')
        const price = priceOf(bot)
        // The round is recorded before its safety orders are placed. If one of them is refused,
        // the next step finds the round begun and does not make the first purchase again.
        bot.slots = [{ buy: buyNow(bot, amount) }]
        const size = numberOf(strategy, 'safetyOrderQuote')
        const share = numberOf(strategy, 'priceDeviationPct').div(100)
        for (let step = 1; step <= numberOf(strategy, 'maxSafetyOrders').toNumber(); step++) {
          // Steps are measured from the first price, not from each other: 60000 with 2 percent
          // gives 58800, then 57600.
          const level = price.times(new Big(1).minus(share.times(step))).round(8)
          if (level.lte(0) || !isWithinLimit(bot, size)) break
          const order = { side: 'buy', type: 'limit', amount: coinsFor(size, level), price: level } as const
          bot.slots.push({ buy: trade(bot, order) })
        }
        return
      }
      const { held, cost } = figuresOf(ordersOf(bot), priceOf(bot))
      const amount = sellable(held)
      // Nothing is bought yet, or the waiting sale already covers all that is held. After another
      // safety order fills, the amounts differ and the sale is replaced.
      if (amount.lte(0) || (sold?.status === 'open' && sold.amount.eq(amount))) return
      if (sold?.status === 'open') spot.end(sold, 'cancelled')
      const profit = numberOf(strategy, 'takeProfitPct').div(100).plus(1)
      // The cost includes the purchase fees, so the profit is reckoned on top of them. Coins that
      // cost 200 for 0.004 average 50000, and 1 percent more makes 50500. `held` cannot be zero
      // here, since `amount` is above zero.
      const price = cost.div(held).times(profit).round(8)
      bot.slots[0] = { ...first, sell: trade(bot, { side: 'sell', type: 'limit', amount, price }) }
    },

    /** Longs across the band, each with its profit taken one level higher. */
    FUTURES_GRID(bot) {
      const { strategy, person } = bot
      const contract = contractOf(bot)
      const levels = levelsOf(strategy)
      const leverage = Math.max(1, numberOf(strategy, 'leverage').toNumber())
      const margin = numberOf(strategy, 'perGridQuote')
      const price = futures.entryOf(contract, 0)
      for (let at = 0; at < levels.length - 1; at++) {
        const slot = (bot.slots[at] ??= {})
        const [level, next] = [levels[at]!, levels[at + 1]!]
        // A slot is busy while its order waits or its position is open. After that the same level
        // may be placed again.
        const isBusy =
          futures.tickets.some(({ id }) => id === slot.buy) ||
          futures.entrusts.some(({ id, status }) => id === slot.buy && status === 'open')
        // The limit is kept by counting slots, each for one margin. With 100 per grid and a limit
        // of 250 a third slot would need 300, so the two lowest levels get the orders.
        const used = bot.slots.filter(({ buy }) => buy !== undefined && buy !== slot.buy).length
        if (isBusy || level.gte(price) || (bot.cap && margin.times(used + 1).gt(bot.cap))) continue
        // A margin of 100 with leverage 3 at a level of 60000 gives a volume of 0.005.
        const volume = margin.times(leverage).div(level).round(6, Big.roundDown)
        const { id } = futures.place({
          ...{ person, contract, direction: 0, type: 'limit', isolated: true, leverage, volume },
          ...{ price: level, takeProfit: next },
        })
        slot.buy = id
        bot.orderIds.push(id)
      }
    },

    // Nothing happens by the clock; these bots trade when `signal` is called.
    SIGNAL() {},
  }

  function start(bot: Bot, cap?: Big): void {
    // Without a new limit, the one set earlier stays in force.
    if (cap) bot.cap = cap
    if (bot.state === 'DRAFT') bot.startedAt = exchange.now()
    bot.startPrice = priceOf(bot)
    // A paused bot runs again at once, while others pass through VALIDATING until the next step.
    // The start price is taken anew in both cases.
    turn(bot, bot.state === 'PAUSED' ? 'RUNNING' : 'VALIDATING')
  }

  // Ends what still waits at the market. Coins already bought and futures positions already open
  // stay as they are.
  function cancelAll(bot: Bot): void {
    for (const id of bot.orderIds) {
      const order = spotOrder(id)
      if (bot.strategy.type === 'FUTURES_GRID') {
        const entrust = futures.entrusts.find((one) => one.id === id && one.status === 'open')
        if (entrust) futures.end(entrust, 'cancelled')
      } else if (order?.status === 'open') spot.end(order, 'cancelled')
    }
  }

  function step(): void {
    for (const bot of bots) {
      if (bot.state === 'STOPPING') turn(bot, 'STOPPED')
      // The state is read afresh on the next line, so a bot that has just been validated also acts
      // in this same step.
      if (bot.state === 'VALIDATING') turn(bot, 'RUNNING')
      if (bot.state === 'RUNNING') act(bot)
    }
  }
  function act(bot: Bot): void {
    try {
      acts[bot.strategy.type](bot)
    } catch (failure) {
      // Anything but a refusal is a mistake in the program and goes on to the caller.
      if (!(failure instanceof Refusal)) throw failure
      // Too little money for one more order is no fault as long as others wait.
      const waits =
        bot.orderIds.some(isWaiting) || futures.entrusts.some(({ id }) => bot.orderIds.includes(id))
      if (!waits) turn(bot, 'ERROR')
    }
  }

  function note(bot: Bot, netPnl = analyticsOf(bot).net, at = exchange.now()): void {
    bot.points.push({ at, netPnl: netPnl.toFixed(4) })
    // Each call adds a single point, so dropping the oldest one is enough to keep the bound.
    if (bot.points.length > MOST_POINTS) bot.points.shift()
  }

  return {
    bots,
    add,
    start,
    step,
    turn,
    note,
    ordersOf,
    analyticsOf,
    priceOf,
    contractOf,
    // Orders are cancelled right away, but the bot becomes STOPPED only at the next step.
    stop(bot: Bot) {
      cancelAll(bot)
      turn(bot, 'STOPPING')
    },
    pause(bot: Bot) {
      cancelAll(bot)
      turn(bot, 'PAUSED')
    },
    /** One order for one signal. */
    signal(bot: Bot, side: 'buy' | 'sell'): void {
      const amount = numberOf(bot.strategy, side === 'buy' ? 'orderQuote' : 'orderBaseQty')
      // A parameter that was not given reads as zero, so a bot can be set up for one side only.
      if (amount.lte(0)) throw refuse(500, `This bot takes no signals to ${side}`)
      if (side === 'buy' && !isWithinLimit(bot, amount)) throw refuse(500, 'The spending limit is reached')
      trade(bot, { side, type: 'market', amount })
    },
  }

  function readSpotOrder(order: SpotOrder): BotOrder {
    const { id, side, filled, cost, price, amount, status, type } = order
    // A filled order shows its average price: 99.2 paid for 0.0016 coins gives 62000. An unfilled
    // one shows the price asked for, or zero if it has none.
    const average = filled.gt(0) ? cost.div(filled).round(8) : (price ?? zero)
    return {
      id,
      side: side === 'buy' ? 'BUY' : 'SELL',
      price: average,
      // The amount of a market purchase is money, not coins.
      qty: type === 'market' && side === 'buy' ? filled : amount,
      filled,
      cost,
      fee: order.fee,
      state: filled.gt(0) && status === 'open' ? 'PARTIALLY_FILLED' : status.toUpperCase(),
    }
  }
}
