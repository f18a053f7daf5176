import type { CoinBalance } from '#/core/balances/wallets'

/** Eight coins at most: USDT first, even when none is held, then the others as the wallet lists them. */
export const transferCoins = (balances: readonly CoinBalance[]): string[] =>
  [...new Set(['USDT', ...balances.map(({ coin }) => coin.toUpperCase())])].slice(0, 8)
