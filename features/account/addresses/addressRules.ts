import { readAddress } from '#/core/format/text'
import { shownCoin } from '#/features/account/addressEntry'
import { entryNetwork, type AddressBookEntry } from '#/features/wallet/addressBook'

// oxfmt-ignore
export const ADDRESS_NETWORKS = [
  'ERC20', 'TRC20', 'BEP20', 'BTC', 'Polygon', 'Arbitrum',
  'Base', 'SOL', 'TON', 'AVAX', 'LTC', 'Sepolia',
]
const STABLE_COINS = ['USDT', 'USDC']

/** What stands in the form. */
export interface AddressDraft {
  /** The entry that is being changed. */
  entry?: AddressBookEntry
  coin: string
  network: string
  /** Whether the user has chosen a coin or a network, and not only corrected the rest. */
  chosen: boolean
  address: string
  notes: string
}

export const newAddress: AddressDraft = {
  coin: 'USDT',
  network: 'ERC20',
  chosen: false,
  address: '',
  notes: '',
}

export const editOf = (entry: AddressBookEntry): AddressDraft => ({
  entry,
  coin: shownCoin(entry.coin),
  network: entryNetwork(entry) || newAddress.network,
  chosen: false,
  address: entry.address,
  notes: entry.notes,
})

/** Stable coins are saved with their network, as in "USDT(TRC20)"; the others without. */
function writtenCoin({ entry, coin, network, chosen }: AddressDraft): string {
  // The form's network may be a mere default, which would lead the next withdrawal astray.
  if (entry && !chosen) return entry.coin
  return STABLE_COINS.includes(coin) ? `${coin}(${network})` : coin
}

export interface SavedAddress {
  address: string
  coin: string
  notes: string | undefined
  id: unknown
}
export const addressToSave = (draft: AddressDraft): SavedAddress => ({
  address: readAddress(draft.address),
  coin: writtenCoin(draft),
  notes: draft.notes.trim() || undefined,
  id: draft.entry?.id ?? undefined,
})
