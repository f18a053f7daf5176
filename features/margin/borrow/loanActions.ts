import type Big from 'big.js'
import { useAction, useIsRunning } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { actionFailure } from '#/core/api/failure'
import { plain } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { refreshAll } from '#/features/margin/marginQueries'
import { changeMargin, useMargin } from '#/features/margin/marginState'
import type { MarginLoanGroup } from '#/features/margin/rules/loans'
import { pairCode, type WalletType } from '#/features/margin/rules/records'
import { useSelectedPair } from '#/features/margin/selection'

/** One at a time, from the form or from a loan's sheet. */
const LOAN_ACTION = 'margin-loan'
export const useLoanBusy = (): boolean => useIsRunning(LOAN_ACTION)

interface Borrowing {
  coin: string
  amount: Big
  walletType: WalletType
  pairSymbol: string
}

/** Money that was lent or paid back is told in a dialog: nobody should have to wonder. */
function useTelling(failed: string) {
  const { t } = useTranslation()
  return {
    failed,
    onFailed: (failure: unknown) => {
      showAlert(t('common.error'), actionFailure(failure, failed, t))
      return ''
    },
  }
}

export function useBorrow() {
  const { t } = useTranslation()
  const words = ({ amount, coin }: Borrowing) => t('margin.borrowedDesc', { amount: plain(amount), coin })
  const { run } = useAction({
    name: LOAN_ACTION,
    send: (loan: Borrowing) => apiPost('/uc/margin/borrow', { ...loan, amount: plain(loan.amount) }),
    refresh: refreshAll,
    ...useTelling(t('markets.margin.toasts.borrowFailed')),
    title: ({ amount, coin }) => `${t('earn.loans.borrow')} ${plain(amount)} ${coin}`,
    told: (_answer, loan) => words(loan),
    onDone: (_answer, loan) => {
      changeMargin({ loanAmount: '' })
      showAlert(t('markets.margin.borrowedAt'), words(loan))
    },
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
  const words = ({ amount, coin }: Repayment) => t('margin.repaidDesc', { amount: plain(amount), coin })
  const { run } = useAction({
    name: LOAN_ACTION,
    send: ({ loanId, amount }: Repayment) => apiPost('/uc/margin/repay', { loanId, amount: plain(amount) }),
    refresh: refreshAll,
    ...useTelling(t('markets.margin.toasts.repayFailed')),
    title: ({ amount, coin }) => `${t('earn.loans.repay')} ${plain(amount)} ${coin}`,
    told: (_answer, repayment) => words(repayment),
    onDone: (_answer, repayment) => {
      changeMargin({ loanAmount: '' })
      showAlert(t('earn.loans.filterRepaid'), words(repayment))
    },
  })
  return run
}

/** Pays back every loan of a group, after a question. */
export function useRepayAll(group: MarginLoanGroup) {
  const { t } = useTranslation()
  const walletType = useMargin((margin) => margin.walletType)
  const pair = useSelectedPair()
  const { coin } = group.rep
  const words = t('margin.repaidAllDesc', { coin })
  const { busy, run } = useAction({
    name: `margin-repay-all ${walletType} ${group.key}`,
    send: (fields: { coin: string; walletType: WalletType; pairSymbol: string }) =>
      apiPost('/uc/margin/repay-all', fields),
    refresh: refreshAll,
    ...useTelling(t('markets.margin.toasts.repayFailed')),
    title: () => `${t('markets.margin.repayAll')} ${coin}`,
    told: () => words,
    onDone: () => showAlert(t('earn.loans.filterRepaid'), words),
  })

  function confirmRepayAll() {
    const owed = fmtAmount(group.principal + group.interestAccrued, 8)
    const pairSymbol = walletType === 'isolated' ? group.pairSymbol : pairCode(pair)
    showAlert(t('margin.repayAllTitle'), t('margin.repayAllDesc', { coin, owed }), [
      { text: t('common.cancel'), style: 'cancel' },
      { text: t('markets.margin.repayAll'), onPress: () => run({ coin, walletType, pairSymbol }) },
    ])
  }
  return { busy, confirmRepayAll }
}
