import { useQueryClient, type QueryClient } from '@tanstack/react-query'
import Big from 'big.js'
import { useState } from 'react'
import { isUnconfirmed, withRequestId } from '#/core/actions/requestId'
import { useAction } from '#/core/actions/useAction'
import { spotAvailableQuery } from '#/core/balances/balances'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { exceeds, plain, readAmount } from '#/core/format/amount'
import { amountReason } from '#/core/inputs/amountReason'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { useFadeOut } from '#/core/ui/useFadeOut'
import { dualOrdersQuery, subscribeDual } from './dualQueries'
import type { DualOrder, DualProduct } from './dualRecords'
import { checkDualAmount, isSubscribable } from './dualRules'

const TOLD_MS = 3500

interface Subscription {
  product: DualProduct
  amount: Big
  /** The orders that there were before; undefined while nobody knows. */
  before: string[] | undefined
}
const operation = ({ product, amount, before }: Subscription) =>
  `subscribe:${String(product.id)}:${plain(amount)}:${before?.join()}`
const ordersIn = (cache: QueryClient) => cache.getQueryData(dualOrdersQuery.queryKey)

/** The list shows an order that was made, although its answer was lost. */
function findOrder(cache: QueryClient, { product, amount, before }: Subscription): DualOrder | undefined {
  if (!before) return undefined
  return ordersIn(cache)?.find(
    (order) =>
      !before.includes(order.id) && String(order.productId) === String(product.id) && amount.eq(order.amount),
  )
}

export type DualForm = ReturnType<typeof useDualSubscribe>

/** The sheet's form belongs to the screen: what is on its way when the sheet closes still tells its outcome there. */
export function useDualSubscribe() {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const [product, setProduct] = useState<DualProduct>()
  /** The product whose sheet is open; it is drawn for a moment longer. */
  const [openId, setOpenId] = useState<unknown>()
  const isOpen = product !== undefined && openId === product.id
  const [typed, setTyped] = useState('')
  const [agreed, setAgreed] = useState(false)
  const balances = useAccountQuery(spotAvailableQuery)
  const available =
    product && balances.data && (balances.data.exact.get(product.investCoin.toUpperCase()) ?? new Big(0))

  const action = useAction<Subscription, unknown>({
    name: 'dual-subscribe',
    about: String(product?.id),
    typed: [typed],
    send: (sent: Subscription) =>
      withRequestId('dual', operation(sent), (reqId) => subscribeDual(sent.product.id, sent.amount, reqId)),
    refresh: moneyMoved,
    lookUp: findOrder,
    failed: t('dual.actionFailed'),
    toldMs: TOLD_MS,
    title: (sent) => ofSubject(t('dual.title'), `${plain(sent.amount)} ${sent.product.investCoin}`, t),
    told: () => t('dual.subscribedToast'),
    onDone(_answer, sent) {
      setOpenId((now: unknown) => (now === sent.product.id ? undefined : now))
      setTyped((now) => (now === typed ? '' : now))
    },
  })

  // In the sheet a reason stands until the next press. On the page nobody could take it away.
  useFadeOut(!isOpen && action.problem, TOLD_MS, action.clear)

  function open(next: DualProduct) {
    // What is drawn may be a second old.
    if (!isSubscribable(next, Date.now())) return
    action.clear()
    setProduct(next)
    setTyped('')
    setAgreed(false)
    setOpenId(next.id)
    void balances.refetch()
  }

  function submit() {
    if (!product || !agreed) return
    const amount = checkDualAmount(product, typed, undefined)
    const sent = amount && { product, amount, before: ordersIn(cache)?.map(({ id }) => id) }
    // Its money may have gone already, and goes only once.
    const isRetry = sent && isUnconfirmed('dual', operation(sent))
    if (sent && (isRetry || !exceeds(sent.amount, available))) action.run(sent)
    else action.refuse(amountReason(typed, t('dual.invalidAmount'), t))
  }

  return {
    product,
    isOpen,
    open,
    close() {
      action.clear()
      setOpenId(undefined)
    },
    typed,
    setTyped,
    amount: readAmount(typed)?.toNumber() ?? 0,
    available,
    agreed,
    setAgreed,
    busy: action.busy,
    problem: action.problem,
    success: action.success,
    submit,
  }
}
