/*
 * Holds the state of the form by which a user takes an ad, and derives the sums, the fitting
 * accounts and whether the order can be sent. What is typed pins the price of that moment, and the
 * pinned price replaces the loaded one in every sum until `submitOrder` reports a move. A press
 * hands the pinned ad and the wanted amount to `submitOrder` through `useAction`. Success leads to
 * the order's room, while a moved price comes back as a new pinned price and a text that asks for
 * another press.
 */
import Big from 'big.js'
import { router } from 'expo-router'
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { availableOf, readBalances, walletQuery } from '#/core/balances/wallets'
import { fmtSpendable, plain } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { writingProblem } from '#/core/inputs/amountReason'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation, type TFunction } from '#/core/texts/i18n'
import { tapFeedback } from '#/core/ui/toast'
import { adsChanged } from '#/features/p2p/market/adRecord'
import { paymentMethodsQuery } from '#/features/p2p/payment-methods/paymentMethods'
import { orderAddress } from '#/features/p2p/room/orderKey'
import {
  amountProblem,
  payChoices,
  sumsOf,
  type AmountProblem,
  type OrderAd,
  type Unit,
} from './newOrderRules'
import { PriceMoved } from './priceMoved'
import { submitOrder, type OrderRequest } from './submitOrder'

/**
 * A record rather than a switch: a new kind of `AmountProblem` without a text here fails to
 * compile.
 */
const amountWords = (
  { coin, fiat, minAmount, maxAmount, surplus }: OrderAd,
  unit: Unit,
  t: TFunction,
): Record<AmountProblem, string> => ({
  invalid: t(unit === 'fiat' ? 'markets.margin.toasts.enterValidAmount' : 'dual.invalidAmount'),
  belowMin: t('p2p.orderNew.belowMin', { min: fmtAmount(minAmount.toFixed(), 2), fiat }),
  aboveMax: t('p2p.orderNew.aboveMax', { max: fmtAmount(maxAmount.toFixed(), 2), fiat }),
  exceedsSurplus: t('p2p.orderNew.exceedsSurplus', { surplus: fmtSpendable(surplus, 6), coin }),
})

export type NewOrder = ReturnType<typeof useNewOrder>

export function useNewOrder(loaded: OrderAd) {
  const { t } = useTranslation()
  const [unit, setUnit] = useState<Unit>('fiat')
  const [typed, setTyped] = useState('')
  const [methodId, setMethodId] = useState<string>()
  const [agreed, setAgreed] = useState(false)
  /** The price at which the amount was typed: it stands until the user is told that it has moved. */
  const [agreedPrice, setAgreedPrice] = useState<Big>()
  // A reload of the ad may bring new limits, which count at once, but not a new price under an
  // amount already typed. A pinned price of zero is ignored, so the loaded one stands.
  const ad = agreedPrice?.gt(0) ? { ...loaded, price: agreedPrice } : loaded
  const { coin, isForBuyers } = ad

  const own = useAccountQuery(paymentMethodsQuery, !isForBuyers)
  const { data: wallet } = useAccountQuery(walletQuery('funding'), !isForBuyers)
  const choices = payChoices(ad, own.data)
  const sums = sumsOf(ad, unit, typed)

  const title = t(isForBuyers ? 'p2p.orderNew.buyCoin' : 'p2p.orderNew.sellCoin', { coin })
  const order = useAction<OrderRequest, string>({
    name: `p2p-take ${ad.id}`,
    typed: [unit, typed],
    // `submitOrder` returns an empty reference when the answer has no order number or id. Without
    // one there is no room to open, so that counts as a failure.
    send: async (request, press) => {
      const { reference } = await submitOrder(request, press)
      if (!reference) throw new TypeError(t('p2p.orderNew.noOrderIdError'))
      return reference
    },
    refresh: adsChanged,
    failureText: t('p2p.orderNew.submitError'),
    title: ({ wanted }) => `${title} · ${wanted}`,
    successText: (reference) => `${t('p2p.orderDetail.event.created')} · ${reference}`,
    clearForm: () => setTyped(''),
    // `replace` takes the form out of the history, so that going back from the room doesn't return
    // to it.
    moveOn(reference) {
      tapFeedback()
      router.replace(orderAddress(reference))
    },
    // Shown 100 and now 100.6 is a move of 0.006, above the limit of 0.005. The typed text stays,
    // the sums follow the new price, and the next press sends that price as the agreed one. Other
    // failures keep the usual text.
    onFailure(failure) {
      if (!(failure instanceof PriceMoved)) return undefined
      if (failure.price?.gt(0)) setAgreedPrice(failure.price)
      return t('p2p.orderNew.priceMoved')
    },
  })

  // A retry first looks for the order that may have gone through. No limit of the ad may prevent that: the order itself
  // may have bought all that was left.
  const isRetry = order.mayHaveGoneThrough
  const problem = isRetry ? undefined : amountProblem(ad, unit, typed)
  // On a retry the chosen account goes along even if it no longer fits the ad.
  const isChosen = isRetry || choices.some(({ id }) => id === methodId)
  const canSubmit =
    problem === undefined &&
    sums.quantity.gt(0) &&
    agreed &&
    // A seller without a fitting account may go on. That there is none shows only once the accounts have been read.
    (isChosen || (choices.length === 0 && (isForBuyers || own.isSuccess)))

  return {
    ad,
    unit,
    // The text is emptied because the same digits would mean something else: 100 of the currency
    // is not 100 of the coin.
    setUnit(next: Unit) {
      setUnit(next)
      setTyped('')
    },
    typed,
    // Once a price is pinned, `ad.price` is that price, so further typing keeps it and only
    // `onFailure` replaces it.
    type(text: string) {
      setTyped(text)
      setAgreedPrice(ad.price)
      order.clear()
    },
    sums,
    /** The field itself says what is wrong with the way an amount is written. */
    amountError: problem && !writingProblem(typed, t) ? amountWords(ad, unit, t)[problem] : null,
    own,
    choices,
    methodId,
    choose: setMethodId,
    agreed,
    setAgreed,
    title,
    canSubmit,
    // `ad` carries the pinned price, which `submitOrder` compares with the current one. In fiat
    // `wanted` is the total, which a moved price leaves as it was.
    submit: () =>
      order.run({
        ad,
        unit,
        typed,
        wanted: unit === 'fiat' ? `${plain(sums.total)} ${ad.fiat}` : `${plain(sums.quantity)} ${coin}`,
        methodId: isChosen ? methodId : undefined,
        balance: wallet && availableOf(readBalances(wallet), coin),
      }),
    busy: order.busy,
    problem: order.problem,
  }
}
