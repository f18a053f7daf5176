import { queryOptions } from '@tanstack/react-query'
import { asRecord, needList, readBareList, readNumber } from '#/core/answers/readAnswer'
import { apiFetch, dataOf, type ApiEnvelope, type RequestOptions } from '#/core/api/client'
import { isLiveLoan, mapOrder, readLoanConfig, type LoanOrder } from './loanRecords'

export const LOANS = '/uc/loan/collateral'

/** Answers about loans come inside an envelope or bare; only a code that is a number can refuse. */
export const unwrap = (answer: ApiEnvelope): unknown =>
  typeof answer.code === 'number' ? dataOf(answer) : (answer.data ?? answer)

export const askLoans = async (path: string, options?: RequestOptions): Promise<unknown> =>
  unwrap(await apiFetch(`${LOANS}/${path}`, options))

export const loanConfigsQuery = queryOptions({
  queryKey: ['loans', 'configs'],
  queryFn: async () => readBareList(await askLoans('configs', { skipAuth: true })).map(readLoanConfig),
})

/** All loans of the account; running ones with their current debt and loan-to-value ratio (LTV). */
export const loanOrdersQuery = queryOptions({
  queryKey: ['loans', 'orders'],
  queryFn: async () =>
    Promise.all(needList(await askLoans('orders')).map((row) => withHealth(mapOrder(row)))),
  // A polled figure counts as unknown after a minute without an answer: an old LTV would hide the danger.
  refetchInterval: 15_000,
  meta: { money: true },
})

async function withHealth(loan: LoanOrder): Promise<LoanOrder> {
  if (!isLiveLoan(loan)) return loan
  // Without an answer the list's own figures stay, and must not wait long for it.
  const reading = askLoans(`health/${loan.id}`, { retries: 0, timeout: 5000 })
  const health = asRecord(await reading.catch(() => undefined))
  const currentLtv = readNumber(health.currentLtv)
  const debt = readNumber(health.totalDebt)
  return { ...loan, ...(currentLtv > 0 && { currentLtv }), ...(debt > 0 && { debt }) }
}
