/*
 * Reads the networks and past deposits that a recovery needs, and the answer to the recovery
 * itself. Raw answers are turned here into small shapes with fixed field names, so callers needn't
 * know the spellings the server uses.
 */
import { queryOptions } from '@tanstack/react-query'
import { apiGet } from '#/core/api/client'
import { asRecord, firstPresent, readList, readNumber, readText } from '#/core/format/lenient'
import type { NumTone } from '#/core/ui/text'
import { isTestNetwork, type NetworkOption } from './networks'

export const recoverNetworksQuery = (coin: string) =>
  queryOptions({
    queryKey: ['recover-networks', coin],
    queryFn: async () => {
      // The coin is encoded, so special characters in it can't change the query string.
      const answer = await apiGet(`/uc/deposit/networks?coin=${encodeURIComponent(coin)}`)
      // Also those that are closed for new deposits: the missing one may have been sent before.
      return (readList(answer) as NetworkOption[]).filter((option) => !isTestNetwork(option))
    },
  })

export interface SentDeposit {
  coin: string
  hash: string
  amount: number
  /**
   * Either a text key to translate or the server's own word, never both.
   */
  status: { key?: string; text?: string; tone: NumTone }
}

export const recoverHistoryQuery = queryOptions({
  queryKey: ['recover-deposit-history'],
  queryFn: async (): Promise<SentDeposit[]> => {
    // Asks for ten deposits, of which at most the first eight are kept.
    const answer = await apiGet('/uc/deposit/history?page=1&pageSize=10')
    return readList(answer)
      .slice(0, 8)
      .map((row) => ({
        coin: readText(firstPresent(row, 'coin_name', 'coinName')),
        hash: readText(firstPresent(row, 'tx_hash', 'txHash')),
        amount: readNumber(row.amount),
        status: statusOf(
          readText(row.status),
          readText(firstPresent(row, 'confirmation_state', 'confirmationState')),
        ),
      }))
  },
})

/**
 * Status and confirmation state are judged together, and the further one wins: "confirming" with
 * "CREDITED" counts as credited.
 */
function statusOf(status: string, state: string): SentDeposit['status'] {
  if (status === 'credited' || state === 'CREDITED')
    return { key: 'wallet.deposit.statusCredited', tone: 'up' }
  if (status === 'confirming' || state === 'CONFIRMING')
    return { key: 'wallet.fiatDeposit.statusBadge.confirming', tone: 'gold' }
  // An unknown status is shown in the server's own word; only an empty one reads as pending.
  return status ? { text: status, tone: 'plain' } : { key: 'wallet.deposit.statusPending', tone: 'plain' }
}

/** What the exchange found on the chain; it tells only what it knows. */
export interface RecoverResult {
  /**
   * Missing when the exchange didn't tell it, which differs from 0.
   */
  amount?: number
  coin: string
  network: string
  confirmations: string
}
export function readRecoverResult(data: unknown): RecoverResult | undefined {
  // No data means no result, as opposed to a result whose fields are empty.
  if (data === undefined || data === null) return undefined
  const { amount, coin, network, confirmations } = asRecord(data)
  return {
    ...(amount !== undefined && amount !== null && { amount: readNumber(amount) }),
    coin: readText(coin),
    network: readText(network),
    confirmations: readText(confirmations),
  }
}
