import { queryOptions, type QueryClient } from '@tanstack/react-query'
import Big from 'big.js'
import { asRecord, exactNumber, type ServerRecord } from '#/core/answers/readAnswer'
import { accountRecord } from '#/core/api/accountQuery'
import { apiGet } from '#/core/api/client'
import { readDecimal } from '#/core/format/amount'
import { durationRows, mapOrder, orderRows, readDurations } from './optionRecords'

const RETRY_MS = 15_000

/** The raw answer: coins and stocks each read their own durations from it. */
export const durationsQuery = queryOptions({
  queryKey: ['options', 'durations'],
  queryFn: async () => (await apiGet('/tx/v2/options/durations')) ?? null,
  staleTime: 300_000,
  // They hardly ever change, but without them there is no payout to go by.
  refetchInterval: ({ state }) => state.data === undefined && RETRY_MS,
})
export const coinDurationsQuery = queryOptions({
  ...durationsQuery,
  select: (answer) => readDurations(durationRows(answer)),
})

/** USDT that can be staked, on coins and stocks alike. The figure comes bare or in a record; nothing at all is 0. */
export const optionBalanceQuery = queryOptions({
  queryKey: ['options', 'balance'],
  async queryFn() {
    const answer = (await apiGet('/tx/options/wallet/usdt')) ?? 0
    const figure = typeof answer === 'object' ? asRecord(answer).balance : answer
    if (exactNumber(figure) === undefined) throw new Error('Request failed')
    return readDecimal(figure).toFixed()
  },
  select: (balance) => new Big(balance),
  refetchInterval: 15_000,
  meta: { money: 'balance' },
})

export interface OptionOrders<Order> {
  active: Order[]
  completed: Order[]
}

/** What runs and what has been settled, of one coin or stock. */
export function optionOrdersQuery<Order extends { id: string }>(
  market: 'coin' | 'stock',
  symbol: string,
  read: (row: ServerRecord, symbol: string, settled: boolean) => Order,
) {
  const ask = (inProgress: 1 | -1) =>
    apiGet(`/tx/v2/options/orders?symbol=${encodeURIComponent(symbol)}&inProgress=${inProgress}`)
  const query = accountRecord({
    queryKey: ['options', 'orders', market, symbol],
    ask: () => Promise.all([ask(1), ask(-1)]).then(([active, completed]) => ({ active, completed })),
    read: ({ active, completed }): OptionOrders<Order> => ({
      active: orderRows(active).map((row) => read(row, symbol, false)),
      completed: orderRows(completed).map((row) => read(row, symbol, true)),
    }),
    refetchInterval: 5000,
  })
  // The clock settles them: then the balance is another one.
  const follows = ({ active }: OptionOrders<Order>) => active.map(({ id }) => id).join()
  return { ...query, meta: { ...query.meta, follows } }
}

/** Everything placed so far; undefined while the lists may lack something. */
export function placedOrders<Order extends { id: string }>(
  cache: QueryClient,
  { queryKey }: ReturnType<typeof optionOrdersQuery<Order>>,
): Order[] | undefined {
  const { data, isInvalidated } = cache.getQueryState(queryKey) ?? {}
  return data && !isInvalidated ? [...data.active, ...data.completed] : undefined
}

export const coinOrdersQuery = (coin: string) => optionOrdersQuery('coin', coin, mapOrder)
