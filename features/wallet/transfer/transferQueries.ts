import { queryOptions, useQuery } from '@tanstack/react-query'
import Big from 'big.js'
import { apiGet } from '#/core/api/client'
import { availableOf, forexAccountQuery, readBalances, walletQuery } from '#/core/balances/wallets'
import {
  capByMaxWithdrawable,
  forexFree,
  futuresWalletPath,
  readTransferCoins,
  type TransferKind,
} from './transferRules'

export const transferCoinsQuery = queryOptions({ ...walletQuery('spot'), select: readTransferCoins })

/** How much of it the futures wallet lets go; who can't say so sets no limit. */
const futuresLimitQuery = (coin: string) =>
  queryOptions({
    queryKey: ['futures-limit', coin],
    queryFn: () => apiGet(futuresWalletPath(coin)).catch(() => null),
    meta: { money: true },
  })

/** What can be moved out of a wallet. */
export function useMovable(kind: TransferKind, coin: string, enabled: boolean) {
  const inFutures = kind === 'futures'
  const inForex = kind === 'forex'
  const forex = useQuery({ ...forexAccountQuery, enabled: enabled && inForex, select: forexFree })
  const wallet = useQuery({
    ...walletQuery(inForex ? 'spot' : kind),
    enabled: enabled && !inForex,
    select: (rows) => availableOf(readBalances(rows), coin) ?? new Big(0),
  })
  const limit = useQuery({ ...futuresLimitQuery(coin), enabled: enabled && inFutures })

  const held = inForex ? forex : wallet
  const isLimitKnown = !inFutures || limit.data !== undefined
  return {
    /** Nothing until it is known. */
    data:
      held.data && isLimitKnown
        ? inFutures
          ? capByMaxWithdrawable(held.data, limit.data)
          : held.data
        : undefined,
    isFetching: held.isFetching || limit.isFetching,
    isError: held.isError,
    refetch: () => void held.refetch(),
  }
}
