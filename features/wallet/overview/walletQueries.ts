import { queryOptions } from '@tanstack/react-query'
import Big from 'big.js'
import { apiGet, apiPost } from '#/core/api/client'
import { forexBreakdown } from '#/core/balances/balances'
import { asRecord, readList } from '#/core/format/lenient'
import {
  capByMaxWithdrawable,
  coinBalance,
  forexFree,
  futuresWalletPath,
  readTransferCoins,
  type TransferKind,
} from '#/features/wallet/transfer/transferRules'
import { forexSummary, mapWalletRow, type CoinTab } from './walletRules'

const tabPaths: Record<CoinTab, string> = {
  spot: '/uc/asset/spot-wallets',
  fund: '/uc/asset/fund-wallets',
  futures: '/uc/asset/futures-wallets',
  margin: '/uc/asset/margin-wallets',
  options: '/uc/asset/option-wallets',
  earn: '/uc/asset/financial-wallets',
}
const kindPaths: Record<Exclude<TransferKind, 'forex'>, string> = {
  spot: tabPaths.spot,
  funding: tabPaths.fund,
  futures: tabPaths.futures,
  options: tabPaths.options,
  earn: tabPaths.earn,
}

export const walletQuery = (tab: CoinTab) =>
  queryOptions({
    queryKey: ['wallets', tab],
    queryFn: async () =>
      readList(await apiGet(tabPaths[tab]))
        .map(mapWalletRow)
        .filter((row) => row.coin !== ''),
  })

export const forexWalletQuery = queryOptions({
  queryKey: ['forex-wallet-account'],
  queryFn: async () => {
    const account = await apiPost('/uc/forex/account')
    // Not everybody has one, and that is no account with nothing in it.
    return account ? forexSummary(asRecord(account), forexBreakdown(account)) : null
  },
})

export const transferCoinsQuery = queryOptions({
  queryKey: ['transfer-coins'],
  queryFn: async () => readTransferCoins(await apiGet(tabPaths.spot)),
})

export const transferBalanceQuery = (kind: TransferKind, coin: string) =>
  queryOptions({ queryKey: ['transfer-balance', kind, coin], queryFn: () => transferableBalance(kind, coin) })

async function transferableBalance(kind: TransferKind, coin: string): Promise<Big> {
  if (kind === 'forex') return forexFree(await apiPost('/uc/forex/account'))
  const balance = coinBalance(await apiGet(kindPaths[kind]), coin)
  if (!balance || kind !== 'futures') return balance ?? new Big(0)
  const limit = await apiGet(futuresWalletPath(coin)).catch(() => undefined)
  return capByMaxWithdrawable(balance, limit)
}
