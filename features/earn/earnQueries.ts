import { queryOptions } from '@tanstack/react-query'
import type Big from 'big.js'
import { asRecord, needList, readList, readNumber } from '#/core/answers/readAnswer'
import { apiGet, apiPost } from '#/core/api/client'
import { walletQuery } from '#/core/balances/wallets'
import { plain } from '#/core/format/amount'
import type { CountedPage } from '#/core/lists/nextPage'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { mapOrder, mapProduct, readEarnBalances, type EarnOrder } from './earnRecords'

export const earnProductsQuery = queryOptions({
  queryKey: ['earn', 'products'],
  queryFn: async () =>
    readList(await apiGet('/uc/v2024/lock-mining/page-query?pageNo=1&pageSize=50'))
      .map(mapProduct)
      .filter(({ id }) => Number.isFinite(id)),
  meta: { money: true },
})

export const earnBalancesQuery = queryOptions({ ...walletQuery('earn'), select: readEarnBalances })

export async function fetchOrders(page: number, size: number): Promise<CountedPage<EarnOrder>> {
  const answer = await apiGet(`/uc/v2024/lock-mining-order/order-list?pageNo=${page}&pageSize=${size}`)
  const total = readNumber(asRecord(answer).total)
  return { rows: needList(answer).map(mapOrder), total: total > 0 ? total : undefined }
}

/** Each order once, also when a new one moved the pages while they were read. */
export const eachOnce = (orders: readonly EarnOrder[]): EarnOrder[] =>
  withoutRepeats(orders, ({ id }) => (Number.isFinite(id) ? String(id) : ''))

const PAGE_SIZE = 50

/** Reads every page: an old stake that still runs may lie behind hundreds of newer ones that have ended. */
async function fetchAllOrders(): Promise<EarnOrder[]> {
  let all: EarnOrder[] = []
  for (let page = 1; ; page++) {
    const { rows, total = Infinity } = await fetchOrders(page, PAGE_SIZE)
    const known = all.length
    all = eachOnce([...all, ...rows])
    const isLast = rows.length < PAGE_SIZE || all.length >= total
    if (isLast || all.length === known) return all
  }
}

export const earnOrdersQuery = queryOptions({
  queryKey: ['earn', 'orders'],
  queryFn: fetchAllOrders,
  meta: { money: true },
})

// The exchange reads these values from the query string, not from the body.
const postOrderAction = (action: string, values: string) =>
  apiPost(`/uc/v2024/lock-mining-order/${action}?${values}`)

export const submitStake = (productId: number, amount: Big | number) =>
  postOrderAction('submit-order', `money=${plain(amount)}&productId=${productId}`)
/** A contract has a fixed price, which the exchange knows. */
export const submitContract = (productId: number) => submitStake(productId, 0)
export const submitRedeem = (orderId: number) => postOrderAction('redeem', `orderId=${orderId}`)
export const submitClaim = (orderId: number) => postOrderAction('claim-reward', `orderId=${orderId}`)
