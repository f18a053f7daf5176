/*
 * Runs the whole sell form: it gathers gateway, balance, rate, payout account and sign-in state,
 * derives from them whether a sale may go out, and sends it after a confirmation. Data flows from
 * the typed text through checkSell and estimateSale into ready, which guards confirmSell. That
 * freezes the values into a Sale, and the action hands this same object to its callbacks, so they
 * don't depend on what the form shows by then. After a failure the form reads again what may have
 * gone stale.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { webPage } from '#/core/api/outsidePages'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { availableOf, spotBalancesQuery } from '#/core/balances/wallets'
import { plain, readAmount } from '#/core/format/amount'
import { phoneTime } from '#/core/format/time'
import { isWholeCode } from '#/core/inputs/codes'
import { hasTwoFactor, useSession } from '#/core/session/session'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { isUnread } from '#/core/ui/QueryView'
import { useClock } from '#/core/ui/useClock'
import { payoutAccountQuery } from '#/features/wallet/bank-account/bankcardQueries'
import { bankcardRefusal, refusalUsableFrom } from '#/features/wallet/bank-account/bankcardRules'
import type { CreatedOrder } from '#/features/wallet/fiat/fiatQueries'
import { keepCheckout, useCheckout } from '#/features/wallet/fiat/useCheckout'
import { useGateway } from '#/features/wallet/fiat/useGateway'
import { sellCoins, sellRateQuery } from './sellQueries'
import { checkSell, estimateSale, mapOwnCard, SELL_COINS, usualSellFee, type Sale } from './sellRules'

export type SellForm = ReturnType<typeof useSell>

export function useSell() {
  const { t } = useTranslation()
  const gateway = useGateway(SELL_COINS)
  const { mode, fiat, coin, typed, setTyped } = gateway
  const toBank = mode === 'manual'

  const amount = readAmount(typed)
  const balances = useAccountQuery(spotBalancesQuery)
  const balance = balances.data && availableOf(balances.data, coin)
  const problem = checkSell(amount, balance, mode)

  const rate = useQuery(sellRateQuery(mode, fiat, coin))
  // The usual fee stands in until the rate is read, so the percentage can be shown from the start.
  const { feePercent } = rate.data ?? { feePercent: usualSellFee[mode] }
  // A rate of 0 counts as no price, so it is never shown as if coins were worth nothing.
  const price = rate.data && rate.data.rate > 0 ? rate.data.rate : undefined
  const estimate = estimateSale(amount, { rate: price ?? 0, feePercent })

  const payout = useAccountQuery(payoutAccountQuery, toBank)
  const card = payout.data?.account && mapOwnCard(payout.data.account)
  /** From a refusal: the payout account may have been changed on another device since it was read. */
  const [refusedUntil, setRefusedUntil] = useState(0)
  // The later of the two ends wins: neither an older answer nor an older refusal can shorten the
  // wait.
  const coolingUntil = Math.max(refusedUntil, payout.data?.coolingEnd ?? 0)
  // Gives 0 once the time has passed, which is what payable tests for.
  const coolingEnd = useClock((now) => (coolingUntil > now ? coolingUntil : 0))

  const [totpCode, setTotpCode] = useState('')
  // The hook stands before the && on purpose, here and in the next line: after it, the hook would
  // be skipped for some gateways, and React needs the same hooks on every render.
  const asksCode = useSession(({ user }) => hasTwoFactor(user)) && toBank
  // Before the user is loaded, a missing authenticator can't be told from an unknown one, so a
  // manual sale has to wait.
  const knowsCodes = useSession(({ user }) => user !== null) || !toBank
  const refreshUser = useSession((session) => session.refreshUser)

  const ask = useQuestion({ about: `${mode} ${fiat} ${coin}` })
  const openCheckout = useCheckout()
  const sell = useAction<Sale, CreatedOrder>({
    name: 'fiat-sell',
    typed: [typed],
    send: sellCoins,
    // Stored by order number, so that a pending order in the list can still lead to its payment
    // page.
    onSuccess: ({ orderNo, checkout }) => keepCheckout(orderNo, checkout),
    clearForm() {
      setTyped('')
      setTotpCode('')
    },
    refresh: moneyMoved,
    failureText: t('wallet.fiatWithdraw.errNetwork'),
    successMs: Infinity,
    title: (sale) => t('wallet.fiatWithdraw.sellCoin', { crypto: `${sale.amount} ${sale.coin}` }),
    // Speaks of a redirect only if the address is a usable web page and the user is still here; in
    // other cases it gives the order number to look for.
    successText({ orderNo, checkout }, sale, isHere) {
      if (sale.mode === 'manual') return t('wallet.fiatWithdraw.sellOrderCreatedPayout', { orderNo })
      return webPage(checkout) && isHere
        ? t('wallet.fiatWithdraw.redirectingBanxa')
        : t('wallet.fiatWithdraw.sellOrderCreated', { orderNo })
    },
    // Passing sell.clear removes the success text when the user comes back from the browser, as it
    // would otherwise stay without end. The name sell is set by the time this runs.
    moveOn({ checkout }) {
      if (checkout !== '') openCheckout(checkout, sell.clear)
    },
    // Returns a text for refusals about the payout account and undefined for the rest, which have
    // no text of their own here.
    onFailure(failure, sale) {
      if (sale.mode === 'banxa') gateway.checkOffer()
      // An authenticator may have been added on another device: then its code was missing.
      else void refreshUser()
      const kind = bankcardRefusal(failure)
      if (kind === 'payoutClockUnreadable') return t('wallet.fiatWithdraw.errPayoutClockUnreadable')
      if (kind !== 'payoutCardCooling') return undefined
      const end = refusalUsableFrom(failure)
      if (end === undefined) return t('wallet.fiatWithdraw.errPayoutCardCoolingNoTime')
      // Besides the message, this feeds coolingEnd, so the button stays disabled until the time
      // given and is freed without another read of the account.
      setRefusedUntil(end)
      return t('wallet.fiatWithdraw.errPayoutCardCooling', { time: phoneTime(end) })
    },
  })

  const payable = !toBank || (card !== undefined && coolingEnd === 0)
  // The rate holds up only a manual sale; a partner sale may go out without one, and its
  // confirmation then says that the sum is not available.
  const ready =
    problem === undefined &&
    payable &&
    !(toBank && isUnread(rate)) &&
    knowsCodes &&
    (!asksCode || isWholeCode(totpCode))

  /** Asks for confirmation. What the question lists is what is sent, even if the form changes meanwhile. */
  function confirmSell() {
    // Checked again here, whatever the button allowed; the second test also tells TypeScript that
    // there is an amount.
    if (!ready || !amount) return
    const sale: Sale = {
      mode,
      fiat,
      coin,
      amount: plain(amount),
      accountId: card?.id ?? 0,
      totpCode: asksCode ? totpCode : '',
    }
    const paid = price === undefined ? t('wallet.fiatWithdraw.na') : `≈ ${estimate.net} ${fiat}`
    const lines = [
      `${t('wallet.fiatWithdraw.iWantToSell')}: ${sale.amount} ${coin}`,
      `${t('wallet.fiatWithdraw.youWillReceive')}: ${paid}`,
      ...(toBank && card ? [`${t('account.bankCards.title')}: ${card.bankName}`] : []),
    ]
    ask({
      title: t('wallet.otc.confirmSellOrder'),
      message: lines.join('\n'),
      // Runs with the sale built above, code included. Reading the form at this point could send
      // something other than what the question listed.
      onConfirm: () => sell.run(sale),
    })
  }

  // The end of the waiting period leaves as a readable time, with undefined for none, while the
  // number stays inside for the comparisons.
  return {
    gateway,
    toBank,
    typed,
    setTyped,
    balances,
    balance,
    problem,
    price,
    rate,
    feePercent,
    estimate,
    payout,
    card,
    coolingEnd: coolingEnd === 0 ? undefined : phoneTime(coolingEnd),
    asksCode,
    totpCode,
    setTotpCode,
    busy: sell.busy,
    error: sell.problem,
    success: sell.success,
    ready,
    confirmSell,
  }
}
