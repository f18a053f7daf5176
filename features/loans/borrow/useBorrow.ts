/*
 * Keeps the form in which a loan is taken against one coin. The entries stay raw text in state;
 * the collateral among them drives the quote request, and the `max` of the quote limits the
 * borrowed sum. `submit` turns the entries into a checked loan, asks for confirmation, and only
 * the confirmed loan reaches the action that posts it. The liquidation price on the form and the
 * one in the question come from the same rule, so they agree for the same entries.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { router } from 'expo-router'
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain, positive } from '#/core/format/amount'
import { amountReason } from '#/core/inputs/amountReason'
import { showAlert } from '#/core/overlays/alert'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { isFirstRead } from '#/core/ui/QueryView'
import { useSettled } from '#/core/ui/useSettled'
import { askLoans, LOANS } from '#/features/loans/loanQueries'
import type { LoanConfig } from '#/features/loans/loanRecords'
import {
  checkLoan,
  liquidationText,
  loanValues,
  longestTerm,
  readQuote,
  type LoanEntries,
  type NewLoan,
} from './borrowRules'

/**
 * Coin and amount are both part of the key, so each amount has its own result, and an answer for
 * one is not stored under another.
 */
const quoteQuery = (coin: string, amount: string) =>
  queryOptions({
    queryKey: ['loans', 'quote', coin, amount],
    queryFn: async () => {
      const body = new URLSearchParams({ coin, amount }).toString()
      // `readQuote` may give null, which React Query accepts as loaded data; undefined would count
      // as a failed read.
      return readQuote(await askLoans('calculate', { method: 'POST', body }))
    },
    enabled: amount !== '',
    // A quote that was kept would show an old price.
    gcTime: 0,
    meta: { money: true },
  })

/** The quote for this collateral. Requested when the typing pauses, and never shown beside another amount. */
function useQuote(coin: string, typed: string) {
  const collateral = positive(typed)
  // Text that is not a positive number, such as "0" or "2 BTC", becomes '' here, and that disables
  // the query.
  const amount = collateral ? plain(collateral) : ''
  const settled = useSettled(amount)
  const query = useQuery(quoteQuery(coin, settled))
  // Just after 2 is changed to 25, `amount` is "25" while `settled` is still "2". The data in hand
  // belongs to 2, so `quote` is undefined and `isWaiting` is true. An empty amount does not wait,
  // because its query is disabled.
  return {
    quote: (settled === amount && query.data) || undefined,
    isWaiting: amount !== '' && (settled !== amount || isFirstRead(query)),
  }
}

const sendLoan = ({ coin, collateral, borrow, days }: NewLoan) =>
  apiPost(`${LOANS}/create`, {
    collateralCoin: coin,
    collateralAmount: plain(collateral),
    loanAmount: plain(borrow),
    termDays: days,
  })

/** The form of one coin. Closing its card drops what was typed. */
export function useBorrow(config: LoanConfig, close: () => void) {
  const { t } = useTranslation()
  const ask = useQuestion()
  const signedIn = useSignedIn()
  const [entries, setEntries] = useState<LoanEntries>({ collateral: '', borrow: '', term: '30' })
  const { quote, isWaiting } = useQuote(config.coinName, entries.collateral)

  const action = useAction({
    name: `borrow ${config.coinName}`,
    send: sendLoan,
    refresh: moneyMoved,
    successAfterRefresh: true,
    failureText: t('loans.createFailed'),
    title: ({ borrow }) => ofSubject(t('earn.loans.borrow'), `${plain(borrow)} USDT`, t),
    // With `isHere` true there is no text, since the alert in `moveOn` tells the same thing.
    successText: (_answer, loan, isHere) => (isHere ? undefined : t('loans.createdDesc', loanValues(loan))),
    successTextStandsAlone: true,
    typed: Object.values(entries),
    clearForm: close,
    moveOn: (_answer, loan) =>
      showAlert(t('loans.createdTitle'), t('loans.createdDesc', loanValues(loan)), [
        { text: t('common.ok') },
        { text: t('loans.viewLoans'), onPress: () => router.dismissTo('/loans/my-loans') },
      ]),
  })

  function submit() {
    if (!signedIn) return router.push('/(auth)/login')
    // While an earlier attempt may have gone through, the quote sets no limit; the entries and the
    // term are still checked.
    const check = checkLoan(config, entries, action.mayHaveGoneThrough ? undefined : quote?.max)
    // All four texts are built before one is picked, so `quote` can be undefined here whatever the
    // problem is.
    if ('problem' in check)
      return action.refuse(
        {
          collateral: amountReason(entries.collateral, t('loans.enterCollateral'), t),
          borrow: amountReason(entries.borrow, t('loans.enterBorrow'), t),
          overMax: t('loans.maxBorrowIs', { max: quote?.max.toFixed(2) }),
          term: t('loans.invalidTerm', { max: longestTerm(config) }),
        }[check.problem],
      )
    const { loan } = check
    if (!action.mayHaveGoneThrough) action.clear()
    const liq = liquidationText(config, loan.collateral, loan.borrow) || '--'
    return ask({
      title: t('loans.confirmTitle'),
      message: t('loans.confirmDesc', { ...loanValues(loan), liq }),
      confirm: t('earn.loans.borrow'),
      // Runs the loan that was checked and shown in the question, not whatever the entries hold by
      // then.
      onConfirm: () => action.run(loan),
    })
  }

  return {
    entries,
    // Merges into the latest state, so two changes made before the next render both survive.
    change: (next: Partial<LoanEntries>) => setEntries((now) => ({ ...now, ...next })),
    quote,
    isWaiting,
    liquidation: liquidationText(config, positive(entries.collateral), positive(entries.borrow)),
    signedIn,
    busy: action.busy,
    problem: action.problem,
    submit,
  }
}
