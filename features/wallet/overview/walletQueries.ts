import { queryOptions } from '@tanstack/react-query'
import { asRecord } from '#/core/answers/readAnswer'
import { forexBreakdown } from '#/core/balances/balances'
import { forexAccountQuery, walletQuery, type WalletBalanceRecord } from '#/core/balances/wallets'
import { forexSummary, mapWalletRow, type CoinTab } from './walletRules'

export const coinTabQuery = (tab: CoinTab) =>
  queryOptions({ ...walletQuery(tab === 'fund' ? 'funding' : tab), select: readRows })

const readRows = (wallet: WalletBalanceRecord[]) => wallet.map(mapWalletRow).filter(({ coin }) => coin !== '')

export const forexWalletQuery = queryOptions({
  ...forexAccountQuery,
  // Not everybody has one, and that is no account with nothing in it.
  select: (account) => account && forexSummary(asRecord(account), forexBreakdown(account)),
})
