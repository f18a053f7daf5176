import { queryOptions } from '@tanstack/react-query'
import { needList, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'

/** An address to which coins may go, unless it is disabled. */
export interface AllowlistEntry {
  /** As the exchange sent it, since a request to remove the entry has to send the same value back. */
  id: unknown
  /** A coin, with its network behind it or not: USDT(TRC20). */
  coin: string
  networkId: string
  isActive: boolean
  address: string
  label: string
}

const readEntry = ({ id, coin, networkId, status, address, label }: ServerRecord): AllowlistEntry => ({
  id,
  coin: readText(coin),
  networkId: readText(networkId),
  isActive: readText(status ?? 1) === '1',
  address: readText(address),
  label: readText(label),
})

export const allowlistQuery = queryOptions({
  queryKey: ['account', 'withdraw-whitelist'],
  queryFn: async () => needList(await apiPost('/uc/withdraw/whitelist/list')).map(readEntry),
})

export interface AllowedAddress {
  coin: string
  address: string
  networkId: string | undefined
  label: string | undefined
  code?: string
  totpCode?: string
}
export const allowAddress = (allowed: AllowedAddress) => apiPost('/uc/withdraw/whitelist/add', allowed)
