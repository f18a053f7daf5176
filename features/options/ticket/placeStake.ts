import { placeOnce, QUICK_READ } from '#/core/actions/placeOnce'
import { freshAnswer, type Press } from '#/core/actions/unconfirmed'
import { exactNumber, needList, type ServerRecord } from '#/core/answers/readAnswer'
import { askOrders, listedOrders, type OptionMarket } from '#/features/options/optionQueries'
import { mapOrder, type OptionOrder } from '#/features/options/optionRecords'

export interface Stake {
  market: OptionMarket
  /** BTC or AAPL, as the exchange calls it. */
  symbol: string
  isUp: boolean
  seconds: number
  /** From `asSent`. */
  amount: string
}

/** Reads the row of an order. A coin's order is down with the type 0, a stock's with any type but 1. */
function readStake(row: ServerRecord, { market, symbol }: Stake): OptionOrder {
  const order = mapOrder(row, symbol, false)
  const isDown = market === 'stock' && (exactNumber(row.type) ?? 1) !== 1
  return isDown ? { ...order, direction: 'SELL' } : order
}

/** Places an order, and never stakes twice because an answer was lost, although the request carries no id. */
export const placeStake = (
  press: Press,
  stake: Stake,
  send: (stake: Stake) => Promise<unknown>,
): Promise<unknown> =>
  placeOnce(press, {
    kind: `options ${stake.symbol}`,
    sent: stake,
    async read() {
      const { active, completed } = await askOrders(stake.symbol, QUICK_READ)
      return [active, completed].flatMap(needList).map((row) => readStake(row, stake))
    },
    fresh() {
      const orders = freshAnswer(listedOrders(stake.market, stake.symbol))
      return orders && [...orders.active, ...orders.completed]
    },
    atMarket: true,
    isSame: ({ direction, amount, seconds }) =>
      (direction === 'BUY') === stake.isUp && amount === Number(stake.amount) && seconds === stake.seconds,
    place: () => send(stake),
  })
