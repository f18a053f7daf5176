/*
 * Fills margin orders against an order book and liquidates accounts whose assets no longer cover
 * their debt well enough. `place` borrows what is lacking if asked, sets the payment aside and
 * trades at once; limit orders with a remainder stay open for `step` to try again. A fill runs
 * through `settle`, where the order matters: coins move, the entry price is updated, the fee is
 * taken, then loans may be paid back. Balances and loans are kept by `openMarginAccounts`, whose
 * members are returned together with the engine's own.
 */
import Big from 'big.js'
import type { Person } from '../../people.ts'
import type { Prices } from '../../prices.ts'
import { Refusal, refuse } from '../../refusal.ts'
import { bookOf, sweep, type Book } from '../markets/book.ts'
import { TAKER_RATE } from '../spot/spotEngine.ts'
import {
  LIQUIDATION,
  marginPair,
  marginPairs,
  openMarginAccounts,
  type MarginAccount,
  type MarginPair,
} from './marginAccounts.ts'

export interface MarginWish {
  account: MarginAccount
  pair: MarginPair
  side: 'buy' | 'sell'
  type: 'market' | 'limit'
  /** In the base coin. */
  amount: Big
  price?: Big | undefined
  leverage: number
  /** Borrows what the account lacks for this order. */
  autoBorrow: boolean
  /** Pays back loans with what the order brings in. */
  autoRepay: boolean
}
export interface MarginOrder extends MarginWish {
  id: number
  status: 'open' | 'filled' | 'cancelled' | 'cancelled_liquidation'
  filled: Big
  /**
   * What is still set aside of the coin the order pays with: quote for a buy, base for a sale.
   */
  frozen: Big
  at: number
  group?: number
}
export interface MarginLiquidation {
  id: number
  account: MarginAccount
  partial: boolean
  sold: { coin: string; amount: Big }
  repaid: { coin: string; amount: Big }
  fee: Big
  badDebt: Big
  ratios: [before: number, after: number | undefined]
  at: number
}

export type MarginEngine = ReturnType<typeof openMarginEngine>

const zero = new Big(0)
const LIQUIDATION_FEE = 0.005
/** In dollars. */
const LEAST_PURCHASE = 5
/** How long an account may stay below the limit before it is liquidated: time to act on the warning. */
const LAST_MOMENTS_MS = 3000

