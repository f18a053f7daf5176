import type { MarginWallet } from '#/features/margin/rules/records'
import { accountBehind, positionMetrics, type PositionMetrics } from '#/features/margin/rules/wallets'
import { useSelectedPair, useAccount } from '#/features/margin/selection'
import { usePair } from '#/market-data/spotPrices'

const unpriced = new Map<string, { close: number }>()

/** What `read` makes of a position at the latest price. A price tick renders the component only if that changes. */
export function usePosition<Value extends string>(
  wallet: MarginWallet,
  read: (metrics: PositionMetrics) => Value,
): Value {
  const selected = useSelectedPair()
  const account = accountBehind(wallet, useAccount().data, selected)
  const at = (prices: ReadonlyMap<string, { close: number }>) =>
    read(positionMetrics(wallet, prices, account, selected))
  const symbol = `${wallet.coin}/USDT`
  return usePair(symbol, (pair) => at(new Map([[symbol, pair]]))) ?? at(unpriced)
}
