import type Big from 'big.js'
import { alertFailure } from '#/core/actions/alertFailure'
import { useIsRunning } from '#/core/actions/running'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain, positive } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { changeMargin, useMargin } from '#/features/margin/marginState'
import type { MarginLoanGroup } from '#/features/margin/rules/loans'
import { pairCode, type WalletType } from '#/features/margin/rules/records'
import { useSelectedPair } from '#/features/margin/selection'

/** One at a time, from the form or from a loan's sheet. */
const LOAN_ACTION = 'margin-loan'
export const useLoanBusy = (): boolean => useIsRunning(LOAN_ACTION)

/** An amount that was typed meanwhile is for the next one. */
function forgetAmount(sent: Big): void {
  if (positive(useMargin.getState().loanAmount)?.eq(sent)) changeMargin({ loanAmount: '' })
}

interface Borrowing {
  coin: string
  amount: Big
  walletType: WalletType
  pairSymbol: string
}

export function useBorrow() {
  const { t } = useTranslation()
  const [title, failed] = [t('earn.loans.borrow'), t('markets.margin.toasts.borrowFailed')]
  const words = ({ amount, coin }: Borrowing) => t('margin.borrowedDesc', { amount: plain(amount), coin })
  const { run } = useAction({
    name: LOAN_ACTION,
    send: (loan: Borrowing) => apiPost('/uc/margin/borrow', { ...loan, amount: plain(loan.amount) }),
    refresh: moneyMoved,
    failed,
    title: ({ amount, coin }) => ofSubject(title, `${plain(amount)} ${coin}`, t),
    onFailed: alertFailure(title, failed, t),
    told: (_answer, loan, isHere) => (isHere ? undefined : words(loan)),
    onDone: (_answer, loan) => forgetAmount(loan.amount),
    moveOn: (_answer, loan) => showAlert(t('margin.borrowed'), words(loan)),
  })
  return run
}

interface Repayment {
  loanId: number
  amount: Big
  coin: string
}

export function useRepay() {
  const { t } = useTranslation()
  const [title, failed] = [t('earn.loans.repay'), t('markets.margin.toasts.repayFailed')]
  const words = ({ amount, coin }: Repayment) => t('margin.repaidDesc', { amount: plain(amount), coin })
  const { run } = useAction({
    name: LOAN_ACTION,
    send: ({ loanId, amount }: Repayment) => apiPost('/uc/margin/repay', { loanId, amount: plain(amount) }),
    refresh: moneyMoved,
    failed,
    title: ({ amount, coin }) => ofSubject(title, `${plain(amount)} ${coin}`, t),
    onFailed: alertFailure(title, failed, t),
    told: (_answer, repayment, isHere) => (isHere ? undefined : words(repayment)),
    onDone: (_answer, repayment) => forgetAmount(repayment.amount),
    moveOn: (_answer, repayment) => showAlert(t('margin.repaidTitle'), words(repayment)),
  })
  return run
}

/** Pays back every loan of a group, after a question. */
export function useRepayAll(group: MarginLoanGroup) {
  const { t } = useTranslation()
  const ask = useQuestion()
  const [title, failed] = [t('markets.margin.repayAll'), t('markets.margin.toasts.repayFailed')]
  const walletType = useMargin((margin) => margin.walletType)
  const pair = useSelectedPair()
  const { coin } = group.rep
  const words = t('margin.repaidAllDesc', { coin })
  const { busy, run } = useAction({
    name: `margin-repay-all ${walletType} ${group.key}`,
    send: (fields: { coin: string; walletType: WalletType; pairSymbol: string }) =>
      apiPost('/uc/margin/repay-all', fields),
    refresh: moneyMoved,
    failed,
    title: () => ofSubject(title, coin, t),
    onFailed: alertFailure(title, failed, t),
    closedUntilRead: true,
    told: (_answer, _fields, isHere) => (isHere ? undefined : words),
    moveOn: () => showAlert(t('margin.repaidTitle'), words),
  })

  function confirmRepayAll() {
    const owed = fmtAmount(group.principal + group.interestAccrued, 8)
    const pairSymbol = walletType === 'isolated' ? group.pairSymbol : pairCode(pair)
    ask({
      title: t('margin.repayAllTitle'),
      message: t('margin.repayAllDesc', { coin, owed }),
      confirm: title,
      onConfirm: () => run({ coin, walletType, pairSymbol }),
    })
  }
  return { busy, confirmRepayAll }
}
