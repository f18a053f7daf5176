import { queryOptions, useQueries, type UseQueryResult } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { asRecord, exactNumber, readNumber } from '#/core/answers/readAnswer'
import { forgetWithSession } from '#/core/api/token'
import { useSignedIn } from '#/core/session/session'
import { isFirstRead } from '#/core/ui/QueryView'
import { coinWallets, forexAccountQuery, readBalances, walletQuery, type CoinWallet } from './wallets'

export type BalanceAccount = CoinWallet | 'forex'

export interface Holdings {
  coins: { wallet: CoinWallet; coin: string; total: number; usdValue: number }[]
  forexEquity: number
  /** A wallet did not answer, so there may be more. */
  incomplete: boolean
  /** The wallets that have never answered. */
  unread: BalanceAccount[]
}

function readForexEquity(account: unknown): number {
  const breakdown = forexBreakdown(account)
  const legacy = breakdown?.state === 'legacy' ? readNumber(asRecord(account).equity) : 0
  return Math.max(0, breakdown?.total ?? legacy)
}

const pace = { staleTime: 15_000, refetchInterval: 30_000 }

interface Reading {
  /** Undefined while a wallet is read for the first time, or when none has ever answered. */
  latest: Holdings | undefined
  loading: boolean
  /** A wallet that has never answered is being asked. */
  isPending: boolean
  isFetching: boolean
  isError: boolean
}

const accounts: BalanceAccount[] = ['forex', ...coinWallets]

/** Wallets list hundreds of coins: `select` reads each answer once, `addUp` runs at every step of every request. */
const heldQueries = coinWallets.map((wallet) =>
  queryOptions({
    ...walletQuery(wallet),
    select: (rows) =>
      readBalances(rows).map(({ coin, available, frozen, usdValue }) => ({
        wallet,
        coin: coin.toUpperCase(),
        total: available.plus(frozen).toNumber(),
        usdValue,
      })),
  }),
)

/** What a wallet held last stays when it doesn't answer. While none has ever answered, there is nothing to add up. */
function addUp(wallets: UseQueryResult[]): Reading {
  const [forex, ...lists] = wallets
  const isError = wallets.every((wallet) => wallet.isError)
  const isFetching = wallets.some((wallet) => wallet.isFetching)
  const isPending = wallets.some((wallet) => wallet.isPending)
  const loading = wallets.some(isFirstRead)
  // `null` says that there is no forex account, and nothing about the other wallets.
  const isKnown = !loading && wallets.some(({ data }) => data !== undefined && data !== null)
  return {
    latest: isKnown
      ? {
          coins: lists.flatMap(({ data = [] }) => data as Holdings['coins']),
          forexEquity: readForexEquity(forex?.data),
          incomplete: wallets.some((wallet) => wallet.isError),
          unread: accounts.filter((_account, index) => wallets[index]!.data === undefined),
        }
      : undefined,
    loading,
    isPending,
    isFetching,
    isError,
  }
}

export interface BalanceSum {
  totalUsd: number
  /** There may be more: a coin without a price, or a wallet that did not answer. */
  approx: boolean
  funded: boolean
  byAccount: Record<BalanceAccount, number>
  /** Accounts whose contents, or their value now, nobody knows: show "--", not 0. */
  unread: readonly BalanceAccount[]
  /** False until wallets and prices are there: show "--", not a part of the sum. */
  known: boolean
}
export interface TotalBalance extends BalanceSum {
  loading: boolean
  isError: boolean
}
/** What the price list knows, by pair: BTC/USDT. A price that is too old is NaN. */
export type Tickers = ReadonlyMap<string, { close: number }>

/** What the next screen that shows a total begins with: a service that hangs would keep it waiting, too. */
let lastComplete: Holdings | undefined
forgetWithSession(() => (lastComplete = undefined))

/** What the account holds in dollars, over all its wallets, at the prices given. */
export function useTotalBalance(tickers: Tickers): TotalBalance {
  const enabled = useSignedIn()
  const { latest, loading, isPending, isFetching, isError } = useQueries({
    queries: [
      { ...forexAccountQuery, ...pace, enabled },
      ...heldQueries.map((query) => ({ ...query, ...pace, enabled })),
    ],
    combine: addUp,
  })
  // New figures show only when all wallets were read: money moved between two would else show in both, or in neither.
  const [complete, setComplete] = useState(lastComplete)
  const holdings = (latest && isFetching && complete) || (isPending ? undefined : latest)
  if (holdings !== complete) setComplete(holdings)
  useEffect(() => {
    lastComplete = complete
  }, [complete])
  return { ...sumHoldings(holdings, tickers), loading, isError }
}

export function sumHoldings(holdings: Holdings | undefined, tickers: Tickers): BalanceSum {
  const byAccount = { spot: 0, funding: 0, futures: 0, options: 0, earn: 0, margin: 0, forex: 0 }
  if (!holdings)
    return { totalUsd: 0, approx: false, funded: false, byAccount, unread: accounts, known: false }
  const held = holdings.coins.filter(({ total }) => total > 0)
  const unpriced = new Set<BalanceAccount>()
  let approx = holdings.incomplete
  for (const { wallet, coin, total, usdValue } of held) {
    const listed = tickers.size > 0 ? tickers.get(`${coin}/USDT`)?.close : NaN
    const price = coin === 'USDT' ? 1 : (listed ?? 0)
    if (price > 0) byAccount[wallet] += total * price
    else if (usdValue > 0) byAccount[wallet] += usdValue
    else if (Number.isNaN(price)) unpriced.add(wallet)
    else approx = true
  }
  byAccount.forex = holdings.forexEquity
  return {
    totalUsd: Object.values(byAccount).reduce((sum, value) => sum + value, 0),
    approx,
    funded: held.length > 0 || holdings.forexEquity > 0,
    byAccount,
    unread: [...holdings.unread, ...unpriced],
    known: unpriced.size === 0,
  }
}

export interface ForexBreakdown {
  /** unread: the new figures are there, but not all can be read. legacy: the server still sends the old ones. */
  state: 'ok' | 'unread' | 'legacy'
  available: number | undefined
  frozen: number | undefined
  total: number | undefined
}

export function forexBreakdown(answer: unknown): ForexBreakdown | undefined {
  const account = asRecord(answer)
  if (!['availableBalance', 'frozenBalance', 'totalBalance'].some((name) => name in account)) {
    const available = exactNumber(account.freeMargin)
    if (available === undefined && exactNumber(account.balance) === undefined) return undefined
    return { state: 'legacy', available, frozen: undefined, total: undefined }
  }
  const available = exactNumber(account.availableBalance)
  const frozen = exactNumber(account.frozenBalance)
  const total = exactNumber(account.totalBalance)
  if (available === undefined || frozen === undefined || total === undefined)
    return { state: 'unread', available, frozen: undefined, total: undefined }
  return { state: 'ok', available, frozen, total }
}
