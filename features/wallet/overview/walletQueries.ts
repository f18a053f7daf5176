import { queryOptions } from '@tanstack/react-query'
import { asRecord } from '#/core/answers/readAnswer'
import { forexBreakdown } from '#/core/balances/balances'
import { forexAccountQuery, walletQuery, type WalletBalanceRecord } from '#/core/balances/wallets'
import { forexSummary, mapWalletRow, type CoinTab } from './walletRules'

export const coinTabQuery = (tab: CoinTab) => queryOptions({ ...walletQuery(tab), select: readRows })

const readRows = (wallet: WalletBalanceRecord[]) => wallet.map(mapWalletRow).filter(({ coin }) => coin !== '')

export const forexWalletQuery = queryOptions({
  ...forexAccountQuery,
  // Null for a user without a forex account, which is not the same as an empty one.
  select: (account) => (account ? forexSummary(asRecord(account), forexBreakdown(account)) : null),
})
