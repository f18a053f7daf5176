import { queryOptions } from '@tanstack/react-query'
import Big from 'big.js'
import { asRecord, exactNumber, needList, type ServerRecord } from '#/core/answers/readAnswer'
import { accountRecord } from '#/core/api/accountQuery'
import { apiGet, type RequestOptions } from '#/core/api/client'
import { readDecimal } from '#/core/format/amount'
import { durationRows, mapOrder, readDurations, type OptionOrder } from './optionRecords'

/** The raw answer: coins and stocks each read their own durations from it. */
export const durationsQuery = queryOptions({
  queryKey: ['options', 'durations'],
  queryFn: () => apiGet('/tx/v2/options/durations'),
  // The payout that the question promises may change at any time.
  refetchInterval: 15_000,
  // Even an old payout is a better guess than none.
  meta: { maxAge: Infinity },
})
export const coinDurationsQuery = queryOptions({
  ...durationsQuery,
  select: (answer) => readDurations(durationRows(answer)),
})

/** USDT that can be staked, on coins and stocks alike. The figure comes bare or in a record; an empty answer is 0. */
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

export async function askOrders(symbol: string, options?: RequestOptions) {
  const ask = (inProgress: 1 | -1) =>
    apiGet(`/tx/v2/options/orders?symbol=${encodeURIComponent(symbol)}&inProgress=${inProgress}`, options)
  const [active, completed] = await Promise.all([ask(1), ask(-1)])
  return { active, completed }
}

export type OptionMarket = 'coin' | 'stock'
/** The orders of either market as a screen has read them. Those of stocks lack most fields of a coin's. */
export const listedOrders = (market: OptionMarket, symbol: string) =>
  queryOptions<OptionOrders<Pick<OptionOrder, 'id'> & Partial<OptionOrder>>>({
    queryKey: ['options', 'orders', market, symbol],
  })

/** The running and the settled orders of one coin or stock. */
export function optionOrdersQuery<Order extends { id: string }>(
  market: OptionMarket,
  symbol: string,
  read: (row: ServerRecord, symbol: string, settled: boolean) => Order,
) {
  return accountRecord({
    queryKey: listedOrders(market, symbol).queryKey,
    ask: () => askOrders(symbol),
    read: ({ active, completed }): OptionOrders<Order> => ({
      active: needList(active).map((row) => read(row, symbol, false)),
      completed: needList(completed).map((row) => read(row, symbol, true)),
    }),
    refetchInterval: 5000,
    // Orders settle by the clock, without a press. The balance is then read again.
    follows: ({ active }) => active.map(({ id }) => id).join(),
  })
}

export const coinOrdersQuery = (coin: string) => optionOrdersQuery('coin', coin, mapOrder)
