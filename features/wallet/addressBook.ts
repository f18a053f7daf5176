import { queryOptions } from '@tanstack/react-query'
import { needList, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'

/** A saved withdrawal address. */
export interface AddressBookEntry {
  /** As the exchange sent it: it wants the same back to change or delete the entry. */
  id: unknown
  /** A coin, or a coin with its network: USDT(TRC20). */
  coin: string
  address: string
  notes: string
}

const readEntry = ({ id, coin, address, notes }: ServerRecord): AddressBookEntry => ({
  id,
  coin: readText(coin),
  address: readText(address),
  notes: readText(notes),
})

/** USDT(TRC20): the coin is USDT, the network TRC20. */
export const entryCoin = ({ coin }: AddressBookEntry): string =>
  /^[A-Z0-9]*/.exec(coin.trim().toUpperCase())![0]
export const entryNetwork = ({ coin }: Pick<AddressBookEntry, 'coin'>): string =>
  /\(([^)]*)\)/.exec(coin)?.[1] ?? ''

/** The saved addresses of one coin, or, without `coin`, all of them. */
export const addressBookQuery = (coin?: string) =>
  queryOptions({
    queryKey:
      coin === undefined ? ['wallet', 'withdraw-wallet-list'] : ['wallet', 'withdraw-wallet-list', coin],
    queryFn: async () => needList(await apiPost('/uc/v2/withdraw-wallet-list', { coin })).map(readEntry),
  })
