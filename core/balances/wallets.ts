/**
 * What the wallets hold, digit for digit. A form's query: `queryFn: async () => availableOf(await fetchBalances('spot'), coin)`;
 * with `meta: { money: true }` on it, `moneyMoved` has it read again. For estimates and totals take `.toNumber()`.
 */
import type Big from 'big.js'
import { apiGet } from '#/core/api/client'
import { readDecimal } from '#/core/format/amount'
import { firstPresent, readList, readNumber, readText, type ServerRecord } from '#/core/format/lenient'

export const walletPaths = {
  spot: '/uc/asset/spot-wallets',
  funding: '/uc/asset/fund-wallets',
  futures: '/uc/asset/futures-wallets',
  options: '/uc/asset/option-wallets',
  earn: '/uc/asset/financial-wallets',
  margin: '/uc/asset/margin-wallets',
}
/** Every wallet that holds coins, in the order in which they are shown. */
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
  coin: readText(firstPresent(row, 'coinName', 'coin', 'symbol', 'coin_name')),
  available: readDecimal(firstPresent(row, 'balance', 'coinBalance', 'usdtBalance')),
  frozen: readDecimal(
    firstPresent(row, 'frozenBalance', 'frozen_balance', 'coinFrozenBalance', 'usdtFrozenBalance'),
  ),
  usdValue: readNumber(firstPresent(row, 'usdValue', 'usdBalance')),
})

/** The rows as they come, for who needs more of them than a balance. */
export const fetchWallet = async (wallet: CoinWallet): Promise<WalletBalanceRecord[]> =>
  readList(await apiGet(walletPaths[wallet]))

export const fetchBalances = async (wallet: CoinWallet): Promise<CoinBalance[]> =>
  (await fetchWallet(wallet)).map(readBalance).filter(({ coin }) => coin !== '')

/** What is free of a coin, never below 0; nothing when the wallet holds no such coin. */
export function availableOf(balances: readonly CoinBalance[], coin: string): Big | undefined {
  const wanted = coin.toUpperCase()
  const free = balances.find((one) => one.coin.toUpperCase() === wanted)?.available
  return free?.lt(0) ? free.times(0) : free
}
