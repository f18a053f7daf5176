/*
 * Runs the purchase form from typing to payment. The typed text is checked at once, while the
 * price is asked for a copy that settles first, so typing doesn't send a request per key. A press
 * sends the purchase through one action, whose answer leads either to bank details kept here or to
 * a payment page.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { webPage } from '#/core/api/outsidePages'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { isUnread } from '#/core/ui/QueryView'
import { useSettled } from '#/core/ui/useSettled'
import { keepCheckout, useCheckout } from '#/features/wallet/fiat/useCheckout'
import { useGateway } from '#/features/wallet/fiat/useGateway'
import { buyCoins, buyQuoteQuery, type BankDetails, type Bought, type Purchase } from './buyQueries'
import { BUY_COINS, checkBuy, estimateBuy, quoteAmount } from './buyRules'

export type BuyForm = ReturnType<typeof useBuy>

const QUOTE_PAUSE = 500

export function useBuy() {
  const { t } = useTranslation()
  const gateway = useGateway(BUY_COINS)
  const { mode, fiat, coin, typed, setTyped } = gateway
  const { amount, problem } = checkBuy(typed)
  // Without a usable amount the price is asked for 100, so that a rate can be shown before
  // anything is typed.
  const quote = useQuery(buyQuoteQuery(mode, fiat, coin, quoteAmount(useSettled(typed, QUOTE_PAUSE))))

  /** The bank transfer that the user still has to make. */
  const [transfer, setTransfer] = useState<{ orderNo: string; sum: string; details: BankDetails }>()

  const openCheckout = useCheckout()
  const buy = useAction<Purchase, Bought>({
    name: 'fiat-buy',
    typed: [typed],
    send: buyCoins,
    refresh: moneyMoved,
    failureText: t('wallet.fiatDeposit.errNetwork'),
    successMs: Infinity,
    title: (purchase) =>
      `${t('wallet.fiatDeposit.buyCoin', { crypto: purchase.coin })} · ${purchase.amount} ${purchase.fiat}`,
    // Bank details come first, then the order number. The words about redirecting are left for a
    // user who is still here and has a web page to go to.
    successText({ orderNo, checkout, transferTo }, purchase, isHere) {
      if (transferTo && isHere) return t('wallet.fiatDeposit.orderCreatedBankTransfer')
      if (!webPage(checkout) || !isHere) return t('wallet.fiatDeposit.orderCreated', { orderNo })
      return t(`wallet.fiatDeposit.${purchase.mode === 'banxa' ? 'redirectingBanxa' : 'redirectingGateway'}`)
    },
    // The address is kept before anything opens, so the order list can offer it later.
    onSuccess({ orderNo, checkout, transferTo }, { amount, fiat: currency }) {
      keepCheckout(orderNo, checkout)
      if (transferTo)
        setTransfer({ orderNo, sum: `${fmtAmount(amount, 2)} ${currency}`, details: transferTo })
    },
    clearForm: () => setTyped(''),
    // `buy.clear` runs when the user comes back, and takes the words about redirecting away.
    moveOn({ checkout }) {
      if (checkout !== '') openCheckout(checkout, buy.clear)
    },
    onFailure(_failure, purchase) {
      if (purchase.mode === 'banxa') gateway.checkOffer()
      return undefined
    },
  })

  // `ready` lets an amount such as 10.123 through: `handleBuy` then refuses it and says why, which
  // a disabled button couldn't.
  return {
    gateway,
    typed,
    setTyped,
    problem,
    quote,
    estimate: estimateBuy(amount, quote.data, mode),
    ready:
      amount !== undefined &&
      problem !== 'belowMinimum' &&
      // When the partner names no price, the press brings its reason.
      !(mode === 'banxa' ? quote.isFetching : isUnread(quote)),
    handleBuy() {
      if (problem === 'decimals') return buy.refuse(t('wallet.fiatDeposit.errMaxDecimals'))
      if (amount && !problem) buy.run({ mode, fiat, coin, amount: plain(amount) })
      return undefined
    },
    busy: buy.busy,
    error: buy.problem,
    success: buy.success,
    /** Keeps the warning of a purchase that may have gone through. */
    clearSuccess() {
      if (buy.success !== '') buy.clear()
    },
    transfer,
    // Compares numbers first, so closing an older order leaves the details of a newer one in
    // place.
    closeTransfer: (orderNo: string) => setTransfer((now) => (now?.orderNo === orderNo ? undefined : now)),
  }
}
