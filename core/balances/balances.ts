import { queryOptions, useQuery } from '@tanstack/react-query'
import { apiGet, apiPost } from '#/core/api/client'
import {
  asRecord,
  exactNumber,
  firstPresent,
  readList,
  readNumber,
  readText,
  type ServerRecord,
} from '#/core/format/lenient'
import { useSignedIn } from '#/core/session/session'

const walletPaths = {
  spot: '/uc/asset/spot-wallets',
  funding: '/uc/asset/fund-wallets',
  futures: '/uc/asset/futures-wallets',
  options: '/uc/asset/option-wallets',
  earn: '/uc/asset/financial-wallets',
  margin: '/uc/asset/margin-wallets',
}
type CoinWallet = keyof typeof walletPaths
export type BalanceAccount = CoinWallet | 'forex'

/** One coin in one wallet, under whichever of its field names the wallet's list uses. */
export type WalletBalanceRecord = ServerRecord

const readBalance = (row: WalletBalanceRecord) => ({
  coin: readText(firstPresent(row, 'coinName', 'coin', 'symbol', 'coin_name')).toUpperCase(),
  available: readNumber(firstPresent(row, 'balance', 'coinBalance', 'usdtBalance')),
  frozen: readNumber(
    firstPresent(row, 'frozenBalance', 'frozen_balance', 'coinFrozenBalance', 'usdtFrozenBalance'),
  ),
  usdValue: readNumber(firstPresent(row, 'usdValue', 'usdBalance')),
})
const readBalances = async (wallet: CoinWallet) =>
  readList(await apiGet(walletPaths[wallet]))
    .map(readBalance)
    .filter(({ coin }) => coin !== '')

export const spotAvailableQuery = queryOptions({
  queryKey: ['spot-available'],
  queryFn: async () =>
    new Map((await readBalances('spot')).map(({ coin, available }) => [coin, available] as const)),
  staleTime: 30_000,
})
const nothing: ReadonlyMap<string, number> = new Map()

/** What can be spent from the spot wallet, by coin in capitals. */
export function useSpotAvailable(): { balances: ReadonlyMap<string, number>; loading: boolean } {
  const signedIn = useSignedIn()
  const { data, isLoading } = useQuery({ ...spotAvailableQuery, enabled: signedIn })
  return { balances: data ?? nothing, loading: isLoading }
}

export interface Holdings {
  coins: { wallet: CoinWallet; coin: string; total: number; usdValue: number }[]
  forexEquity: number
  /** A wallet did not answer, so there may be more. */
  incomplete: boolean
}

async function readHoldings(): Promise<Holdings> {
  const wallets = Object.keys(walletPaths) as CoinWallet[]
  const lists = await Promise.allSettled(wallets.map(readBalances))
  const [forex] = await Promise.allSettled([apiPost('/uc/forex/account').then(readForexEquity)])
  const failed = [...lists, forex].filter((answer) => answer.status === 'rejected')
  // Nobody answered: that is no empty account. The last good figures stay.
  if (failed.length === wallets.length + 1) throw failed[0]!.reason
  return {
    coins: lists.flatMap((list, index) =>
      list.status === 'rejected'
        ? []
        : list.value.map(({ coin, available, frozen, usdValue }) => ({
            wallet: wallets[index]!,
            coin,
            total: available + frozen,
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
