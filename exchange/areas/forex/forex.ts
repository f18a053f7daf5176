/*
 * Serves the forex terminal over HTTP: handlers turn request texts into checked values, pass them
 * to the engine obtained from forexOf, and shape the results into rows. Positions, margins and
 * trading rules live in the engine; this layer refuses malformed text, formats numbers and moves
 * USDT between the spot and forex wallets. The engine is stepped repeatedly in the background, so
 * orders fill and levels act without a request. At set-up the demo person gets three closed trades
 * and two open positions.
 */
import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import { freeze, type Wallet } from '../../people.ts'
import { readSum } from '../../sums.ts'
import { localTime, utcTime } from '../../times.ts'
import { pass } from '../wallet/transfers.ts'
import { forexOf, type ForexPosition, type PendingOrder, type Wish } from './forexEngine.ts'
import { instruments } from './forexMarket.ts'

/** Transfers of this much and more wait for somebody to look at them. */
const REVIEWED_FROM = 1000
/** The candle service's numbers for its intervals, and their seconds. */
const intervals: Record<string, number> = { 1: 60, 2: 300, 3: 900, 4: 1800, 5: 3600, 7: 14_400, 8: 86_400 }

/**
 * Digits with an optional fraction and nothing else: Number would also accept "-1", ".5", "1e5"
 * and "Infinity".
 */
const plainNumber = /^\d+(\.\d+)?$/
function readPrice(text: string | undefined, name: string): number | undefined {
  if (text === undefined) return undefined
  // Zero matches the pattern, so it needs the second test. readLevel catches a plain "0"
  // beforehand, but "0.0" ends up here and is refused.
  if (!plainNumber.test(text) || !(Number(text) > 0)) throw refuse(400, `${name} "${text}" is not a price`)
  return Number(text)
}
/** A stop-loss or take-profit; 0 removes it. */
const readLevel = (text: string | undefined, name: string) =>
  text === '0' ? undefined : readPrice(text, name)