/** Spot orders that may be paid with borrowed coins, against the book of everybody else. */
export function openMarginEngine(exchange: { prices: Prices; now(): number }) {
  const { prices } = exchange
  const money = openMarginAccounts(exchange)
  const activated = new Set<Person>()
  const orders: MarginOrder[] = []
  const liquidations: MarginLiquidation[] = []
  // When each account was first seen below the liquidation ratio; recovery or liquidation removes
  // the entry.
  const sinking = new Map<MarginAccount, number>()

  const bookFor = ({ symbol }: MarginPair) => {
    const market = prices.market(symbol)
    if (!market) throw refuse(500, `${symbol} is not traded`)
    return bookOf(market, exchange.now())
  }
  const paidCoin = ({ side, pair }: MarginWish) => (side === 'buy' ? pair.quote : pair.base)

  function place(wish: MarginWish): MarginOrder {
    const { account, pair, side, type, amount, price } = wish
    if (!activated.has(account.person)) throw refuse(500, 'Margin account is not activated')
    const coin = paidCoin(wish)
    const book = bookFor(pair)
    const cost = () => (type === 'limit' ? amount.times(price!) : sweep(book.asks, amount).cost)
    // Rounded up so that the sum set aside covers the cost: 0.000000005 becomes 0.00000001.
    const frozen = (side === 'sell' ? amount : cost()).round(8, Big.roundUp)
    if (side === 'buy' && frozen.times(prices.of(coin)).lt(LEAST_PURCHASE))
      throw refuse(500, 'Minimum order is 5 USDT')
    // With 1000 USDT needed and 400 free, 600 is borrowed. Without `autoBorrow` the shortfall
    // makes `lock` refuse, before an order exists.
    const missing = frozen.minus(money.held(account, coin).free)
    if (missing.gt(0) && wish.autoBorrow) money.borrow(account, coin, missing)
    money.lock(account, coin, frozen)
    const order: MarginOrder = {
      ...wish,
      id: 61_001 + orders.length,
      status: 'open',
      filled: zero,
      frozen,
      at: exchange.now(),
    }
    orders.push(order)
    trade(order, book)
    return order
  }

  // Used for the first attempt and for later steps. A market order ends here either way, so only
  // limit orders can stay open.
  function trade(order: MarginOrder, { asks, bids }: Book): void {
    const rest = order.amount.minus(order.filled)
    const { filled, cost } = sweep(order.side === 'buy' ? asks : bids, rest, order.price)
    if (filled.gt(0)) settle(order, filled, cost)
    if (order.filled.gte(order.amount)) end(order, 'filled')
    else if (order.type === 'market') end(order, 'cancelled')
  }

  function settle(order: MarginOrder, filled: Big, cost: Big): void {
    const { account, pair, side, id } = order
    const buys = side === 'buy'
    const [given, got] = buys ? [cost, filled] : [filled, cost]
    const [paid, received] = buys ? [pair.quote, pair.base] : [pair.base, pair.quote]
    const kind = buys ? 'MARGIN_BUY' : 'MARGIN_SELL'
    // Released first, because `pay` draws on what is free and could refuse a sum that is still set
    // aside.
    money.lock(account, paid, given.times(-1))
    money.pay(account, paid, given.times(-1), kind, id)
    money.pay(account, received, got, kind, id)
    // Only the real cost leaves the reserve. A limit buy of 2 at 100 sets 200 aside; filled at 99
    // it costs 198, and `end` gives the other 2 back.
    order.frozen = order.frozen.minus(given)
    order.filled = order.filled.plus(filled)
    // Must run before the fee and the repayment: the earlier position is worked out by subtracting
    // this fill from the present one, and a fee in the base coin would distort it.
    updateEntry(
      account,
      pair.base,
      buys ? filled : filled.times(-1),
      cost.div(filled).times(prices.of(pair.quote)),
    )

    // The fee is taken in the quote coin, or in the base coin when too little of that is left.
    const fee = cost.times(TAKER_RATE).round(8, Big.roundDown)
    if (money.held(account, pair.quote).free.gte(fee))
      money.pay(account, pair.quote, fee.times(-1), 'MARGIN_FEE', id)
    else money.pay(account, pair.base, filled.times(-TAKER_RATE).round(8, Big.roundUp), 'MARGIN_FEE', id)
    if (order.autoRepay) payBack(account, received, got)
  }

  // Pays the oldest loans first. With 100 received and debts of 60 and 80, the first gets 60 and
  // the second 40.
  function payBack(account: MarginAccount, coin: string, received: Big): void {
    let left = received
    for (const loan of money.owedBy(account, coin)) {
      // What is free is a limit too, since the fee may already have come out of the coins just
      // received.
      const [owed, free] = [money.debtOf(loan), money.held(account, coin).free]
      const part = [left, owed, free].reduce((least, one) => (one.lt(least) ? one : least))
      if (part.lte(0)) return
      money.repay(loan, part)
      left = left.minus(part)
    }
  }

  /** Updates the average entry price of a position after a trade, and clears its levels once it is closed. */
  function updateEntry(account: MarginAccount, coin: string, change: Big, price: Big): void {
    const position = money.holding(account, coin)
    const after = netOf(account, coin)
    const before = after.minus(change)
    // An empty position counts as the same side, so its first trade sets the entry. Buying 3 at
    // 120 on top of 1 at 100 averages to 115. Reducing a position keeps its entry; crossing zero
    // takes the price of this trade.
    const isSameSide = before.times(change).gte(0)
    if (after.abs().lt(1e-8)) Object.assign(position, { entry: zero, takeProfit: zero, stopLoss: zero })
    else if (isSameSide)
      position.entry = before.abs().times(position.entry).plus(change.abs().times(price)).div(after.abs())
    else if (before.times(after).lt(0)) position.entry = price
  }
  // The position in a coin: holdings minus borrowed principal, negative for a short. Borrowing 5
  // changes nothing, as both sides grow by 5; selling those 5 makes it 5 lower. Interest is not
  // counted.
  function netOf(account: MarginAccount, coin: string): Big {
    const { free, frozen } = money.held(account, coin)
    return money.owedBy(account, coin).reduce((net, loan) => net.minus(loan.principal), free.plus(frozen))
  }

  // Gives back whatever is still set aside, so a partly filled order keeps its fills and frees the
  // rest.
  function end(order: MarginOrder, status: MarginOrder['status']): void {
    money.lock(order.account, paidCoin(order), order.frozen.times(-1))
    order.frozen = zero
    order.status = status
  }
  const open = () => orders.filter(({ status }) => status === 'open')

  /** Everything is sold, and the debt paid back as far as that goes. */
  function liquidate(account: MarginAccount): void {
    const before = money.sums(account).ratio!
    const till = account.pair?.quote ?? 'USDT'
    const inTill = (coin: string, amount: Big) => amount.times(prices.of(coin)).div(prices.of(till))
    const id = 71_001 + liquidations.length
    // Orders go first: the sale below takes free coins only, and ending an order frees what it had
    // set aside.
    open()
      .filter((order) => order.account === account)
      .forEach((order) => end(order, 'cancelled_liquidation'))
    let [fee, badDebt] = [zero, zero]
    let sold = { coin: till, amount: zero }
    for (const coin of money.coinsOf(account)) {
      const amount = money.held(account, coin).free
      if (coin === till || amount.lte(0)) continue
      // Coins are sold at the current price rather than through the book. A holding worth 1000
      // brings in 995, and 5 is the fee.
      const part = inTill(coin, amount).times(LIQUIDATION_FEE)
      money.pay(account, coin, amount.times(-1), 'MARGIN_LIQUIDATION', id)
      money.pay(
        account,
        till,
        inTill(coin, amount).minus(part).round(8, Big.roundDown),
        'MARGIN_LIQUIDATION',
        id,
      )
      fee = fee.plus(part)
      // The record names just the coin with the highest value sold.
      if (inTill(coin, amount).gt(inTill(sold.coin, sold.amount))) sold = { coin, amount }
    }
    // There is at least one loan here, because `watch` gets a ratio only for accounts with debt.
    const loans = money.owedBy(account)
    const repaid = { coin: loans[0]!.coin, amount: money.debtOf(loans[0]!) }
    for (const loan of loans) {
      const [cost, free] = [inTill(loan.coin, money.debtOf(loan)), money.held(account, till).free]
      // Loans are served in turn until the till is empty. A loan costing 1000 with 950 left adds
      // 50 to the bad debt; gaps under 1e-7 are dropped as rounding.
      const paid = (cost.lt(free) ? cost : free).round(8, Big.roundDown)
      money.pay(account, till, paid.times(-1), 'MARGIN_LIQUIDATION', id)
      badDebt = badDebt.plus(cost.minus(paid).lt(1e-7) ? 0 : cost.minus(paid))
      money.end(loan, 'liquidated')
    }
    for (const position of account.coins.values())
      Object.assign(position, { entry: zero, takeProfit: zero, stopLoss: zero })
    liquidations.push({
      id,
      account,
      partial: false,
      sold,
      repaid,
      fee,
      badDebt,
      ratios: [before, undefined],
      at: exchange.now(),
    })
  }

  // The time below the limit must be unbroken: a ratio back at 1.1, or no debt at all, starts the
  // count afresh. An account first seen low at 0 ms survives a check at 2000 ms and is liquidated
  // at 3000 ms.
  function watch(account: MarginAccount): void {
    const { ratio } = money.sums(account)
    if (ratio === undefined || ratio >= LIQUIDATION) return void sinking.delete(account)
    const since = sinking.get(account) ?? exchange.now()
    sinking.set(account, since)
    if (exchange.now() - since < LAST_MOMENTS_MS) return
    sinking.delete(account)
    liquidate(account)
  }

  /** Closes positions whose price has reached their take-profit or stop-loss. */
  function closeAtLevels(account: MarginAccount): void {
    for (const [coin, { takeProfit, stopLoss }] of account.coins) {
      if (takeProfit.eq(0) && stopLoss.eq(0)) continue
      const price = prices.of(coin)
      const net = netOf(account, coin)
      // For a short the two levels swap places: it profits when the price falls. With take-profit
      // 90 and stop-loss 120 it closes at 90 or less, or at 120 or more. A level of 0 is not set.
      const [high, low] = net.gt(0) ? [takeProfit, stopLoss] : [stopLoss, takeProfit]
      if (!(high.gt(0) && high.lte(price)) && !(low.gt(0) && low.gte(price))) continue
      // Cleared before ordering, so the same level does not trigger another order at the next
      // step.
      Object.assign(money.holding(account, coin), { takeProfit: zero, stopLoss: zero })
      const side = net.gt(0) ? 'sell' : 'buy'
      const amount = net.abs().round(8, Big.roundDown)
      try {
        const pair = account.pair ?? marginPair(`${coin}/USDT`)
        place({
          account,
          pair,
          side,
          type: 'market',
          amount,
          leverage: 1,
          autoBorrow: false,
          autoRepay: true,
        })
      } catch (failure) {
        // Nothing free to close it with: the position stays.
        if (!(failure instanceof Refusal)) throw failure
      }
    }
  }

  return {
    ...money,
    pairs: marginPairs,
    activated,
    orders,
    liquidations,
    place,
    end,
    netOf,
    /** One step of the market: interest, open orders, take-profits, stop-losses and liquidations. */
    step() {
      // Interest comes first so that the ratios checked below include it.
      money.chargeInterest()
      open().forEach((order) => trade(order, bookFor(order.pair)))
      // Levels come before the liquidation check, since closing a position can repay debt and lift
      // the ratio.
      for (const account of money.accounts) {
        closeAtLevels(account)
        watch(account)
      }
    },
  }
}
