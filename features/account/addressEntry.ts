import { unbroken } from '#/core/format/text'

/** What the address book and the allowlist have in common. */

export const ADDRESS_COINS = [
  ...['USDT', 'BTC', 'ETH', 'BNB', 'TRX', 'SOL', 'XRP', 'ADA', 'DOGE', 'LTC'],
  ...['MATIC', 'DOT', 'AVAX', 'LINK', 'SHIB', 'UNI', 'ATOM', 'FIL', 'USDC', 'TON'],
]

/** USDT(TRC20) is USDT, for people. */
export const shownCoin = (coin: string): string => /^[A-Z0-9]+/.exec(coin)?.[0] ?? (coin || '?')

const SHORTEST_ADDRESS = 10

/** Which networks an address suits, only the exchange knows for certain. */
export function addressProblem(typed: string): 'missing' | 'invalid' | undefined {
  const address = unbroken(typed)
  if (address === '') return 'missing'
  return address.length < SHORTEST_ADDRESS ? 'invalid' : undefined
}
