/**
 * What the wallets hold, digit for digit. Screens that use `walletQuery` share one answer for each wallet, so that they
 * tell the same at any moment; what each needs of the list it picks with `select`:
 *
 *   queryOptions({ ...walletQuery('earn'), select: readBalances })
 *
 * For estimates and totals take `.toNumber()`.
 */
import { queryOptions } from '@tanstack/react-query'
import Big from 'big.js'
import {
  asRecord,
  exactNumber,
  firstPresent,
  readNumber,
  readText,
  type ServerRecord,
} from '#/core/answers/readAnswer'
import { accountList, accountRecord } from '#/core/api/accountQuery'
import { apiGet, apiPost } from '#/core/api/client'
import { notBelowZero, readDecimal } from '#/core/format/amount'

const walletPaths = {
  spot: '/uc/asset/spot-wallets',
  funding: '/uc/asset/fund-wallets',
  futures: '/uc/asset/futures-wallets',
  options: '/uc/asset/option-wallets',
  earn: '/uc/asset/financial-wallets',
  margin: '/uc/asset/margin-wallets',
}
/** Every wallet that holds coins. */
export type CoinWallet = keyof typeof walletPaths
export const coinWallets = Object.keys(walletPaths) as CoinWallet[]

/** One coin in one wallet, under whichever of its field names the wallet's list uses. */
export type WalletBalanceRecord = ServerRecord

export interface CoinBalance {
  /** As the exchange writes it; compare it without regard to capitals. */
  coin: string
  available: Big
  frozen: Big
  usdValue: number
}

export const readBalance = (row: WalletBalanceRecord): CoinBalance => ({
  coin: readText(firstPresent(row, 'coinName', 'coin', 'symbol', 'coin_name', 'coinSymbol')),
  available: readDecimal(firstPresent(row, 'balance', 'coinBalance', 'usdtBalance')),
  // In a futures wallet, positions and open orders hold the `lockedMargin`, whatever the other fields say.
  frozen: readDecimal(
    firstPresent(
      row,
      'lockedMargin',
      'frozenBalance',
      'frozen_balance',
      'coinFrozenBalance',
      'usdtFrozenBalance',
    ),
  ),
  usdValue: readNumber(firstPresent(row, 'usdValue', 'usdBalance')),
})

/** A wallet's rows as the exchange sends them. */
export const walletQuery = (wallet: CoinWallet) =>
  accountList({
    queryKey: ['wallets', wallet],
    ask: () => apiGet(walletPaths[wallet]),
    read: (row): WalletBalanceRecord => row,
    money: 'balance',
  })

/** USDT that new futures orders can use, digit for digit. */
export const futuresWalletQuery = accountRecord({
  queryKey: ['futures', 'wallet'],
  async ask() {
    const answer = await apiGet('/tx/futures/wallet/usdt')
    // The answer may be a bare number.
    return exactNumber(answer) === undefined ? answer : { balance: answer }
  },
  read: (wallet) => readDecimal(firstPresent(wallet, 'coinBalance', 'balance', 'usdtBalance')).toFixed(),
  refetchInterval: 10_000,
  money: 'balance',
})

/** The forex account as it comes; null when the user has none. */
export const forexAccountQuery = queryOptions({
  queryKey: ['wallets', 'forex'],
  queryFn: () => apiPost('/uc/forex/account'),
  meta: { money: 'balance' },
})

/** What can be moved out of the forex account. */
export const forexFreeQuery = queryOptions({ ...forexAccountQuery, select: forexFree })

const lower = (one: Big, other: Big) => (one.lt(other) ? one : other)

/** Dollars that no position or order needs. An open profit can't be moved; undefined when a figure can't be read. */
export function forexFree(answer: unknown): Big | undefined {
  const account = asRecord(answer)
  const figure = (value: unknown, missing = new Big(0)) =>
    (value ?? null) === null ? missing : exactNumber(value) === undefined ? undefined : readDecimal(value)
  // Some answers tell only what is free.
  if ((account.balance ?? null) === null)
    return notBelowZero(figure(firstPresent(account, 'availableBalance', 'freeMargin')))
  const balance = figure(account.balance)
  const equity = figure(account.equity, balance)
  const [used, reserved] = [
    figure(firstPresent(account, 'usedMargin', 'margin')),
    figure(account.reservedMargin),
  ]
  const free = balance && equity && used && reserved && lower(balance, equity).minus(used).minus(reserved)
  // Lower than the sum of the others while a transfer waits for its review.
  const most = figure(account.availableBalance, free)
  return free && most && notBelowZero(lower(free, most))
}

export const readBalances = (rows: readonly WalletBalanceRecord[]): CoinBalance[] =>
  rows.map(readBalance).filter(({ coin }) => coin !== '')

export const spotBalancesQuery = queryOptions({ ...walletQuery('spot'), select: readBalances })

/** What is free of a coin, never below 0. */
export function availableOf(balances: readonly CoinBalance[], coin: string): Big {
  const wanted = coin.toUpperCase()
  return notBelowZero(balances.find((one) => one.coin.toUpperCase() === wanted)?.available ?? new Big(0))
}
