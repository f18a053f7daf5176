import { freshAnswer, placeOnce, QUICK_READ } from '#/core/actions/placeOnce'
import { askOrders, ordersKey, type OptionMarket, type OptionOrders } from '#/features/options/optionQueries'
import { mapOrder, orderRows } from '#/features/options/optionRecords'

export interface Stake {
  market: OptionMarket
  /** BTC or AAPL, as the exchange calls it. */
  symbol: string
  isUp: boolean
  seconds: number
  /** As typed. */
  amount: string
}

/** An order carries no number of its own, and nobody wants to stake twice because an answer was lost. */
export const placeStake = (stake: Stake, send: (stake: Stake) => Promise<unknown>): Promise<string> =>
  placeOnce({
    name: `option ${JSON.stringify(stake)}`,
    async read() {
      const { active, completed } = await askOrders(stake.symbol, QUICK_READ)
      return [active, completed].flatMap(orderRows).map((row) => mapOrder(row, stake.symbol, false))
    },
    known() {
      const orders = freshAnswer<OptionOrders<{ id: string }>>(ordersKey(stake.market, stake.symbol))
      return orders && [...orders.active, ...orders.completed].map(({ id }) => id)
    },
    nameOf: ({ id }) => id,
    isSame: ({ direction, amount, seconds }) =>
      (direction === 'BUY') === stake.isUp && amount === Number(stake.amount) && seconds === stake.seconds,
    async place() {
      await send(stake)
      return ''
    },
  })
