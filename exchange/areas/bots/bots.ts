/*
 * Answers the requests about bots and drives their engine by timers. A form becomes a checked
 * strategy and then a draft; starting it checks the limit and the market before the engine takes
 * over, and from then on the 500 ms step does the trading. Requests reach a bot through `mine`,
 * which ties it to its owner, and the lists of states below decide what may be done with it.
 * Controls change bots or the whole service from outside, without an owner.
 */
import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import type { Person } from '../../people.ts'
import { botsOf, PRICE_BAND } from './botEngine.ts'
import { BOT_TYPES, levelsOf, type Bot, type BotType, type Strategy } from './botRecords.ts'
import { rememberBots } from './pastBots.ts'

const BOTS_OFF = 4030
const SMALLEST_ORDER = 5
const STARTABLE = ['DRAFT', 'PAUSED']
/**
 * STOPPING is included so that a repeated stop is not refused. A bot in VALIDATING is not, and can
 * be stopped once the next step has set it running.
 */
const STOPPABLE = ['FUNDS_RESERVED', 'RUNNING', 'PAUSED', 'DRAWDOWN_HALTED', 'ERROR', 'STOPPING']
const OVER = ['STOPPED', 'COMPLETED']

/** Making, starting and stopping bots, and what became of them. */
export default function bots(exchange: Exchange): void {
  const engine = botsOf(exchange)
  const { prices } = exchange
  let isOff = false

  // Refuses everything below the service's address while bots are off.
  exchange.http.addHook('onRequest', async (request, reply) => {
    // Sending the reply within the hook ends the request, so the route's own handler does not run.
    if (isOff && request.url.startsWith('/tx/bot/'))
      await reply.send({ code: BOTS_OFF, message: 'Trading bots are disabled', data: null })
  })
  // Called without a value it switches bots off; anything other than `true` switches them on
  // again.
  exchange.control('bots-off', ({ off = true }) => void (isOff = off === true))

  // A bot of another person gets the same answer as one that does not exist. Ids are compared as
  // texts, so a malformed one simply matches nothing.
  const mine = (person: Person, id: string | undefined): Bot => {
    const bot = engine.bots.find((one) => one.person === person && String(one.id) === id)
    if (!bot || bot.state === 'DELETED') throw refuse(500, 'Bot not found')
    return bot
  }
  const readLimit = (form: Record<string, string>): Big | undefined => {
    const { reserveCoin, reserveAmount } = form
    // No amount means no new limit, and the engine then keeps the one the bot has.
    if (reserveAmount === undefined) return undefined
    if (!reserveCoin || !/^[A-Z0-9]+$/.test(reserveCoin))
      throw refuse(400, `reserveCoin "${reserveCoin}" is no coin`)
    // The pattern leaves out signs, exponents and empty texts, and zero is refused separately, so
    // a limit is above zero.
    if (!/^\d+(\.\d+)?$/.test(reserveAmount) || Number(reserveAmount) === 0)
      throw refuse(400, `reserveAmount "${reserveAmount}" is no sum`)
    return new Big(reserveAmount)
  }

  exchange.post('/tx/bot/list', { session: 'needed', form: ['includeArchived?'] }, ({ person, form }) => {
    if (form.includeArchived !== undefined && form.includeArchived !== 'true')
      throw refuse(400, `includeArchived "${form.includeArchived}" is not known`)
    // Newest first. Deleted bots stay hidden even when archived ones are asked for.
    return engine.bots
      .filter((bot) => bot.person === person && bot.state !== 'DELETED')
      .filter(({ state }) => form.includeArchived === 'true' || state !== 'ARCHIVED')
      .toReversed()
      .map((bot) => ({ instance: instanceRow(bot), strategy: strategyRow(bot) }))
  })

  const one = { session: 'needed' as const, form: ['botId'] }
  exchange.post('/tx/bot/detail', one, ({ person, form }) => {
    const bot = mine(person, form.botId)
    const { fillCount, cost, realized, unrealized, net, excess, price } = engine.analyticsOf(bot)
    // A draft gets no `analytics` key at all, because spreading `false` adds nothing. Some figures
    // go out as texts and others as numbers, and clients see any change of that.
    return {
      instance: instanceRow(bot),
      strategy: strategyRow(bot),
      orders: engine
        .ordersOf(bot)
        .toReversed()
        .map(({ id, side, price: at, qty, filled, state }) => ({
          id,
          side,
          price: at.toFixed(),
          qty: qty.toNumber(),
          filledQty: filled.toFixed(),
          state,
        })),
      ...(bot.state !== 'DRAFT' && {
        analytics: {
          realizedPnl: realized.toFixed(4),
          unrealizedPnl: unrealized.round(4).toNumber(),
          netPnl: net.toFixed(4),
          fillCount,
          deployedCapital: cost.toFixed(4),
          excessVsHodl: excess.toFixed(4),
          mark: price.toNumber(),
        },
      }),
      budgetCapMeaning:
        'The spending limit is the most that this bot’s open orders and coins may cost together. It is not a deposit.',
    }
  })

  exchange.post('/tx/bot/analytics/history', one, ({ person, form }) => mine(person, form.botId).points)

  exchange.post('/tx/bot/band-state', one, ({ person, form }) => {
    const bot = mine(person, form.botId)
    if (bot.strategy.type !== 'SPOT_GRID') return { applicable: false }
    return bandOf(bot.strategy)
  })

  function bandOf(strategy: Strategy) {
    const reference = new Big(prices.of(strategy.baseCoin))
    // At a reference of 80000 the band runs from 64000 to 96000. Of nine levels from 60000 to
    // 68000, five lie within it, which makes the state PARTIAL.
    const [low, high] = [reference.times(1 - PRICE_BAND), reference.times(1 + PRICE_BAND)]
    // Unusable grid parameters give no levels, so nothing is placeable and a start is refused.
    const levels = levelsOf(strategy)
    const placeable = levels.filter((level) => level.gte(low) && level.lte(high)).length
    const state = placeable === levels.length ? 'IN_BAND' : placeable > 0 ? 'PARTIAL' : 'OUT_OF_BAND'
    return {
      applicable: true,
      state,
      totalLevels: levels.length,
      placeableLevels: String(placeable),
      bandLow: low.toFixed(),
      bandHigh: high.toNumber(),
      band: String(PRICE_BAND),
      reference: reference.toFixed(),
      referenceIsOwnLastTrade: prices.market(strategy.symbol)?.quote === 'USDT',
      message: state === 'PARTIAL' ? 'Levels outside the band wait until the price comes nearer.' : null,
      startWouldBeRefused: placeable === 0,
    }
  }

  exchange.post(
    '/tx/bot/create',
    { session: 'needed', form: ['type', 'symbol', 'baseCoin?', 'quoteCoin?', 'params', 'startImmediately?'] },
    ({ person, form }) => engine.add(person, readStrategy(form)).id,
  )

  /** Refuses strange parameters: each type has keys of its own, and all values are texts. */
  function readStrategy(form: Record<string, string>): Omit<Strategy, 'id'> {
    const { type, symbol = '', baseCoin = '', quoteCoin = '' } = form
    if (!BOT_TYPES.includes(type as BotType)) throw refuse(400, `type "${type}" is not known`)
    if (form.startImmediately !== undefined && form.startImmediately !== 'true')
      throw refuse(400, `startImmediately "${form.startImmediately}" is not known`)
    const market = prices.market(symbol)
    if (!market || symbol !== market.pair) throw refuse(500, `${symbol} is not traded`)
    if (baseCoin !== market.base || quoteCoin !== market.quote)
      throw refuse(400, `${symbol} is not made of "${baseCoin}" and "${quoteCoin}"`)
    // Values stay texts and are not checked as numbers here; `numberOf` later reads whatever is no
    // plain decimal number as zero.
    const params = JSON.parse(form.params!) as Record<string, string>
    for (const [name, value] of Object.entries(params)) {
      // Names are compared whole, so a part of a known name is refused as well.
      if (!keysOf[type as BotType].split(' ').includes(name)) throw refuse(400, `${type} knows no "${name}"`)
      if (typeof value !== 'string' || /[\s,]/.test(value)) throw refuse(400, `${name} is no plain text`)
    }
    return { type: type as BotType, symbol, baseCoin, quoteCoin, params }
  }

  exchange.post(
    '/tx/bot/start',
    { session: 'needed', form: ['botId', 'reserveCoin?', 'reserveAmount?'] },
    ({ person, form }) => {
      const bot = mine(person, form.botId)
      if (!STARTABLE.includes(bot.state)) throw refuse(500, 'This bot cannot be started')
      startWithLimit(bot, readLimit(form))
    },
  )
  // Starting and restarting share these checks. They come before `engine.start`, so a refused bot
  // keeps its state and its limit.
  function startWithLimit(bot: Bot, limit: Big | undefined): void {
    const { strategy } = bot
    // This strategy completes only by reaching its limit, so without one it would go on buying. A
    // limit from an earlier start is enough.
    if (strategy.type === 'RECURRING_BUY' && !limit && !bot.cap)
      throw refuse(500, 'This strategy needs a spending limit')
    if (strategy.type === 'SPOT_GRID' && bandOf(strategy).startWouldBeRefused)
      throw refuse(500, 'The grid lies outside the allowed price band')
    // Called just for its refusal when the symbol has no futures contract; the result is not
    // needed.
    if (strategy.type === 'FUTURES_GRID') engine.contractOf(bot)
    engine.start(bot, limit)
  }

  exchange.post(
    '/tx/bot/restart',
    { session: 'needed', form: ['botId', 'reserveCoin?', 'reserveAmount?'] },
    ({ person, form }) => {
      const old = mine(person, form.botId)
      if (!OVER.includes(old.state)) throw refuse(500, 'This bot cannot be restarted')
      // The old bot remains as it was, and a new one with its own id takes over the strategy. The
      // old limit is not carried over, so a recurring buy needs one in this form.
      const bot = engine.add(person, old.strategy)
      startWithLimit(bot, readLimit(form))
      return { botId: bot.id }
    },
  )

  exchange.post('/tx/bot/stop', one, ({ person, form }) => {
    const bot = mine(person, form.botId)
    if (!STOPPABLE.includes(bot.state)) throw refuse(500, 'This bot is not running')
    engine.stop(bot)
  })

  exchange.post('/tx/bot/archive', one, ({ person, form }) => {
    const bot = mine(person, form.botId)
    // A deleted draft stays in the engine's list, where its place still counts for the ids of
    // later bots, but `mine` and the list no longer show it.
    if (bot.state === 'DRAFT') return engine.turn(bot, 'DELETED')
    if (!OVER.includes(bot.state)) throw refuse(500, 'Stop this bot first')
    return engine.turn(bot, 'ARCHIVED')
  })

  // Types at odd places go out in lower case, such as `spot_grid` between `RECURRING_BUY` and
  // `DCA`. The smallest order is the number 5 from a turnover of 1e8 and the text "10" below it,
  // so clients have to read both forms.
  exchange.get('/tx/bot/config', { session: 'optional' }, () => ({
    strategies: BOT_TYPES.map((type, place) => ({
      type: place % 2 ? type.toLowerCase() : type,
      enabled: true,
    })),
    pairs: prices.markets().map(({ pair, turnover }) => ({
      symbol: pair,
      eligible: turnover >= 1e6,
      effectiveMinNotional: turnover >= 1e8 ? SMALLEST_ORDER : String(SMALLEST_ORDER * 2),
    })),
  }))

  // A change such as STOPPING to STOPPED shows after the next of these steps, not in the answer to
  // the request.
  exchange.every(500, () => engine.step())
  exchange.every(3000, () => {
    // Paused and ended bots get no points, so their history stands still.
    for (const bot of engine.bots) if (bot.state === 'RUNNING') engine.note(bot)
  })

  exchange.control('bots', () => engine.bots.map(({ id, state }) => ({ id, state })))
  /** Changes a bot's state without its owner: { id?, state }. Without an `id`, the latest bot's. */
  exchange.control('bot-state', ({ id, state = 'PAUSED' }) => {
    const bot = engine.bots.findLast((known) => id === undefined || known.id === Number(id))!
    // Pausing goes through the engine so that open orders are cancelled too. Other states are
    // merely set, and the orders stay at the market.
    if (state === 'PAUSED') engine.pause(bot)
    else engine.turn(bot, String(state))
    return bot.id
  })

  rememberBots(exchange)
}

