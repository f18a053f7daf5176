/*
 * Defines what the margin screen reads from the server: for each kind of data a path, a cache key
 * and a step that turns the raw answer into usable values. Keys begin with 'margin' and carry what
 * the answer depends on, such as wallet type, pair, coin or loan, which keeps different answers
 * apart. Accounts and several lists go through accountRecord and accountList, the rest straight
 * through queryOptions. Accounts, active loans, open orders and borrowing limits are asked for
 * again at an interval.
 */
import { queryOptions } from '@tanstack/react-query'
import { asRecord, exactNumber, needList, readList, readNumber } from '#/core/answers/readAnswer'
import { accountList, accountRecord } from '#/core/api/accountQuery'
import { apiGet } from '#/core/api/client'
import { notBelowZero, readDecimal } from '#/core/format/amount'
import { latestPrice } from '#/market-data/spotPrices'
import { isActive } from './rules/loans'
import {
  normalizeAccount,
  normalizeLiquidation,
  normalizeLoan,
  normalizeOrder,
  normalizePair,
  normalizeRepayment,
  type WalletType,
} from './rules/records'

const FIVE_MINUTES = 300_000

export const pairsQuery = queryOptions({
  queryKey: ['margin', 'pairs'],
  // Filtering comes after normalizing because it tests fields of the normalized pair. An enabled
  // pair without a symbol is dropped too.
  queryFn: async () =>
    readList(await apiGet('/uc/margin/pairs'))
      .map(normalizePair)
      .filter(({ enabled, symbol }) => enabled && symbol !== ''),
  staleTime: FIVE_MINUTES,
})

/**
 * Ends at the equals sign, so the wallet type has to be appended directly.
 */
const accountPath = '/uc/margin/trade/account-info?walletType='

/** The account behind orders in a pair. Each isolated pair has its own, under a key of its own. */
export const accountQuery = (walletType: WalletType, code: string) =>
  accountRecord({
    queryKey: ['margin', 'account', walletType, walletType === 'isolated' ? code : ''],
    // A cross request leaves the pair out, just as its key does. The slash in a pair has to be
    // encoded: "BTC/USDT" is sent as "BTC%2FUSDT".
    ask() {
      const pair = walletType === 'isolated' ? `&pairSymbol=${encodeURIComponent(code)}` : ''
      return apiGet(accountPath + walletType + pair)
    },
    read: (account) => normalizeAccount(account, latestPrice),
    refetchInterval: 15_000,
  })

export const crossWalletsQuery = queryOptions({
  ...accountQuery('cross', ''),
  // The key is that of accountQuery('cross', ''), so both share one cache entry; `select` narrows
  // it to the wallets for readers of this query.
  select: ({ wallets }) => wallets,
})
/** The wallets of every isolated pair. */
export const isolatedWalletsQuery = accountRecord({
  queryKey: ['margin', 'bal-isolated'],
  ask: () => apiGet(`${accountPath}isolated`),
  read: (account) => normalizeAccount(account, latestPrice).wallets,
  refetchInterval: 15_000,
})

export const loansQuery = (walletType: WalletType) =>
  accountList({
    queryKey: ['margin', 'loans', walletType],
    ask: () => apiGet(`/uc/margin/loans?walletType=${walletType}`),
    read: normalizeLoan,
    refetchInterval: 30_000,
  })
