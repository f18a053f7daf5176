import { useQuery } from '@tanstack/react-query'
import Big from 'big.js'
import { useRef, useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { spotAvailableQuery } from '#/core/balances/balances'
import { plain, readAmount } from '#/core/format/amount'
import { amountReason } from '#/core/inputs/amountReason'
import { randomId } from '#/core/platform/random'
import { useTranslation } from '#/core/texts/i18n'
import { dualMoved, subscribeDual } from './dualQueries'
import type { DualProduct } from './dualRecords'
import { checkDualAmount, isSubscribable } from './dualRules'

interface Subscription {
  product: DualProduct
  amount: Big
}

export type DualForm = ReturnType<typeof useDualSubscribe>

/** The sheet's form belongs to the screen: what is on its way when the sheet closes still tells its outcome there. */
export function useDualSubscribe() {
  const { t } = useTranslation()
  const [product, setProduct] = useState<DualProduct>()
  const [isOpen, setOpen] = useState(false)
  const [typed, setTyped] = useState('')
  const [agreed, setAgreed] = useState(false)
  const balances = useQuery(spotAvailableQuery)
  const available =
    product && balances.data && (balances.data.exact.get(product.investCoin.toUpperCase()) ?? new Big(0))

  /** The exchange counts each number once. A subscription keeps its own until it has been accepted. */
  const requestIds = useRef(new Map<string, string>())

  const action = useAction({
    name: 'dual-subscribe',
    about: String(product?.id),
    async send({ product: { id }, amount }: Subscription) {
      const operation = `subscribe:${String(id)}:${plain(amount)}`
      const reqId = requestIds.current.get(operation) ?? `dual-${randomId()}`
      requestIds.current.set(operation, reqId)
      await subscribeDual(id, amount, reqId)
      requestIds.current.delete(operation)
    },
    refresh: dualMoved,
    failed: t('dual.actionFailed'),
    toldMs: 3500,
    title: (sent) => `${t('dual.title')} ${plain(sent.amount)} ${sent.product.investCoin}`,
    told: () => t('dual.subscribedToast'),
    onDone() {
      setOpen(false)
      setTyped('')
    },
  })

  function open(next: DualProduct) {
    // What is drawn may be a second old.
    if (!isSubscribable(next, Date.now())) return
    action.clear()
    setProduct(next)
    setTyped('')
    setAgreed(false)
    setOpen(true)
    void balances.refetch()
  }

  function submit() {
    if (!product || !agreed) return
    const amount = checkDualAmount(product, typed, available)
    if (amount) action.run({ product, amount })
    else action.refuse(amountReason(typed, t('dual.invalidAmount'), t))
  }

  return {
    product,
    isOpen,
    open,
    close() {
      action.clear()
      setOpen(false)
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
