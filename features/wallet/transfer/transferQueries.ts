import { queryOptions } from '@tanstack/react-query'
import { apiGet } from '#/core/api/client'
import { availableOf, forexFreeQuery, readBalances, walletQuery } from '#/core/balances/wallets'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { isUnread } from '#/core/ui/QueryView'
import { capByMaxWithdrawable, futuresWalletPath, type TransferKind } from './transferRules'

/** How much of a coin may leave the futures wallet. A failed request sets no limit. */
const futuresLimitQuery = (coin: string) =>
  queryOptions({
    queryKey: ['wallet', 'futures-limit', coin],
    queryFn: () => apiGet(futuresWalletPath(coin)).catch(() => null),
    meta: { money: true },
  })

/** What can be moved out of a wallet. */
export function useMovable(kind: TransferKind, coin: string) {
  const inFutures = kind === 'futures'
  const inForex = kind === 'forex'
  const forex = useAccountQuery(forexFreeQuery, inForex)
  const wallet = useAccountQuery({ ...walletQuery(inForex ? 'spot' : kind), select: readBalances }, !inForex)
  const limit = useAccountQuery(futuresLimitQuery(coin), inFutures)

  const held = inForex ? forex : wallet
  const free = inForex ? forex.data : wallet.data && availableOf(wallet.data, coin)
  const isLimitKnown = !inFutures || limit.data !== undefined
  return {
    /** All that is free in the wallet; nothing of the forex wallet, which has only dollars. */
    coins: inForex ? [] : (wallet.data ?? []),
    /** What is free to move; undefined until that is known. */
    data: free && isLimitKnown ? (inFutures ? capByMaxWithdrawable(free, limit.data) : free) : undefined,
    isFetching: held.isFetching || limit.isFetching,
    isError: held.isError || isUnread(held),
    error: held.error,
    refetch: () => void held.refetch(),
  }
}
