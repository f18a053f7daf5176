import { useFeeRate } from '#/core/balances/accountFees'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { positionsQuery } from '#/features/futures/futuresQueries'
import { contractOf } from '#/features/futures/rules/contracts'
import { streamSymbol } from '#/features/futures/rules/pairs'
import { useFunds, useTabContract, type Funds } from '#/features/futures/tabQueries'
import { useFuturesTab } from '#/features/futures/tabState'
import { useOrderDraft } from './draft'
import type { OrderInputs } from './estimates'
import { useContractPreview, useInversePreview } from './previews'

/** What the form's figures are worked out from. Only the mark price is missing: each figure follows that itself. */
export function useOrderInputs(): OrderInputs & { pair: string; symbol: string; funds: Funds } {
  const pair = useFuturesTab((tab) => tab.pair)
  const contract = useTabContract()
  const draft = useOrderDraft()
  const funds = useFunds(contract)
  const positions = useAccountQuery(positionsQuery).data
  return {
    pair,
    symbol: streamSymbol(pair),
    contract,
    draft,
    funds,
    available: funds.available,
    feeRate: useFeeRate('futures'),
    previews: {
      long: useInversePreview(draft, 'long', contract),
      short: useInversePreview(draft, 'short', contract),
    },
    onePreview: useContractPreview(draft, contract),
    held: contract && positions?.filter((position) => contractOf(position, { [pair]: contract })),
  }
}
