import { unbroken } from '#/core/format/text'

/** What the address book and the allowlist have in common. */

// oxfmt-ignore
export const ADDRESS_COINS = [
  'USDT', 'BTC', 'ETH', 'BNB', 'TRX', 'SOL', 'XRP', 'ADA', 'DOGE', 'LTC',
  'MATIC', 'DOT', 'AVAX', 'LINK', 'SHIB', 'UNI', 'ATOM', 'FIL', 'USDC', 'TON',
]

/** The coin without its network: "USDT(TRC20)" is shown as USDT. */
export const shownCoin = (coin: string): string => /^[A-Z0-9]+/.exec(coin)?.[0] ?? (coin || '?')

const SHORTEST_ADDRESS = 10

/** Checks no more than the length: only the exchange knows for certain which networks an address suits. */
export function addressProblem(typed: string): 'missing' | 'invalid' | undefined {
  const address = unbroken(typed)
  if (address === '') return 'missing'
  return address.length < SHORTEST_ADDRESS ? 'invalid' : undefined
}
