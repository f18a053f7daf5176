import { placeOnce, QUICK_READ } from '#/core/actions/placeOnce'
import { freshAnswer, type Press } from '#/core/actions/unconfirmed'
import { needList } from '#/core/answers/readAnswer'
import { apiGet } from '#/core/api/client'
import {
  forexApi,
  pendingOrdersQuery,
  positionsQuery,
  type ForexOrder,
  type ForexPending,
} from '#/features/forex/forexQueries'
import {
  normalizeForexPosition,
  normalizeOrder,
  type ForexPendingOrder,
  type ForexPosition,
} from '#/features/forex/forexRecords'
import { plainName } from '#/features/forex/forexRules'

type Placed = ForexPosition | ForexPendingOrder

/** Ids get a prefix, since a position and an order may have the same number. */
const together = (positions: ForexPosition[], orders: ForexPendingOrder[]): Placed[] => [
  ...positions.map((position) => ({ ...position, id: `position ${position.id}` })),
  ...orders.map((order) => ({ ...order, id: `order ${order.id}` })),
]

async function readPlaced(): Promise<Placed[]> {
  const [positions, orders] = await Promise.all([
    apiGet('/uc/forex/positions', QUICK_READ),
    apiGet('/uc/forex/orders/pending', QUICK_READ),
  ])
  return together(needList(positions).map(normalizeForexPosition), needList(orders).map(normalizeOrder))
}

/** The exchange may round a stop loss or take profit to the instrument's digits. */
const isLevel = (listed = 0, sent = '0') => Math.abs(listed - Number(sent)) <= listed / 10_000

/**
 * Places a market order or a pending one. Returns its row when it was found after a lost answer: by then, a pending
 * order may have become a position.
 */
export function placeForexOrder(order: ForexOrder | ForexPending, press: Press): Promise<Placed | undefined> {
  const waits = 'targetPrice' in order
  const isAlike = (row: Placed) =>
    plainName(row.symbol) === plainName(order.symbol) &&
    row.side === order.side &&
    row.volume === Number(order.volume) &&
    isLevel(row.stopLoss, order.sl) &&
    isLevel(row.takeProfit, order.tp)
  return placeOnce(press, {
    kind: 'forex',
    sent: order,
    read: readPlaced,
    fresh() {
      const positions = freshAnswer(positionsQuery)
      const orders = freshAnswer(pendingOrdersQuery)
      return positions && orders && together(positions, orders)
    },
    atMarket: !waits,
    isSame: (row) =>
      isAlike(row) && (!('targetPrice' in row) || (waits && row.targetPrice === Number(order.targetPrice))),
    becomesSame: (row) => 'targetPrice' in row && isAlike(row),
    place: () => (waits ? forexApi.pendingOrder(order) : forexApi.marketOrder(order)).then(() => undefined),
  })
}
