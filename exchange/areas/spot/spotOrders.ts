/*
 * Puts spot trading on HTTP. Forms are checked and turned into orders here, while the engine on
 * exchange.spot matches them and moves the money. Both sides share the engine's list of orders:
 * cancelling searches it, the two listings filter it by person, and the demo account's past is
 * written into it at set-up. Two controls let a test fill resting orders or delay cancelling.
 */
import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import { balanceOf, type Person } from '../../people.ts'
import { readSum } from '../../sums.ts'
import { localTime } from '../../times.ts'
import { MAKER_RATE, TAKER_RATE, type NewOrder, type SpotOrder } from './spotEngine.ts'

/**
 * The position is the number that clients send and receive, so '1' is a limit order. Reordering
 * the list changes the meaning of requests and of rows.
 */
const types = ['market', 'limit', 'stop', 'trailing'] as const
const statuses = { open: 0, filled: 1, cancelled: 2, expired: 3 }
const HOUR = 3_600_000

/** Placing, cancelling and listing spot orders, what can be spent on them, and their fees. */
export default function spotOrders(exchange: Exchange): void {
  const engine = exchange.spot
  // Shared by the cancel route and the control that switches it; until then a cancel takes effect
  // at once.
  let cancelsLater = false

  exchange.post(
    '/tx/spot/add',
    {
      session: 'needed',
      form: [
        'symbol',
        'direction',
        'type',
        'timeInForce',
        'amount',
        'amount2?',
        'price?',
        'stopPrice?',
        'callbackRate?',
      ],
    },
    ({ person, form, request }) => {
      // The test's client sends this name in capitals, but it is looked up in lower case.
      if (request.headers['x-order-source'] !== 'mobile') throw refuse(400, 'X-Order-Source is missing')
      const order = engine.place(readOrder(person, form))
      // Market and limit orders trade inside place, so the status may already be filled or
      // cancelled. The extra flag comes only with even numbers: a filled 880_006 has it, a filled
      // 880_007 does not.
      return {
        orderId: order.id,
        status: statuses[order.status],
        ...(order.status === 'filled' && order.id % 2 === 0 && { filledImmediately: true }),
      }
    },
  )

  exchange.post('/tx/spot/cancel', { session: 'needed', form: ['orderId'] }, ({ person, form, reply }) => {
    // The number arrives as text, so it is compared as text. Somebody else's order is not found,
    // and gets the same refusal as an unknown or finished one.
    const order = engine.orders.find((one) => one.person === person && String(one.id) === form.orderId)
    if (order?.status !== 'open') throw refuse(500, 'This order is no longer open')
    if (!cancelsLater) return engine.end(order, 'cancelled')
    // Only the wish is noted: the order stays open and its money frozen until the engine's next
    // step ends it. Until then spot-fill can still fill it.
    order.cancelRequestedAt = exchange.now()
    return reply.send({
      code: 0,
      message: 'Cancel requested',
      data: { cancelRequestedAt: order.cancelRequestedAt },
    })
  })

  const paged = { session: 'needed' as const, query: ['pageNo', 'pageSize'] }
  // Splits a person's orders into those still open and all the others, whatever ended them.
  const page = (person: Person, query: Record<string, string>, isOpen: boolean) => {
    const mine = engine.orders.filter(
      (order) => order.person === person && (order.status === 'open') === isOpen,
    )
    // Orders are appended as they come, so reversing puts the newest first. That has to happen
    // before the page is cut, and the total counts all pages.
    return {
      rows: pageOf(mine.toReversed(), query).map(row),
      total: mine.length,
    }
  }
  exchange.get('/tx/spot/open-orders', paged, ({ person, query }) => page(person, query, true).rows)
  exchange.get('/tx/spot/history', paged, ({ person, query }) => {
    const { rows, total } = page(person, query, false)
    return { records: rows, total, current: Number(query.pageNo) }
  })

  exchange.get('/tx/spot/balance', { session: 'needed', query: ['coin'] }, ({ person, query }) => {
    // Without an argument toFixed writes every digit and no exponent, so tiny balances stay plain
    // decimals.
    const available = balanceOf(person, 'spot', query.coin!).available.toFixed()
    return query.coin === 'USDT' ? { coin: 'USDT', balance: available } : available
  })

  exchange.get('/uc/fees/me', { session: 'needed' }, () => ({
    level: 0,
    name: 'VIP 0',
    spotFee: String(TAKER_RATE),
    futuresFee: 0.0005,
  }))
  // Looks only at how the symbol ends. Both rates are sent either way, the maker's as text and the
  // taker's as a number.
  exchange.get('/tx/fees/resolved', { session: 'needed', query: ['symbol'] }, ({ query }) => ({
    symbol: query.symbol,
    // Pairs against USDC have one fee instead of a maker's and a taker's.
    makerTakerActive: query.symbol!.endsWith('USDT') ? 1 : 0,
    makerRate: String(MAKER_RATE),
    takerRate: TAKER_RATE,
  }))

  // Without a share everything left is filled; 0.25 fills a quarter of what is left, so a second
  // call takes a quarter of the smaller rest.
  exchange.control('spot-fill', ({ share = 1 }) => engine.fill(Number(share)))
  /** From now on a cancel is only accepted, and done at the market's next step. */
  exchange.control('spot-cancel-later', ({ later = true }) => void (cancelsLater = later === true))

  // Numbers follow from the length of the list, so orders placed later continue after the
  // remembered ones.
  remember(exchange, engine.orders)
}

