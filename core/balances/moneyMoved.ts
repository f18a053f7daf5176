import { queryClient } from '#/core/api/queryClient'

/**
 * Call it after every movement of money that succeeded, or may have: the wallet tab stays mounted below other
 * screens and would go on showing what has just left. `forex`: the forex account was one of the two sides.
 */
export async function moneyMoved({ forex = false } = {}): Promise<void> {
  const keys = ['wallets', 'total-balance', 'spot-available', ...(forex ? ['forex-wallet-account'] : [])]
  await Promise.all(keys.map((key) => queryClient.invalidateQueries({ queryKey: [key] })))
}
