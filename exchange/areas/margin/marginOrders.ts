/*
 * Serves the routes that place, list and cancel margin orders and set take-profit and stop-loss
 * levels. Form texts are checked and converted here, then `margin.place` does the borrowing,
 * locking and trading. Levels are merely stored on the holding; the engine compares them with the
 * price at each step. `row` shapes orders for both lists.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import { readSum } from '../../sums.ts'
import { marginPair } from './marginAccounts.ts'
import type { MarginOrder } from './marginEngine.ts'
import { readAccount } from './marginOverview.ts'
import { rememberMargin } from './marginPast.ts'

/** Orders paid from margin accounts, and the levels at which positions end. */
export default function marginOrders(exchange: Exchange): void {
  const { margin } = exchange
  rememberMargin(exchange)

  exchange.get('/uc/margin/trade/open-orders', { session: 'needed' }, ({ person }) =>
    margin.orders
      .filter(({ account, status }) => account.person === person && status === 'open')
      .toReversed()
      .map(row),
  )
  exchange.get(
    '/uc/margin/trade/orders',
    { session: 'needed', query: ['pageNo', 'pageSize'] },
    ({ person, query }) => {
      const past = margin.orders.filter(
        ({ account, status }) => account.person === person && status !== 'open',
      )
      return {
        records: pageOf(past.toReversed(), query).map(row),
      }
    },
  )

  // Sums, words and leverage are checked before the engine is called, so a malformed form neither
  // borrows nor locks anything.
  exchange.post(
    '/uc/margin/trade/order',
    {
      session: 'needed',
      form: [
        ...['symbol', 'side', 'orderType', 'amount', 'leverage', 'autoBorrow', 'autoRepay', 'walletType'],
        'price?',
      ],
    },
    ({ person, form }) => {
      if (!form.symbol!.includes('/')) throw refuse(400, `symbol "${form.symbol}" is no pair`)
      const pair = marginPair(form.symbol)
      const type = oneOf(form.orderType, 'limit', 'market')
      // A limit order without a price and a market order with one are both refused; the engine
      // relies on this when it multiplies by the price.
      if ((type === 'limit') !== (form.price !== undefined))
        throw refuse(400, `a ${type} order ${form.price ? 'has no' : 'needs a'} price`)
      const leverage = Number(form.leverage)
      // Whole numbers from 1 up to the pair's maximum: for BTC/USDT 10 passes, while 11 and 2.5
      // are refused.
      if (!Number.isInteger(leverage) || leverage < 1 || leverage > pair.maxLeverage)
        throw refuse(500, `Leverage ${form.leverage} is not available`)
      // The pair code is rebuilt without its slash, BTC/USDT as BTCUSDT, because `readAccount`
      // accepts only capitals and digits.
      const order = margin.place({
        account: readAccount(exchange, person, { ...form, pairSymbol: pair.base + pair.quote }),
        pair,
        side: oneOf(form.side, 'BUY', 'SELL') === 'BUY' ? 'buy' : 'sell',
        type,
        amount: readSum(form.amount),
        price: form.price === undefined ? undefined : readSum(form.price, 'price'),
        leverage,
        autoBorrow: oneOf(form.autoBorrow, 'true', 'false') === 'true',
        autoRepay: oneOf(form.autoRepay, 'true', 'false') === 'true',
      })
      // The order has already met the book once, so it may be filled by now, or cancelled if it
      // was a market order that found too little.
      return { orderId: order.id, status: order.status }
    },
  )
  exchange.post('/uc/margin/trade/cancel', { session: 'needed', form: ['orderId'] }, ({ person, form }) => {
    const order = margin.orders.find(({ id }) => String(id) === form.orderId)
    if (order?.account.person !== person || order.status !== 'open')
      throw refuse(500, 'This order is no longer open')
    // Coins already traded stay traded; only the unused reserve is freed.
    margin.end(order, 'cancelled')
  })

  exchange.post(
    '/uc/margin/trade/sl-tp',
    { session: 'needed', form: ['coin', 'walletType', 'pairSymbol?', 'takeProfit?', 'stopLoss?'] },
    ({ person, form }) => {
      const account = readAccount(exchange, person, form)
      if (margin.netOf(account, form.coin!).eq(0)) throw refuse(500, `You have no ${form.coin} position`)
      // Both texts are read before either level is stored, so a refusal of the second leaves the
      // first unchanged too.
      const levels = [form.takeProfit, form.stopLoss].map((text) =>
        text === undefined ? undefined : readSum(text),
      )
      const position = margin.holding(account, form.coin!)
      // A level left out of the form keeps its value. Neither is compared with the current price
      // here: one that is already reached closes the position at the next step.
      position.takeProfit = levels[0] ?? position.takeProfit
      position.stopLoss = levels[1] ?? position.stopLoss
    },
  )
}

/**
 * Narrows a form text to one of the allowed words. The case must match, so "buy" is refused where
 * BUY is expected, and so is a missing value.
 */
function oneOf<Word extends string>(given: string | undefined, ...words: Word[]): Word {
  const found = words.find((word) => word === given)
  if (!found) throw refuse(400, `"${given}" is none of ${words.join(', ')}`)
  return found
}

/**
 * The side is in lower case for odd ids and in capitals for even ones. An open order shows as new
 * or partially_filled, depending on its fills; ended ones show their status in capitals, such as
 * FILLED.
 */
const row = ({
  id,
  pair,
  side,
  type,
  amount,
  filled,
  price,
  leverage,
  status,
  account,
  group,
  at,
}: MarginOrder) => ({
  id,
  pairSymbol: pair.base + pair.quote,
  side: id % 2 ? side : side.toUpperCase(),
  orderType: type,
  amount: amount.toFixed(),
  filledAmount: filled.toNumber(),
  price: price?.toFixed() ?? null,
  leverage: String(leverage),
  status: status === 'open' ? (filled.gt(0) ? 'partially_filled' : 'new') : status.toUpperCase(),
  walletType: account.pair ? 'isolated' : 'CROSS',
  ocoGroupId: group ?? null,
  createdAt: new Date(at).toISOString(),
})