/**
 * Refuses a malformed form before the engine sees it, so no money is frozen for it. Whether the
 * pair is traded and the balance suffices is left to the engine.
 */
function readOrder(person: Person, form: Record<string, string>): NewOrder {
  const type = types[Number(form.type)]
  if (!type) throw refuse(400, `type "${form.type}" is not known`)
  if (form.direction !== '0' && form.direction !== '1')
    throw refuse(400, `direction "${form.direction}" is not known`)
  if (!/^[A-Z0-9]+\/[A-Z0-9]+$/.test(form.symbol!)) throw refuse(400, `symbol "${form.symbol}" is no pair`)
  if (!['GTC', 'IOC', 'FOK', 'POST_ONLY'].includes(form.timeInForce!))
    throw refuse(400, `timeInForce "${form.timeInForce}" is not known`)
  const side = form.direction === '0' ? 'buy' : 'sell'
  // Which fields belong depends on type and side, and a superfluous field is refused like a
  // missing one. A market purchase needs amount2 and may not have a price; a limit purchase is the
  // reverse.
  const wanted: Record<string, boolean> = {
    price: type === 'limit',
    stopPrice: type === 'stop',
    callbackRate: type === 'trailing',
    amount2: type !== 'limit' && side === 'buy',
  }
  // The in binds tighter than the comparison, so this compares isWanted with whether the form has
  // the field.
  for (const [name, isWanted] of Object.entries(wanted))
    if (isWanted !== name in form)
      throw refuse(400, `${name} ${isWanted ? 'is missing' : 'does not belong here'}`)
  const read = (name: string) => (name in form ? readSum(form[name], name) : undefined)
  return {
    person,
    pair: form.symbol!,
    side,
    type,
    timeInForce: form.timeInForce!,
    amount: read('amount')!,
    wanted: read('amount2'),
    price: read('price'),
    stopPrice: read('stopPrice'),
    callbackRate: read('callbackRate'),
  }
}

/** Rows were written by two services: every other one names and types its fields differently. */
function row(order: SpotOrder): Record<string, unknown> {
  const { id, pair, side, type, filled, cost, fee, amount, wanted } = order
  const [base, quote] = pair.split('/')
  const price = order.price?.toFixed() ?? '0'
  // Null while nothing is filled, since Big throws on a division by zero. A cost of 600 for 0.01
  // coins gives 60000.
  const average = filled.gt(0) ? cost.div(filled).round(8).toFixed() : null
  const common = {
    price,
    avgFillPrice: average,
    amount2: wanted?.toNumber() ?? 0,
    status: statuses[order.status],
    ...(order.stopPrice && { stopPrice: order.stopPrice.toFixed() }),
    ...(order.cancelRequestedAt && { cancelRequestedAt: order.cancelRequestedAt }),
  }
  // Odd numbers get the first shape, even ones the second. Types swap as well: amount is text and
  // the filled quantity a number in the first, the other way round in the second.
  return id % 2
    ? {
        ...common,
        id,
        symbol: pair,
        direction: side === 'buy' ? 0 : 1,
        type: types.indexOf(type),
        amount: amount.toFixed(),
        filledQuantity: filled.toNumber(),
        cancelReason: null,
        fee: fee.toFixed(),
        createDate: localTime(order.createdAt),
      }
    : {
        ...common,
        orderId: String(id),
        coinSymbol: pair,
        base_symbol: quote,
        coin_symbol: base,
        direction: side.toUpperCase(),
        type: { market: 'MARKET', limit: 'LIMIT', stop: 'STOP_MARKET', trailing: 'TRAILING_STOP' }[type],
        amount: amount.toNumber(),
        tradedAmount: filled.toFixed(),
        cancel_reason: '',
        fee_shown: fee.toNumber(),
        createTime: localTime(order.createdAt),
      }
}

/** What the demo account traded before today. */
function remember(exchange: Exchange, orders: SpotOrder[]): void {
  const { demo: person, prices } = exchange
  // Writes finished orders straight into the list: no balance moves and nothing is frozen.
  const past = (pair: string, side: 'buy' | 'sell', amount: string, share: number, hoursAgo: number) => {
    // The older the trade, the lower its price: 220 hours ago gives 1 - 0.044, so 95.6 % of the
    // current one.
    const price = new Big(prices.of(pair.split('/')[0]!)).times(1 - hoursAgo / 5000).round(4)
    // A share of 0.25 of 0.12 means 0.03 was filled; any share but 1 is recorded as cancelled.
    const filled = new Big(amount).times(share)
    const cost = filled.times(price)
    orders.push({
      person,
      pair,
      side,
      type: 'limit',
      timeInForce: 'GTC',
      amount: new Big(amount),
      price,
      id: 880_001 + orders.length,
      status: share === 1 ? 'filled' : 'cancelled',
      filled,
      cost,
      fee: (side === 'buy' ? cost : filled).times(MAKER_RATE),
      frozen: new Big(0),
      createdAt: exchange.now() - hoursAgo * HOUR,
      reference: price.toNumber(),
    })
  }
  // Listed from oldest to newest, because the history reverses the list and does not sort by time.
  past('BTC/USDT', 'buy', '0.05', 1, 220)
  past('SOL/USDT', 'buy', '20', 1, 170)
  past('ETH/USDT', 'sell', '0.8', 1, 96)
  past('BTC/USDT', 'buy', '0.12', 0.25, 71)
  past('BTC/USDT', 'sell', '0.02', 0, 26)
}
