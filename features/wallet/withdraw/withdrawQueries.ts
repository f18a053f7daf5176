import { queryOptions } from '@tanstack/react-query'
import Big from 'big.js'
import { asRecord, firstPresent, needList, readText } from '#/core/answers/readAnswer'
import { apiGet, apiPost } from '#/core/api/client'
import { readDecimal } from '#/core/format/amount'
import { readNetworks } from '#/features/wallet/networks'
import { readWithdrawRecord } from './withdrawRecords'
import type { Withdrawal } from './withdrawRules'

/** The sum of the withdrawals under review, which have left the balance already, by coin in capitals. */
export const screeningFrozenQuery = queryOptions({
  queryKey: ['wallet', 'withdraw-screening-frozen'],
  queryFn: async () => {
    const frozen: Record<string, Big> = {}
    for (const row of needList(await apiGet('/uc/withdraw/records?status=5&pageSize=100'))) {
      const coin = readText(firstPresent(row, 'coin_name', 'coinName')).toUpperCase()
      if (coin)
        frozen[coin] = readDecimal(firstPresent(row, 'total_amount', 'totalAmount')).plus(frozen[coin] ?? 0)
    }
    return frozen
  },
  meta: { money: true },
})

export const withdrawNetworksQuery = (coin: string) =>
  queryOptions({
    queryKey: ['wallet', 'withdraw-networks', coin],
    queryFn: async () => readNetworks(await apiGet(`/uc/withdraw/networks?coin=${encodeURIComponent(coin)}`)),
    // The fee that the user confirms has to be the one that is taken.
    refetchInterval: 30_000,
  })

export const withdrawRecordsQuery = queryOptions({
  queryKey: ['wallet', 'withdraw-records'],
  queryFn: async () =>
    needList(await apiGet('/uc/withdraw/record'))
      .slice(0, 5)
      .map(readWithdrawRecord),
  meta: { money: true },
})

/** Sends what was confirmed. The answer tells whether the exchange reviews it first. */
export async function sendWithdrawal(withdrawal: Withdrawal): Promise<{ underReview: boolean }> {
  const { coin, networkId, address, amount, emailCode, totpCode } = withdrawal
  const answer = await apiPost('/uc/withdraw/apply/code', {
    unit: coin,
    address,
    amount,
    networkId,
    totpCode: totpCode || undefined,
    emailCode: emailCode || undefined,
  })
  return { underReview: asRecord(answer).reasonCode === 'aml.under_review' }
}
