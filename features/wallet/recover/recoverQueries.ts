import { queryOptions } from '@tanstack/react-query'
import { asRecord, readNumber, readText } from '#/core/answers/readAnswer'
import { depositNetworksQuery } from '#/features/wallet/deposit/depositQueries'
import { isTestNetwork, readNetworks } from '#/features/wallet/networks'

export const recoverNetworksQuery = (coin: string) =>
  queryOptions({
    ...depositNetworksQuery(coin),
    // Includes networks that are closed for new deposits: the missing deposit may have been sent before.
    select: (answer) => readNetworks(answer).filter((option) => !isTestNetwork(option)),
  })

/** What the exchange found on the chain; it tells only what it knows. */
export interface RecoverResult {
  amount?: number
  coin: string
  network: string
  confirmations: string
}
export function readRecoverResult(data: unknown, askedCoin: string): RecoverResult | undefined {
  if (data === undefined || data === null) return undefined
  const { amount, coin, network, confirmations } = asRecord(data)
  return {
    ...(amount !== undefined && amount !== null && { amount: readNumber(amount) }),
    coin: readText(coin) || askedCoin,
    network: readText(network),
    confirmations: readText(confirmations),
  }
}
