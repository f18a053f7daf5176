import type { CoinBalance } from '#/core/balances/wallets'

/** USDT first, also for who has none, then the others as the wallet lists them. */
export const transferCoins = (balances: readonly CoinBalance[]): string[] =>
  [...new Set(['USDT', ...balances.map(({ coin }) => coin.toUpperCase())])].slice(0, 8)
