/*
 * Supplies the futures tab with what it reads from the server, as query definitions and the hooks
 * around them. The pair in the tab state picks the contract, and the contract's margin coin
 * decides whether `useFunds` takes the USDT balance or a coin wallet. Answers are turned into
 * typed values before anything else sees them, with fallbacks for the asset modes and the funding
 * interval.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { asRecord, firstPresent, readText } from '#/core/answers/readAnswer'
import { reader } from '#/core/answers/rowReader'
import { accountRecord } from '#/core/api/accountQuery'
import { apiGet } from '#/core/api/client'
import { futuresWalletQuery } from '#/core/balances/wallets'
import { readDecimal } from '#/core/format/amount'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { contractsQuery } from '#/features/futures/futuresQueries'
import { isInverse, marginCoinOf, type ContractSpec } from '#/features/futures/rules/contracts'
import { crossFlagFromQuery } from '#/features/futures/rules/marginModes'
import { useFuturesTab } from '#/features/futures/tabState'

/** The contract of the pair that is shown; undefined while the list is not there, or when it lacks this one. */
export function useTabContract(): ContractSpec | undefined {
  const pair = useFuturesTab((tab) => tab.pair)
  // `select` narrows the shared contract list to one entry, so the list is cached once and not per
  // pair.
  return useQuery({ ...contractsQuery, select: (contracts) => contracts[pair] ?? null }).data ?? undefined
}

/**
 * What is held in one margin coin. The figures after `available` may be undefined, which a caller
 * has to keep apart from 0.
 */
export interface CoinWallet {
  /** Exact, as text. */
  available: string
  marginBalance: number | undefined
  initialMargin: number | undefined
  lockedMargin: number | undefined
  unrealizedPnl: number | undefined
  maxWithdrawable: number | undefined
}

/**
 * The coin is part of the key, so each coin has its own cache entry and a change of contract never
 * shows the amounts of another coin.
 */
const coinWalletQuery = (coin: string) =>
  accountRecord({
    queryKey: ['futures', 'coin-wallet', coin],
    ask: () => apiGet(`/tx/futures/wallet/coin?coin=${encodeURIComponent(coin)}`),
    // The available amount goes from decimal to text without becoming a JavaScript number, which
    // would round long fractions. The other figures are plain numbers.
    read(wallet): CoinWallet {
      const { numberOrNone } = reader(wallet)
      return {
        available: readDecimal(firstPresent(wallet, 'coinBalance', 'balance')).toFixed(),
        marginBalance: numberOrNone('marginBalance'),
        initialMargin: numberOrNone('initialMargin'),
        lockedMargin: numberOrNone('lockedMargin'),
        unrealizedPnl: numberOrNone('unrealizedPnl'),
        maxWithdrawable: numberOrNone('maxWithdrawable'),
      }
    },
    refetchInterval: 10_000,
    money: 'balance',
  })

export interface Funds {
  coin: string
  /** What new orders can use; undefined for guests, and until it has been read. */
  available: string | undefined
  /** Only for coin-margined contracts. */
  wallet: CoinWallet | undefined
}

/** The money behind orders in this contract. */
export function useFunds(contract: ContractSpec | undefined): Funds {
  // Hooks have to run in the same order on each render, so both queries are called whatever the
  // contract is, and `inCoins` is handed to the second. An inverse contract whose margin coin is
  // USDT counts as a USDT one.
  const coin = marginCoinOf(contract)
  const inCoins = isInverse(contract) && coin !== 'USDT'
  const usdt = useAccountQuery(futuresWalletQuery).data
  const wallet = useAccountQuery(coinWalletQuery(coin), inCoins).data
  return inCoins
    ? { coin, available: wallet?.available, wallet }
    : { coin, available: usdt, wallet: undefined }
}

const ONE_MINUTE = 60_000

const crossAccountQuery = queryOptions({
  queryKey: ['futures', 'cross-account'],
  queryFn: () => apiGet('/tx/futures/cross-account', { retries: 0 }),
  staleTime: ONE_MINUTE,
})

/** Whether cross margin is in force for this account; undefined while nobody knows. */
export function useCrossFlag(): boolean | undefined {
  // `isSuccess` goes along with the data, so that the rule can tell an answer from the lack of
  // one.
  const { isSuccess, data } = useQuery(crossAccountQuery)
  return crossFlagFromQuery(isSuccess, data)
}

export interface AssetModes {
  mode: string
  available: string[]
  comingSoon: string[]
}
/**
 * Stands in for the whole answer while there is none, and for single fields that the answer lacks.
 */
const defaultModes: AssetModes = {
  mode: 'SINGLE_ASSET',
  available: ['SINGLE_ASSET'],
  comingSoon: ['MULTI_ASSET'],
}

export const assetModeQuery = queryOptions({
  queryKey: ['futures', 'asset-mode'],
  queryFn: async (): Promise<AssetModes> => {
    const { mode, available, comingSoon } = asRecord(await apiGet('/tx/futures/asset-mode', { retries: 0 }))
    // Only a value that is no array is replaced: an empty list from the server stays empty.
    const texts = (list: unknown, otherwise: string[]) =>
      Array.isArray(list) ? list.map(readText) : otherwise
    return {
      mode: readText(mode) || defaultModes.mode,
      available: texts(available, defaultModes.available),
      comingSoon: texts(comingSoon, defaultModes.comingSoon),
    }
  },
  staleTime: ONE_MINUTE,
})

export const useAssetModes = (): AssetModes => useQuery(assetModeQuery).data ?? defaultModes

export const fundingQuery = (pair: string) =>
  queryOptions({
    queryKey: ['futures', 'funding-rate', pair],
    queryFn: async () => {
      // The slash in a pair has to be escaped: "BTC/USDT" is sent as "BTC%2FUSDT".
      const path = `/tx/futures/funding-rate?symbol=${encodeURIComponent(pair)}`
      const { number, numberOrNone } = reader(await apiGet(path, { skipAuth: true }))
      const hours = number(['intervalHours'])
      // Comparisons with NaN are false, so NaN gives 8 just as 0, a negative number and Infinity
      // do. An answer of 4 stays 4.
      return { rate: numberOrNone('rate'), intervalHours: hours > 0 && hours < Infinity ? hours : 8 }
    },
    refetchInterval: ONE_MINUTE,
  })
