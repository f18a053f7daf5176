import { queryOptions, useQuery } from '@tanstack/react-query'
import { apiPost } from '#/core/api/client'
import { plain, positive } from '#/core/format/amount'
import { useSettled } from '#/core/ui/useSettled'
import { isInverse, type ContractSpec } from '#/features/futures/rules/contracts'
import { readOrderPreview, type OrderPreview } from '#/features/futures/rules/orderEstimates'
import { ownPrice, type OrderDraft, type Side } from './orderRules'

type Body = Record<'contractCoinId' | 'direction' | 'leverage' | 'volume' | 'marginMode' | 'price', string>

/** What the exchange is asked about this draft: the order itself, or one contract or coin of it. */
export function previewBody(
  draft: OrderDraft,
  contract: ContractSpec,
  of: 'order' | 'one',
): Body | undefined {
  const { side, leverage, amount } = draft
  const volume = of === 'one' ? '1' : positive(amount)?.round(0, 0)
  if (!volume || volume.toString() === '0') return undefined
  const price = ownPrice(draft)
  return {
    contractCoinId: contract.id,
    direction: side === 'long' ? '0' : '1',
    leverage: String(leverage),
    volume: volume.toString(),
    marginMode: 'isolated',
    price: price ? plain(price) : '',
  }
}

const previewQuery = (key: string, body: Body | undefined, seconds: { fresh: number; polled: number }) =>
  queryOptions({
    queryKey: [key, body],
    queryFn: async () => readOrderPreview(await apiPost('/tx/futures-order/preview', body)),
    enabled: body !== undefined,
    staleTime: seconds.fresh * 1000,
    // Its price moves on, whatever stands in the form.
    refetchInterval: seconds.polled * 1000,
    gcTime: 0,
  })

/** Only an answer about exactly this order is shown, and none after the exchange has stopped answering. */
function usePreview(
  key: string,
  body: Body | undefined,
  seconds: { fresh: number; polled: number },
): OrderPreview | undefined {
  const asked = useSettled(JSON.stringify(body))
  const isAsked = asked === JSON.stringify(body)
  const { data, isError } = useQuery(previewQuery(key, isAsked ? body : undefined, seconds))
  return isError ? undefined : data
}

/** The order in the form, when its contract is coin-margined. */
export const useInversePreview = (draft: OrderDraft, side: Side, contract: ContractSpec | undefined) =>
  usePreview(
    'futures-inverse-preview',
    contract && isInverse(contract) ? previewBody({ ...draft, side }, contract, 'order') : undefined,
    { fresh: 3, polled: 10 },
  )

/** What one coin-margined contract takes. */
export const useContractPreview = (draft: OrderDraft, contract: ContractSpec | undefined) =>
  usePreview(
    'futures-inverse-contract-cost',
    contract && isInverse(contract) ? previewBody(draft, contract, 'one') : undefined,
    { fresh: 5, polled: 10 },
  )

/** Where a market order in a USDT-margined contract fills. */
export const useEntryPreview = (draft: OrderDraft, contract: ContractSpec | undefined) =>
  usePreview(
    'futures-linear-entry',
    contract && !isInverse(contract) && draft.orderType === 'market'
      ? previewBody(draft, contract, 'one')
      : undefined,
    { fresh: 4, polled: 5 },
  )
