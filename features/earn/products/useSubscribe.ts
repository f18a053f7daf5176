/*
 * Runs the subscriptions of one product list, from the open card to the message after success. A
 * stake passes through `open`, typing and `reviewStake`; a contract starts at `reviewContract`.
 * Both end in a question, and only its confirmation calls `action.run`, which leads to `send`.
 * Whether `amount` is present tells the two apart in the action's callbacks.
 */
import type Big from 'big.js'
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { mayHaveBeenDone } from '#/core/api/failure'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain } from '#/core/format/amount'
import { amountReason } from '#/core/inputs/amountReason'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { submitContract, submitStake } from '#/features/earn/earnQueries'
import { isMining, type EarnProduct } from '#/features/earn/earnRecords'
import { checkStake, contractValues, stakeValues, termsOf } from './productRules'

interface Subscription {
  product: EarnProduct
  /** Left out for a contract, which has a fixed price. */
  amount?: Big
}

export type SubscribeForm = ReturnType<typeof useSubscribe>

/** Stakes and contracts of one list; at most one of its cards is open. */
export function useSubscribe(list: string, products: readonly EarnProduct[]) {
  const { t } = useTranslation()
  const [openId, setOpenId] = useState<number>()
  // A question that names an old rate must not lock anything at the new one.
  const ask = useQuestion({ about: termsOf(products, openId) })
  const [typed, setTyped] = useState('')

  const failureText = t('earn.launchpadDetail.subscriptionFailed')
  const action = useAction({
    name: `earn-subscribe ${list}`,
    send: ({ product, amount }: Subscription) =>
      amount ? submitStake(product.id, amount) : submitContract(product.id),
    refresh: moneyMoved,
    successAfterRefresh: true,
    failureText,
    title: ({ product, amount }) =>
      amount
        ? `${product.name} · ${plain(amount)} ${product.coin}`
        : ofSubject(t('earn.buyContractTitle'), product.name, t),
    successText: (_answer, sent, isHere) => (isHere ? undefined : successTitle(sent)),
    // `about` is left out: a contract is bought without opening its card, whichever card is open.
    typed: [`${openId}`, typed],
    // Only a stake closes its card; buying a contract leaves an amount typed in another card as it
    // is.
    clearForm: (_answer, { amount }) => {
      if (amount) open(undefined)
    },
    // Takes product and amount from what was sent, not from the form, which may have changed
    // since.
    moveOn(_answer, sent) {
      const { product, amount } = sent
      showAlert(
        successTitle(sent),
        amount
          ? t('earn.stakedDesc3', stakeValues(product, amount, t))
          : t('earn.contractStartedDesc', contractValues(product)),
      )
    },
    failureTitle: ({ amount }) => (amount ? undefined : failureText),
    onFailure: (failure) => (mayHaveBeenDone(failure) ? t('earn.noAnswer') : undefined),
  })

  // Stands below the action that uses it, so `useAction` must not call those callbacks before it
  // returns.
  const successTitle = ({ product, amount }: Subscription) => {
    if (!amount) return t('earn.contractStartedTitle')
    return t(isMining(product) ? 'earn.subscribedTitle' : 'earn.stakedTitle')
  }

  // Opening, switching and closing all start fresh, so an amount typed for one coin does not end
  // up in another's card.
  function open(id: number | undefined) {
    action.clear()
    setTyped('')
    setOpenId(id)
  }

  function reviewStake(product: EarnProduct) {
    const check = checkStake(product, typed)
    if ('problem' in check) {
      const { min, max, coin } = product
      // `problem` picks one of the three texts, and the return keeps a refused amount from
      // reaching the question.
      return action.refuse(
        {
          invalid: amountReason(typed, t('earn.loans.enterValidAmount'), t),
          min: t('earn.page.minimumIsCoin', { amount: plain(min), coin }),
          max: t('earn.page.maximumIsCoin', { amount: plain(max), coin }),
        }[check.problem],
      )
    }
    // An earlier send that may have gone through is not wiped from the action by asking again.
    if (!action.mayHaveGoneThrough) action.clear()
    const { amount } = check
    const mines = isMining(product)
    ask({
      title: t('dual.confirm'),
      message: t(mines ? 'earn.confirmMine' : 'earn.confirmStake', stakeValues(product, amount, t)),
      confirm: t(mines ? 'earn.mine' : 'markets.gold.stake'),
      // Uses the amount checked above, so typing while the question is open does not change what
      // is sent.
      onConfirm: () => action.run({ product, amount }),
    })
  }

  // Needs no check, for the price is fixed, and leaves the typed amount of an open stake alone.
  function reviewContract(product: EarnProduct) {
    const values = contractValues(product)
    ask({
      title: t('earn.buyContractTitle'),
      message: t('earn.buyContractDesc', values),
      confirm: t('earn.page.payRent', values),
      onConfirm: () => action.run({ product }),
    })
  }

  return {
    openId,
    open,
    typed,
    setTyped,
    busy: action.busy,
    problem: action.problem,
    reviewStake,
    reviewContract,
  }
}