/** The history holds active loans, too. Where they fill a whole page, the next one is read. */
async function askLoanHistory() {
  // Returns the last page read, not all pages joined: those before it held only active loans,
  // which loanHistoryQuery drops anyway. With 20 active loans on page 1 and 5 rows on page 2, the
  // result is those 5. Reading stops at a page with fewer than 20 rows, at one with a loan that is
  // not active, or at page 10, which bounds the requests. The rows go back raw, as `read`
  // normalizes them later.
  for (let page = 1; ; page++) {
    const rows = needList(await apiGet(`/uc/margin/loan-history?pageNo=${page}&pageSize=20`))
    if (rows.length < 20 || page === 10 || !rows.map(normalizeLoan).every(isActive)) return rows
  }
}
export const loanHistoryQuery = queryOptions({
  ...accountList({
    queryKey: ['margin', 'loan-history'],
    ask: askLoanHistory,
    read: normalizeLoan,
  }),
  // The page that ended the search can hold both kinds, so active loans are still taken out here.
  select: (loans) => loans.filter((loan) => !isActive(loan)),
})
export const liquidationsQuery = accountList({
  queryKey: ['margin', 'liquidations'],
  ask: () => apiGet('/uc/margin/liquidation-history?pageNo=1&pageSize=20'),
  read: normalizeLiquidation,
})

export const openOrdersQuery = accountList({
  queryKey: ['margin', 'open-orders'],
  ask: () => apiGet('/uc/margin/trade/open-orders'),
  read: normalizeOrder,
  refetchInterval: 10_000,
  follows: JSON.stringify,
})
export const orderHistoryQuery = accountList({
  queryKey: ['margin', 'order-history'],
  // One page of 50 is asked for, of which OrderHistory shows the first ten.
  ask: () => apiGet('/uc/margin/trade/orders?pageNo=1&pageSize=50'),
  read: normalizeOrder,
})

export const statusQuery = queryOptions({
  queryKey: ['margin', 'status'],
  // An answer without `activated` counts as not activated.
  queryFn: async () => Boolean(asRecord(await apiGet('/uc/margin/status')).activated),
})

export const maxBorrowQuery = (walletType: WalletType, code: string, coin: string) =>
  queryOptions({
    queryKey: ['margin', 'max-borrow', walletType, code, coin],
    queryFn: async () => {
      // URLSearchParams encodes the slash of the pair, so `code` must be passed in unencoded.
      const about = new URLSearchParams({ coin, walletType, pairSymbol: code }).toString()
      const { maxBorrow } = asRecord(await apiGet(`/uc/margin/max-borrow?${about}`))
      // The limit is handed on as text, with a negative one raised to zero.
      return notBelowZero(readDecimal(maxBorrow)).toFixed()
    },
    refetchInterval: 30_000,
    meta: { money: true },
  })

export const interestRateQuery = (symbol: string, coin: string) =>
  queryOptions({
    queryKey: ['margin', 'interest-rate', symbol, coin],
    queryFn: async () => {
      const about = new URLSearchParams({ coin, pairSymbol: symbol }).toString()
      const { hourlyRate, annualRate } = asRecord(await apiGet(`/uc/margin/interest-rate?${about}`))
      return { hourlyRate: readNumber(hourlyRate), annualRate: readNumber(annualRate) }
    },
    staleTime: 60_000,
  })

const repayHistory = '/uc/margin/repay-history'

export async function fetchRepayHistory() {
  return needList(await apiGet(`${repayHistory}?pageNo=1&pageSize=50`)).map(normalizeRepayment)
}
export const repayHistoryQuery = queryOptions({
  queryKey: ['margin', 'repay-history'],
  queryFn: fetchRepayHistory,
  meta: { money: true },
})

/** One loan's repayments, and how many there are of them altogether. */
export async function fetchLoanRepayHistory(loanId: number) {
  const answer = await apiGet(`${repayHistory}?loanId=${loanId}&pageNo=1&pageSize=100`)
  const rows = needList(answer).map(normalizeRepayment)
  // For a loan with 130 repayments, `rows` can hold the 100 of the first page while `total` says
  // 130, so a caller can tell that some are not listed. If no total can be read, the rows are
  // counted instead.
  return { rows, total: exactNumber(asRecord(answer).total) ?? rows.length }
}
export const loanRepaymentsQuery = (loanId: number) =>
  queryOptions({
    queryKey: ['margin', 'loan-repay-history', loanId],
    queryFn: () => fetchLoanRepayHistory(loanId),
    meta: { money: true },
  })