/** The forex terminal's service: a dollar account, positions on margin, orders that wait, and the weekend. */
export default function forex(exchange: Exchange): void {
  const engine = forexOf(exchange)
  const { market } = engine
  exchange.every(500, () => engine.step())

  // Fields change their form with the index: EURUSD at 0 sends digits "5" and spread "0.8" as
  // texts, GBPUSD at 1 sends digits 5 and spreadPips 1.1 as numbers. Reordering the instruments
  // changes which form each one gets.
  exchange.get('/uc/forex/markets', { session: 'none' }, () =>
    instruments.map(({ symbol, name, category, digits, contractSize, maxLeverage, spreadPips }, index) => ({
      ...{ symbol, name, category, digits: index % 2 ? digits : String(digits), contractSize, maxLeverage },
      ...(index % 3 ? { spreadPips } : { spread: String(spreadPips) }),
      ...market.quote(symbol),
      tradingHours: 'Sun 17:00 - Fri 17:00 (New York)',
    })),
  )

  exchange.get(
    '/market/forex/v3/kline',
    { session: 'none', query: ['symbol', 'interval', 'limit'] },
    ({ query }) => {
      // An interval without an entry, such as 6, gives undefined and is refused.
      const size = intervals[query.interval!]
      if (!size) throw refuse(400, `no candles of interval "${query.interval}"`)
      // The market counts in seconds, the answer in milliseconds. A limit that is not a number
      // gives an empty list, because the market's loop then never starts.
      return market
        .candles(query.symbol!, size, Math.min(Number(query.limit), 1000))
        .map(({ time, ...prices }) => ({ time: time * 1000, ...prices }))
    },
  )

  exchange.post('/uc/forex/account', { session: 'needed' }, ({ person }) => {
    const { balance, equity, used, reserved, profit, free, frozen, level, leverage, closed } =
      engine.accountOf(person)
    // Unrealized profit counts in freeMargin but not in availableBalance. With a balance of 1000,
    // 100 used, 50 reserved, nothing frozen and a loss of 30, freeMargin is 820.00 and
    // availableBalance 850.00.
    const locked = used.plus(reserved).plus(frozen)
    return {
      balance: balance.toFixed(2),
      equity: equity.toFixed(2),
      usedMargin: used.toFixed(2),
      reservedMargin: reserved.toFixed(2),
      freeMargin: free.toFixed(2),
      marginLevel: level?.toFixed(2) ?? null,
      unrealizedPnl: profit.toFixed(2),
      leverage,
      totalPnl: closed.reduce((all, one) => all.plus(one.profit), new Big(0)).toFixed(2),
      totalTrades: closed.length,
      winningTrades: closed.filter((one) => one.profit.gt(0)).length,
      losingTrades: closed.filter((one) => one.profit.lt(0)).length,
      totalCommission: closed.reduce((all, one) => all.plus(one.commission), new Big(0)).toFixed(2),
      totalSwap: 0,
      currency: 'USD',
      availableBalance: balance.minus(locked).toFixed(2),
      frozenBalance: locked.toFixed(2),
      totalBalance: balance.toFixed(2),
    }
  })

  // Also the base of a history row, since a closed position has all the fields of an open one. A
  // missing stop-loss is sent as null, a missing take-profit as an empty text.
  const positionRow = (position: ForexPosition) => ({
    id: position.id,
    symbol: position.symbol.toLowerCase(),
    side: position.side,
    volume: position.volume.toFixed(2),
    openPrice: position.openPrice,
    currentPrice: String(engine.priceNow(position, false)),
    stopLoss: position.stopLoss ?? null,
    takeProfit: position.takeProfit ?? '',
    leverage: position.leverage,
    marginUsed: position.margin.toFixed(2),
    unrealizedPnl: engine.profitOf(position).toFixed(2),
    swap: 0,
    openedAt: new Date(position.openedAt).toISOString(),
  })
  exchange.get('/uc/forex/positions', { session: 'needed' }, ({ person }) =>
    engine.positionsOf(person).map(positionRow),
  )

  // The side is in lower case on its own and in upper case within the type: a limit order to buy
  // has "buy" and "BUY_LIMIT".
  const pendingRow = (order: PendingOrder) => ({
    id: order.id,
    symbol: order.symbol,
    side: order.side.toLowerCase(),
    type: `${order.side}_${order.type}`,
    volume: order.volume.toNumber(),
    price: String(order.target),
    stopLoss: order.stopLoss,
    takeProfit: order.takeProfit,
    leverage: order.leverage,
    status: 'PENDING',
    createdAt: utcTime(order.at),
  })
  exchange.get('/uc/forex/orders/pending', { session: 'needed' }, ({ person }) => ({
    records: engine.pendingOf(person).map(pendingRow),
  }))

  exchange.get(
    '/uc/forex/positions/history',
    { session: 'needed', query: ['page', 'size'] },
    ({ person, query }) => {
      // These are this person's trades alone, so 48 of them at 20 a page make 3 pages. Only a
      // liquidation changes the status; a stop-loss or take-profit shows in closeReason.
      const { closed } = engine.accountOf(person)
      const size = Number(query.size)
      return {
        content: pageOf(closed, { pageNo: query.page, pageSize: query.size }).map((position) => ({
          ...positionRow(position),
          closePrice: position.closePrice,
          realizedPnl: position.profit.toNumber(),
          commission: position.commission.toFixed(2),
          closedAt: localTime(position.closedAt),
          closeReason: position.reason === 'CLOSED' ? '' : position.reason,
          status: position.reason === 'LIQUIDATION' ? 'LIQUIDATED' : 'CLOSED',
        })),
        totalPages: Math.ceil(closed.length / size),
      }
    },
  )

  const wishFields = ['symbol', 'side', 'volume', 'leverage', 'sl?', 'tp?']
  // Checks the side and the form of the numbers. Symbol, volume range and leverage are left to the
  // engine, where a leverage that Number turned into NaN fails the range test.
  function readWish(person: Wish['person'], form: Record<string, string>): Wish {
    const { symbol, side, volume, leverage, sl, tp } = form
    if (side !== 'BUY' && side !== 'SELL') throw refuse(400, `side "${side}" is not known`)
    if (!plainNumber.test(volume!)) throw refuse(400, `volume "${volume}" is not a number`)
    return {
      ...{ person, symbol: symbol!, side, volume: new Big(volume!), leverage: Number(leverage) },
      stopLoss: readLevel(sl, 'sl'),
      takeProfit: readLevel(tp, 'tp'),
    }
  }
  exchange.post('/uc/forex/order/market', { session: 'needed', form: wishFields }, ({ person, form }) =>
    positionRow(engine.buyOrSell(readWish(person, form))),
  )
  exchange.post(
    '/uc/forex/order/pending',
    { session: 'needed', form: [...wishFields, 'orderType', 'targetPrice'] },
    ({ person, form }) => {
      const type = form.orderType
      if (type !== 'LIMIT' && type !== 'STOP') throw refuse(400, `orderType "${type}" is not known`)
      // readPrice gives undefined only for a missing text, hence the assertion.
      return pendingRow(
        engine.wait(readWish(person, form), type, readPrice(form.targetPrice, 'targetPrice')!),
      )
    },
  )
  exchange.delete('/uc/forex/order/pending/:id', { session: 'needed' }, ({ person, params }) =>
    engine.cancel(person, params.id!),
  )
  exchange.post('/uc/forex/position/close/:id', { session: 'needed' }, ({ person, params }) =>
    engine.close(person, params.id!),
  )
  // Each level has three cases: a field that is not sent leaves it alone, "0" removes it, a price
  // replaces it. The conditional spreads keep unsent keys out of the object, because the engine
  // copies undefined values too and would otherwise erase a level nobody mentioned.
  exchange.put(
    '/uc/forex/position/modify/:id',
    { session: 'needed', form: ['sl?', 'tp?'] },
    ({ person, params, form }) =>
      engine.modify(person, params.id!, {
        ...(form.sl !== undefined && { stopLoss: readLevel(form.sl, 'sl') }),
        ...(form.tp !== undefined && { takeProfit: readLevel(form.tp, 'tp') }),
      }),
  )
  // Sets the figure that the account reports; an order brings its own leverage.
  exchange.put('/uc/forex/account/leverage', { session: 'needed', form: ['leverage'] }, ({ person, form }) =>
    engine.setLeverage(person, Number(form.leverage)),
  )

  exchange.post(
    '/uc/forex/transfer',
    { session: 'needed', form: ['direction', 'coin', 'amount'] },
    ({ person, form }) => {
      if (form.coin !== 'USDT') throw refuse(500, 'Only USDT can be moved to and from the forex account')
      const inwards = form.direction === 'TO_FOREX'
      if (!inwards && form.direction !== 'FROM_FOREX')
        throw refuse(400, `direction "${form.direction}" is not known`)
      const [from, to]: [Wallet, Wallet] = inwards ? ['spot', 'forex'] : ['forex', 'spot']
      // The engine never freezes margin in the wallet, so money that backs a position still counts
      // as available there. For the way out, the comparison with the engine's free margin is what
      // holds it back.
      const amount = readSum(form.amount)
      // The margin of open positions and pending orders has to stay.
      if (!inwards && amount.gt(engine.accountOf(person).free)) throw refuse(500, 'Insufficient balance')
      if (amount.lt(REVIEWED_FROM)) {
        pass(person, from, to, 'USDT', amount)
        return { status: 'COMPLETED' }
      }
      // The money stays in its wallet, frozen. In the forex wallet it still counts in the balance
      // but is taken off the free margin, so it cannot back a new position meanwhile.
      if (!freeze(person, from, 'USDT', amount)) throw refuse(500, 'Insufficient balance')
      return { status: 'PENDING' }
    },
  )

  /** Brings an instrument to a price, and fills the orders that wait there: { symbol, price }. */
  exchange.control('forex-price', ({ symbol, price }) => {
    // The step follows at once, so that orders and levels reached by the new price don't wait for
    // the next regular one. Over the weekend step does nothing, and only the price changes.
    market.push(String(symbol), Number(price))
    engine.step()
  })
  /** Closed trades of the past: { rows }. */
  exchange.control('forex-past', ({ rows = 45 }) => {
    for (let index = 0; index < Number(rows); index++) rememberTrade(index)
  })

  const { demo } = exchange
  const demoWish = (symbol: string, side: Wish['side'], volume: string): Wish => ({
    ...{ person: demo, symbol, side, volume: new Big(volume), leverage: 100 },
  })
  const reasons = ['CLOSED', 'TAKE_PROFIT', 'STOP_LOSS', 'CLOSED', 'LIQUIDATION'] as const
  // Works backwards from a profit to an opening price. Index 1 is 0.2 lots of GOLD, bought: the
  // profit is 24.6 + 1 = 25.6 dollars, a price change of 1 is worth 20, so it opened 1.28 below
  // the current bid. It closed 59 hours ago and opened 8 hours before that.
  function rememberTrade(index: number): void {
    const wish = demoWish(index % 2 ? 'GOLD' : 'USDJPY', index % 3 ? 'BUY' : 'SELL', '0.2')
    const reason = reasons[index % reasons.length]!
    const profit = new Big(reason === 'TAKE_PROFIT' || index % 4 === 0 ? 24.6 : -8.4).plus(index % 7)
    const { bid } = market.quote(wish.symbol)!
    const perPrice = wish.symbol === 'GOLD' ? 20 : 20_000 * market.dollarsPerUnit(wish.symbol)
    const change = (profit.toNumber() / perPrice) * (wish.side === 'BUY' ? 1 : -1)
    const closedAt = exchange.now() - (52 + index * 7) * 3_600_000
    engine.rememberClosed({
      ...wish,
      id: engine.nextId(),
      openPrice: Number((bid - change).toFixed(3)),
      closePrice: bid,
      margin: new Big(0),
      ...{ profit, commission: new Big(0.6), reason, closedAt, openedAt: closedAt - 8 * 3_600_000 },
    })
  }
  // A higher index lies further back and rememberClosed appends, so this order puts the newest
  // trade first.
  for (let index = 0; index < 3; index++) rememberTrade(index)
  const [euro, pound] = [market.quote('EURUSD')!, market.quote('GBPUSD')!]
  // Bought 0.0006 below the bid, 0.1 lots start with a profit of 6 dollars; the sale after it,
  // 0.0009 below the ask, starts with a loss of 4.50. Neither passes the checks for margin or
  // opening hours.
  engine.remember(demoWish('EURUSD', 'BUY', '0.1'), Number((euro.bid - 0.0006).toFixed(5)), 5)
  engine.remember(demoWish('GBPUSD', 'SELL', '0.05'), Number((pound.ask - 0.0009).toFixed(5)), 2)
}
