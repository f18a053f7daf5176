import { queryOptions } from '@tanstack/react-query'
import Big from 'big.js'
import { apiGet, apiPost } from '#/core/api/client'
import { forexBreakdown } from '#/core/balances/balances'
import { availableOf, fetchBalances, fetchWallet, walletPaths } from '#/core/balances/wallets'
import { asRecord } from '#/core/format/lenient'
import {
  capByMaxWithdrawable,
  forexFree,
  futuresWalletPath,
  readTransferCoins,
  type TransferKind,
} from '#/features/wallet/transfer/transferRules'
import { forexSummary, mapWalletRow, type CoinTab } from './walletRules'

export const walletQuery = (tab: CoinTab) =>
  queryOptions({
    queryKey: ['wallets', tab],
    queryFn: async () =>
      (await fetchWallet(tab === 'fund' ? 'funding' : tab))
        .map(mapWalletRow)
        .filter((row) => row.coin !== ''),
    meta: { money: true },
  })

export const forexWalletQuery = queryOptions({
  queryKey: ['forex-wallet-account'],
  queryFn: async () => {
    const account = await apiPost('/uc/forex/account')
    // Not everybody has one, and that is no account with nothing in it.
    return account ? forexSummary(asRecord(account), forexBreakdown(account)) : null
  },
  meta: { money: true },
})

export const transferCoinsQuery = queryOptions({
  queryKey: ['transfer-coins'],
  queryFn: async () => readTransferCoins(await apiGet(walletPaths.spot)),
  meta: { money: true },
})

export const transferBalanceQuery = (kind: TransferKind, coin: string) =>
  queryOptions({
    queryKey: ['transfer-balance', kind, coin],
    queryFn: () => transferableBalance(kind, coin),
    meta: { money: true },
  })

async function transferableBalance(kind: TransferKind, coin: string): Promise<Big> {
  if (kind === 'forex') return forexFree(await apiPost('/uc/forex/account'))
  const balance = availableOf(await fetchBalances(kind), coin)
  if (!balance || kind !== 'futures') return balance ?? new Big(0)
  const limit = await apiGet(futuresWalletPath(coin)).catch(() => undefined)
  return capByMaxWithdrawable(balance, limit)
}
