import { useQuery } from '@tanstack/react-query'
import { spotBalancesQuery } from '#/core/balances/wallets'
import { Chips } from '#/core/inputs/Chips'
import { ADDRESS_COINS } from './addressEntry'

interface AddressCoinsProps {
  value: string
  onChange: (coin: string) => void
}

/**
 * The coins that an address may be for: the usual ones, all that the spot wallet holds, and the one that is chosen. A
 * component of its own, so that a key typed into the form doesn't draw hundreds of coins anew.
 */
export function AddressCoins(chips: AddressCoinsProps) {
  const { data: balances = [] } = useQuery(spotBalancesQuery)
  const held = balances.filter(({ available, frozen }) => available.plus(frozen).gt(0))
  const coins = new Set([...ADDRESS_COINS, ...held.map(({ coin }) => coin.toUpperCase()), chips.value])
  return <Chips {...chips} options={[...coins].map((coin) => ({ value: coin, label: coin }))} />
}
