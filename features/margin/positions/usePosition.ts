import { useQuery } from '@tanstack/react-query'
import { pairsQuery } from '#/features/margin/marginQueries'
import { pairCode, type MarginWallet } from '#/features/margin/rules/records'
import { positionMetrics, type PositionMetrics } from '#/features/margin/rules/wallets'
import { useAccountOf, useSelectedPair } from '#/features/margin/selection'
import { usePair, type SpotPair } from '#/market-data/spotPrices'

/** What `read` makes of a position at the latest price. A price tick renders the component only if that changes. */
export function usePosition<Value extends string>(
  wallet: MarginWallet,
  read: (metrics: PositionMetrics) => Value,
): Value {
  const selected = useSelectedPair()
  const code = wallet.pairSymbol?.toUpperCase() ?? ''
  const pair = useQuery(pairsQuery).data?.find((one) => pairCode(one) === code) ?? selected
  const account = useAccountOf(code).data
  const name = `${wallet.coin}/USDT`
  const at = (spot?: SpotPair) =>
    read(positionMetrics(wallet, new Map(spot && [[name, spot]]), account, pair))
  return usePair(name, at) ?? at()
}
