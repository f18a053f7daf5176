import { queryOptions } from '@tanstack/react-query'
import { readBareList } from '#/core/answers/readAnswer'
import { apiFetch, apiGet } from '#/core/api/client'
import { readAddressAnswer } from '#/features/wallet/networks'
import { isCredited, readRecentDeposit, type RecentDeposit } from './depositRules'

export const depositNetworksQuery = (coin: string) =>
  queryOptions({
    queryKey: ['wallet', 'deposit-networks', coin],
    queryFn: () => apiGet(`/uc/deposit/networks?coin=${encodeURIComponent(coin)}`),
    // What is sent to a network that has closed, or below a minimum that has risen, may be lost.
    refetchInterval: 30_000,
  })

export const depositAddressQuery = (networkId: number | undefined) =>
  queryOptions({
    queryKey: ['wallet', 'deposit-address', networkId],
    queryFn: async () => readAddressAnswer(await apiFetch(`/uc/deposit/address?networkId=${networkId}`)),
    // Deposits may be paused meanwhile.
    refetchInterval: 30_000,
  })

const fetchDeposits = async (count: number) =>
  readBareList(await apiGet(`/uc/deposit/history?page=1&pageSize=${count}`)).map(readRecentDeposit)

const credited = (deposits: readonly RecentDeposit[]) =>
  deposits
    .filter(isCredited)
    .map(({ time, hash }) => `${time} ${hash}`)
    .join()

export const depositHistoryQuery = queryOptions({
  queryKey: ['wallet', 'deposit-history'],
  queryFn: () => fetchDeposits(5),
  meta: { money: true, follows: credited },
})

/** For `RecoverDepositScreen`, where the user looks for a missing deposit. */
export const recoverHistoryQuery = queryOptions({
  queryKey: ['wallet', 'recover-deposit-history'],
  queryFn: async () => (await fetchDeposits(10)).slice(0, 8),
  meta: { money: true, follows: credited },
})
