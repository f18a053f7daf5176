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
    // The market moves on while the form stays the same.
    refetchInterval: seconds.polled * 1000,
    gcTime: 0,
  })

/** Only an answer about exactly this `body` is shown, and none after the exchange has stopped answering. */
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

/** Preview of the order in the form, for coin-margined contracts. */
export const useInversePreview = (draft: OrderDraft, side: Side, contract: ContractSpec | undefined) =>
  usePreview(
    'futures-inverse-preview',
    contract && isInverse(contract) ? previewBody({ ...draft, side }, contract, 'order') : undefined,
    { fresh: 3, polled: 10 },
  )

/** Preview of a single contract, for coin-margined ones: it tells what one costs. */
export const useContractPreview = (draft: OrderDraft, contract: ContractSpec | undefined) =>
  usePreview(
    'futures-inverse-contract-cost',
    contract && isInverse(contract) ? previewBody(draft, contract, 'one') : undefined,
    { fresh: 5, polled: 10 },
  )

/** Preview of a market order in a USDT-margined contract: it tells where that would fill. */
export const useEntryPreview = (draft: OrderDraft, contract: ContractSpec | undefined) =>
  usePreview(
    'futures-linear-entry',
    contract && !isInverse(contract) && draft.orderType === 'market'
      ? previewBody(draft, contract, 'one')
      : undefined,
    { fresh: 4, polled: 5 },
  )
