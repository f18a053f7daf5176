/*
 * Holds the input of the launchpad subscription form and takes it from the typed amount to the
 * posted order. toggleProjectPanel opens or closes a card and resets the input. confirmSubscribe
 * then checks the amount against the project and the polled price of the pay coin, asks the user,
 * and starts the action only on confirmation. The open project's id ties these together: it
 * selects the prices to poll and names the action.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain } from '#/core/format/amount'
import { amountReason } from '#/core/inputs/amountReason'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { payCoinPricesQuery } from '#/features/launches/ieoQueries'
import type { IeoProject } from '#/features/launches/ieoRecords'
import { usePolledPrices } from '#/market-data/polledPrices'
import {
  checkSubscription,
  costText,
  firstPayCoin,
  payCoinPrice,
  subscriptionValues,
  type IeoSubscription,
} from './projectRules'

export type SubscribeForm = ReturnType<typeof useIeoSubscribe>

/** One form for all cards: at most one of them is open. */
export function useIeoSubscribe() {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  // Undefined while no card is open.
  const [openId, setOpenId] = useState<number>()
  const [typed, setTyped] = useState('')
  const [payCoin, setPayCoin] = useState('USDT')
  // The 0 only fills the argument while no card is open; enabled keeps the query from running with
  // it.
  const { query, old } = usePolledPrices({
    ...payCoinPricesQuery(openId ?? 0),
    enabled: openId !== undefined,
  })
  // Prices marked old count as missing. Any coin but USDT then gets 0, which disables the button
  // and makes checkSubscription answer 'payCoin'.
  const priceOf = (coin: string) => payCoinPrice(coin, old ? undefined : query.data)

  const ask = useQuestion({ about: `${openId} ${payCoin}` })
  const action = useAction({
    name: `ieo-subscribe ${openId}`,
    about: `${openId}`,
    // The amount goes out in USDT whatever the pay coin is. The converted cost is only shown in
    // the question and is not part of the request.
    send: (sent: IeoSubscription) =>
      apiPost('/uc/ieo/submit-order', {
        project_id: sent.project.id,
        amount: plain(sent.amount),
        pay_coin: sent.payCoin,
      }),
    refresh: moneyMoved,
    successAfterRefresh: true,
    failureText: t('earn.launchpadDetail.subscriptionFailed'),
    title: ({ project, amount }) => `${project.name || project.coin} · ${plain(amount)} USDT`,
    successText: (_answer, sent) => t('launchpad.subscribedDesc', subscriptionValues(sent)),
    successTextStandsAlone: true,
    typed: [typed, payCoin],
    // Only the card is closed here. The typed text goes when a card is toggled the next time.
    clearForm: () => setOpenId(undefined),
    successTitle: () => t('earn.launchpad.subscribed'),
  })

  // Resets the input on opening and on closing alike, so nothing typed for one project carries
  // over to another. Toggling the open project closes it, and toggling another one moves the form
  // there.
  function toggleProjectPanel(project: IeoProject) {
    action.clear()
    setTyped('')
    setPayCoin(firstPayCoin(project))
    setOpenId(project.id === openId ? undefined : project.id)
  }

  function confirmSubscribe(project: IeoProject) {
    if (!signedIn) return router.push('/(auth)/login')
    const price = priceOf(payCoin)
    const check = checkSubscription(project, typed, payCoin, price)
    // The four keys match the problems that checkSubscription can name, and the one found picks
    // its text. Refusing ends the attempt before any question is asked.
    if ('problem' in check)
      return action.refuse(
        {
          invalid: amountReason(typed, t('launchpad.enterValidAmount'), t),
          min: t('launchpad.minimumIs', { amount: plain(project.min) }),
          max: t('launchpad.maximumIs', { amount: plain(project.max) }),
          payCoin: t('launchpad.payCoinUnavailable', { coin: payCoin }),
        }[check.problem],
      )
    // The outcome of an earlier attempt is cleared before the new question, unless that attempt
    // may have gone through; then it is kept.
    if (!action.mayHaveGoneThrough) action.clear()
    const { subscription } = check
    const values = subscriptionValues(subscription)
    // The price is above 0 here, because checkSubscription has already refused any other. For 100
    // USDT at a price of 2.5 the question names 40 coins.
    const payAmount = costText(subscription.amount.toNumber(), price)
    const question =
      payCoin === 'USDT'
        ? t('launchpad.confirmDesc', values)
        : t('launchpad.confirmDescPayCoin', { ...values, payAmount, payCoin })
    return ask({
      title: t('dual.confirm'),
      message: question,
      confirm: t('earn.launchpadDetail.subscribe'),
      // Sends the very subscription that was checked and put into the question, so a later edit of
      // the field can't change what is sent.
      onConfirm: () => action.run(subscription),
    })
  }

  return {
    openId,
    toggleProjectPanel,
    typed,
    setTyped,
    payCoin,
    setPayCoin,
    priceOf,
    signedIn,
    busy: action.busy,
    problem: action.problem,
    confirmSubscribe,
  }
}
