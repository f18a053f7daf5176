import { freshAnswer, placeOnce, QUICK_READ } from '#/core/actions/placeOnce'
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

interface Placed extends Pick<ForexPosition, 'symbol' | 'side' | 'volume'> {
  name: string
  /** Only of an order that still waits. */
  targetPrice?: number
}
const positionName = ({ id }: { id: string }) => `position ${id}`
const orderName = ({ id }: { id: string }) => `order ${id}`

async function readPlaced(): Promise<Placed[]> {
  const [positions, orders] = await Promise.all([
    apiGet('/uc/forex/positions', QUICK_READ),
    apiGet('/uc/forex/orders/pending', QUICK_READ),
  ])
  return [
    ...needList(positions)
      .map(normalizeForexPosition)
      .map((position) => ({ ...position, name: positionName(position) })),
    ...needList(orders)
      .map(normalizeOrder)
      .map((order) => ({ ...order, name: orderName(order) })),
  ]
}

function knownNames(): string[] | undefined {
  const positions = freshAnswer<ForexPosition[]>(positionsQuery.queryKey)
  const orders = freshAnswer<ForexPendingOrder[]>(pendingOrdersQuery.queryKey)
  return positions && orders && [...positions.map(positionName), ...orders.map(orderName)]
}

/** At the market, or at a price of its own: what waited for that may have become a position by the time it is looked for. */
export function placeForexOrder(order: ForexOrder | ForexPending): Promise<string> {
  const waits = 'targetPrice' in order
  return placeOnce({
    name: `forex ${JSON.stringify(order)}`,
    read: readPlaced,
    known: knownNames,
    nameOf: ({ name }) => name,
    isSame: ({ symbol, side, volume, targetPrice }) =>
      plainName(symbol) === plainName(order.symbol) &&
      side === order.side &&
      volume === Number(order.volume) &&
      (targetPrice === undefined || (waits && targetPrice === Number(order.targetPrice))),
    async place() {
      await (waits ? forexApi.pendingOrder(order) : forexApi.marketOrder(order))
      return ''
    },
  })
}
