/*
 * Sends borrowings and repayments and supplies the texts for their outcome. `useBorrow` and
 * `useRepay` share one action name and send through `sendLoan`, which notes the amount field as
 * sent; on success `emptyForm` clears that field if the note still stands. `useRepayAll` goes its
 * own way: it has a name per wallet type and group, asks before it runs and does not touch the
 * form.
 */
import type Big from 'big.js'
import { useIsRunning } from '#/core/actions/running'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { changeMargin, noteSent, useMargin } from '#/features/margin/marginState'
import type { MarginLoanGroup } from '#/features/margin/rules/loans'
import { pairCode, type WalletType } from '#/features/margin/rules/records'
import { useSelectedPair } from '#/features/margin/selection'

/** Borrowing and repaying share a name: only one runs at a time, from the form or from a loan's sheet. */
const LOAN_ACTION = 'margin-loan'
/**
 * True during a borrowing as well as a repayment, whichever form started it.
 */
export const useLoanBusy = (): boolean => useIsRunning(LOAN_ACTION)

/**
 * The note is made before the request, because `emptyForm` looks for it after a success. Without
 * it the form would keep the amount that was just sent.
 */
function sendLoan(path: string, fields: Record<string, string | number>) {
  noteSent('loanAmount')
  return apiPost(path, fields)
}

/** After a loan or a repayment, also from a sheet, the form is empty. What was typed there meanwhile stays. */
function emptyForm() {
  // Reads the state at the moment of success. A value taken at render time could be older than
  // what has been typed since.
  if (useMargin.getState().sent.includes('loanAmount')) changeMargin({ loanAmount: '' })
}

/**
 * These names are also the fields of the request, as `useBorrow` spreads the object into it.
 * Renaming one changes what is sent.
 */
interface Borrowing {
  coin: string
  amount: Big
  walletType: WalletType
  pairSymbol: string
}

export function useBorrow(typed: readonly string[]) {
  const { t } = useTranslation()
  const { run } = useAction({
    name: LOAN_ACTION,
    // The amount is a `Big` up to this point and goes out as plain text, which replaces it after
    // the spread.
    send: (loan: Borrowing) => sendLoan('/uc/margin/borrow', { ...loan, amount: plain(loan.amount) }),
    refresh: moneyMoved,
    failureText: t('markets.margin.toasts.borrowFailed'),
    title({ amount, coin, walletType, pairSymbol }) {
      // The pair is named only for an isolated account: "0.5 ETH (ETHBTC)" there, "0.5 ETH"
      // otherwise.
      const account = walletType === 'isolated' ? ` (${pairSymbol})` : ''
      return ofSubject(t('earn.loans.borrow'), `${plain(amount)} ${coin}${account}`, t)
    },
    successText: (_answer, { amount, coin }) => t('margin.borrowedDesc', { amount: plain(amount), coin }),
    successTextStandsAlone: true,
    successTitle: () => t('margin.borrowed'),
    failureTitle: () => t('common.error'),
    typed,
    onSuccess: emptyForm,
  })
  return run
}

/**
 * `coin` serves the messages only. The request consists of the loan's id and the amount.
 */
interface Repayment {
  loanId: number
  amount: Big
  coin: string
}

export function useRepay(typed: readonly string[]) {
  const { t } = useTranslation()
  const { run } = useAction({
    name: LOAN_ACTION,
    send: ({ loanId, amount }: Repayment) => sendLoan('/uc/margin/repay', { loanId, amount: plain(amount) }),
    refresh: moneyMoved,
    failureText: t('markets.margin.toasts.repayFailed'),
    title: ({ loanId, amount, coin }) =>
      ofSubject(t('earn.loans.repay'), `${plain(amount)} ${coin} (#${loanId})`, t),
    successText: (_answer, { amount, coin }) => t('margin.repaidDesc', { amount: plain(amount), coin }),
    successTextStandsAlone: true,
    successTitle: () => t('margin.repaidTitle'),
    failureTitle: () => t('common.error'),
    typed,
    onSuccess: emptyForm,
  })
  return run
}

/** Pays back every loan of a group, after a question. */
export function useRepayAll(group: MarginLoanGroup) {
  const { t } = useTranslation()
  const ask = useQuestion()
  const title = t('markets.margin.repayAll')
  const walletType = useMargin((margin) => margin.walletType)
  const pair = useSelectedPair()
  const { coin } = group.rep
  // With the wallet type and the group's key in the name, groups can be repaid independently of
  // each other. `busyUntilRefreshed` is set because the card goes on showing the old debt until
  // the loans are read again.
  const { busy, run } = useAction({
    name: `margin-repay-all ${walletType} ${group.key}`,
    send: (fields: { coin: string; walletType: WalletType; pairSymbol: string }) =>
      apiPost('/uc/margin/repay-all', fields),
    refresh: moneyMoved,
    failureText: t('markets.margin.toasts.repayFailed'),
    title: () => ofSubject(title, coin, t),
    busyUntilRefreshed: true,
    successText: () => t('margin.repaidAllDesc', { coin }),
    successTextStandsAlone: true,
    successTitle: () => t('margin.repaidTitle'),
    failureTitle: () => t('common.error'),
  })

  function confirmRepayAll() {
    // This sum is for the question only. The request carries no amount, just the coin, the wallet
    // type and the pair.
    const owed = fmtAmount(group.principal + group.interestAccrued, 8)
    // An isolated group has its own pair. In the other case the code of the pair selected on the
    // page is sent.
    const pairSymbol = walletType === 'isolated' ? group.pairSymbol : pairCode(pair)
    ask({
      title: t('margin.repayAllTitle'),
      message: t('margin.repayAllDesc', { coin, owed }),
      confirm: title,
      // Runs with the values from the moment of asking, so changing the pair or mode while the
      // question is open does not alter the request.
      onConfirm: () => run({ coin, walletType, pairSymbol }),
    })
  }
  return { busy, confirmRepayAll }
}