/**
 * The parameter names each type accepts, separated by spaces. A name that an act starts to read
 * has to be added here as well, or `readStrategy` refuses every bot that sets it.
 */
const keysOf: Record<BotType, string> = {
  RECURRING_BUY: 'perBuyQuote intervalSeconds',
  SPOT_GRID: 'lowerPrice upperPrice gridCount perGridQuote gridSpacingMode',
  DCA: 'baseOrderQuote safetyOrderQuote maxSafetyOrders priceDeviationPct takeProfitPct',
  TWAP: 'side sliceCount intervalSeconds totalQuote totalBaseQty',
  SIGNAL: 'orderQuote orderBaseQty',
  FUTURES_GRID: 'lowerPrice upperPrice gridCount perGridQuote leverage gridSpacingMode',
}

/**
 * The limit goes out as a number for odd ids and as a text for even ones: 1000 for bot 4201,
 * "1000" for bot 4202. A bot that has not stopped has an empty text as `stoppedAt`, while a
 * missing `startedAt` is null.
 */
const instanceRow = ({ id, state, cap, createdAt, startedAt, stoppedAt }: Bot) => ({
  id,
  state,
  budgetCap: cap ? (id % 2 ? cap.toNumber() : cap.toFixed()) : null,
  createdAt,
  startedAt: startedAt ?? null,
  stoppedAt: stoppedAt === undefined ? '' : stoppedAt,
})
/**
 * The parameters leave as one JSON text, the same form in which `create` takes them.
 */
const strategyRow = ({ strategy }: Bot) => ({ ...strategy, params: JSON.stringify(strategy.params) })
