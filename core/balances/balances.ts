import { queryOptions, useQuery } from '@tanstack/react-query'
import type Big from 'big.js'
import { apiPost } from '#/core/api/client'
import { asRecord, exactNumber, readNumber, type ServerRecord } from '#/core/format/lenient'
import { useSignedIn } from '#/core/session/session'
import { coinWallets, fetchBalances, type CoinWallet } from './wallets'

export type BalanceAccount = CoinWallet | 'forex'

export const spotAvailableQuery = queryOptions({
  queryKey: ['spot-available'],
  queryFn: async () => {
    const rows = (await fetchBalances('spot')).map((row) => [row.coin.toUpperCase(), row.available] as const)
    return {
      balances: new Map(rows.map(([coin, available]) => [coin, available.toNumber()])),
      exact: new Map(rows),
    }
  },
  staleTime: 30_000,
  meta: { money: true },
})

export interface SpotAvailable {
  /** For showing and for estimates. */
  balances: ReadonlyMap<string, number>
  /** For what is sent or compared with a limit. */
  exact: ReadonlyMap<string, Big>
  loading: boolean
}
const nothing = { balances: new Map<string, number>(), exact: new Map<string, Big>() }

/** What can be spent from the spot wallet, by coin in capitals. */
export function useSpotAvailable(): SpotAvailable {
  const signedIn = useSignedIn()
  const { data = nothing, isLoading } = useQuery({ ...spotAvailableQuery, enabled: signedIn })
  return { ...data, loading: isLoading }
}

export interface Holdings {
  coins: { wallet: CoinWallet; coin: string; total: number; usdValue: number }[]
  forexEquity: number
  /** A wallet did not answer, so there may be more. */
  incomplete: boolean
}

async function readHoldings(): Promise<Holdings> {
  const lists = await Promise.allSettled(coinWallets.map(fetchBalances))
  const [forex] = await Promise.allSettled([apiPost('/uc/forex/account').then(readForexEquity)])
  const failed = [...lists, forex].filter((answer) => answer.status === 'rejected')
  // Nobody answered: that is no empty account. The last good figures stay.
  if (failed.length === coinWallets.length + 1) throw failed[0]!.reason
  return {
    coins: lists.flatMap((list, index) =>
      list.status === 'rejected'
        ? []
        : list.value.map(({ coin, available, frozen, usdValue }) => ({
            wallet: coinWallets[index]!,
            coin: coin.toUpperCase(),
            total: available.plus(frozen).toNumber(),
            usdValue,
          })),
    ),
    forexEquity: forex.status === 'fulfilled' ? forex.value : 0,
    incomplete: failed.length > 0,
  }
}

function readForexEquity(account: unknown): number {
  const breakdown = forexBreakdown(account)
  const legacy = breakdown?.state === 'legacy' ? readNumber(asRecord(account).equity) : 0
  return Math.max(0, breakdown?.total ?? legacy)
}

export const totalBalanceQuery = queryOptions({
  queryKey: ['total-balance'],
  queryFn: readHoldings,
  staleTime: 15_000,
  refetchInterval: 30_000,
  meta: { money: true },
})

export interface BalanceSum {
  totalUsd: number
  /** There may be more: a coin without a price, or a wallet that did not answer. */
  approx: boolean
  funded: boolean
  byAccount: Record<BalanceAccount, number>
}
export interface TotalBalance extends BalanceSum {
  loading: boolean
  isError: boolean
  /** False as long as no answer has come: show "--", not 0. */
  known: boolean
}
/** What the price list knows, by pair: BTC/USDT. */
export type Tickers = ReadonlyMap<string, { close: number }>

/** What the account holds in dollars, over all its wallets, at the prices given. */
export function useTotalBalance(tickers: Tickers): TotalBalance {
  const signedIn = useSignedIn()
  const { data, isLoading, isError } = useQuery({ ...totalBalanceQuery, enabled: signedIn })
  return { ...sumHoldings(data, tickers), loading: isLoading, isError, known: data !== undefined }
}

export function sumHoldings(holdings: Holdings | undefined, tickers: Tickers): BalanceSum {
  const byAccount = { spot: 0, funding: 0, futures: 0, options: 0, earn: 0, margin: 0, forex: 0 }
  if (!holdings) return { totalUsd: 0, approx: false, funded: false, byAccount }
  const held = holdings.coins.filter(({ total }) => total > 0)
  let approx = holdings.incomplete
  for (const { wallet, coin, total, usdValue } of held) {
    const price = coin === 'USDT' ? 1 : (tickers.get(`${coin}/USDT`)?.close ?? 0)
    if (price > 0) byAccount[wallet] += total * price
    else if (usdValue > 0) byAccount[wallet] += usdValue
    else approx = true
  }
  byAccount.forex = holdings.forexEquity
  return {
    totalUsd: Object.values(byAccount).reduce((sum, value) => sum + value, 0),
    approx,
    funded: held.length > 0 || holdings.forexEquity > 0,
    byAccount,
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
  if (typeof answer !== 'object' || answer === null) return undefined
  const account = answer as ServerRecord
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
