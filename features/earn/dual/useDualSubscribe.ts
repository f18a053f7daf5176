import Big from 'big.js'
import { useState } from 'react'
import { hasNewId, withRequestId } from '#/core/actions/requestId'
import { useAction } from '#/core/actions/useAction'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { availableOf, spotBalancesQuery } from '#/core/balances/wallets'
import { exceeds, plain, readAmount } from '#/core/format/amount'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { useFadeOut } from '#/core/ui/useFadeOut'
import { dualOrdersQuery, dualProductsQuery, submitDualSubscription } from './dualQueries'
import type { DualProduct } from './dualRecords'
import { checkDualAmount, isSubscribable } from './dualRules'

const TOLD_MS = 3500

interface Subscription {
  product: DualProduct
  amount: Big
}

export type DualForm = ReturnType<typeof useDualSubscribe>

/** The sheet's form belongs to the screen: what is on its way when the sheet closes still tells its outcome there. */
export function useDualSubscribe() {
  const { t } = useTranslation()
  const [product, setProduct] = useState<DualProduct>()
  /** Whether its sheet is open. `product` stays when that closes: the outcome is about it. */
  const [isOpen, setIsOpen] = useState(false)
  const [typed, setTyped] = useState('')
  // Yield and target move with the market: an open sheet shows those that were read last.
  const latest = useAccountQuery(dualProductsQuery).data?.find(({ id }) => id === product?.id)
  if (latest && latest !== product) setProduct(latest)
  const [agreed, setAgreed] = useState(false)
  const balances = useAccountQuery(spotBalancesQuery)
  const available = product && balances.data && availableOf(balances.data, product.investCoin)

  const action = useAction<Subscription, unknown>({
    name: `dual-subscribe ${String(product?.id)}`,
    about: String(product?.id),
    typed: [typed],
    send: ({ product: { id }, amount }, press) =>
      withRequestId(
        press,
        {
          kind: 'dual',
          sent: [id, plain(amount)],
          send: (reqId) => submitDualSubscription(id, amount, reqId),
        },
        {
          list: dualOrdersQuery,
          trace: (orders) =>
            orders
              .filter((order) => String(order.productId) === String(id) && amount.eq(order.amount))
              .map((order) => order.id),
          proves: hasNewId,
        },
      ),
    refresh: moneyMoved,
    failureText: t('dual.actionFailed'),
    successMs: TOLD_MS,
    title: (sent) => ofSubject(t('dual.title'), `${plain(sent.amount)} ${sent.product.investCoin}`, t),
    successText: () => t('dual.subscribedToast'),
    clearForm: () => setIsOpen(false),
  })

  // In the sheet an error message stays until the next press. On the page nobody could dismiss it, so it fades.
  useFadeOut(!isOpen && action.problem, TOLD_MS, action.clear)

  function open(next: DualProduct) {
    // What is drawn may be a second old.
    if (!isSubscribable(next, Date.now())) return
    action.clear()
    setProduct(next)
    setTyped('')
    setAgreed(false)
    setIsOpen(true)
    void balances.refetch()
  }

  function submit() {
    if (!product) return
    const amount = checkDualAmount(product, typed)
    if (amount && (action.mayHaveGoneThrough || !exceeds(amount, available))) action.run({ product, amount })
    else action.refuse(t('dual.invalidAmount'))
  }

  return {
    product,
    isOpen,
    open,
    close() {
      action.clear()
      setIsOpen(false)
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
