import { useQuery } from '@tanstack/react-query'
import { pairsQuery } from '#/features/margin/marginQueries'
import { pairCode, type MarginWallet } from '#/features/margin/rules/records'
import { positionMetrics, type PositionMetrics } from '#/features/margin/rules/wallets'
import { useAccountOf, useSelectedPair } from '#/features/margin/selection'
import { usePair } from '#/market-data/spotPrices'

/** What `read` makes of a position at the latest price. A price tick renders the component only if that changes. */
export function usePosition<Value extends string>(
  wallet: MarginWallet,
  read: (metrics: PositionMetrics) => Value,
): Value {
  const selected = useSelectedPair()
  const code = wallet.pairSymbol?.toUpperCase() ?? ''
  const pair = useQuery(pairsQuery).data?.find((one) => pairCode(one) === code) ?? selected
  const account = useAccountOf(code).data
  const at = (price: number) => read(positionMetrics(wallet, price > 0 ? price : 0, account, pair))
  return usePair(`${wallet.coin}/USDT`, ({ close }) => at(close)) ?? at(0)
}
