import type { QueryClient } from '@tanstack/react-query'

/**
 * Call it after every movement of money that succeeded, or may have: the wallet tab stays mounted below other
 * screens and would go on showing what has just left. `forex`: the forex account was one of the two sides.
 */
export function moneyMoved(cache: QueryClient, { forex = false } = {}): void {
  for (const key of ['total-balance', 'spot-available', 'spot-balance'])
    void cache.invalidateQueries({ queryKey: [key] })
  // The wallet tab rests while it is covered. Read only on coming back, its old sums would show until then.
  for (const key of ['wallets', ...(forex ? ['forex-wallet-account'] : [])])
    void cache.invalidateQueries({ queryKey: [key], refetchType: 'all' })
}
