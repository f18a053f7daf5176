import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain, positive } from '#/core/format/amount'
import { amountReason } from '#/core/inputs/amountReason'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { LOANS } from '#/features/loans/loanQueries'
import type { LoanOrder } from '#/features/loans/loanRecords'
import { changeValues, isFullRepay, type LoanChange } from './myLoanRules'

const send = ({ mode, loan, amount }: LoanChange) =>
  mode === 'repay'
    ? apiPost(`${LOANS}/repay`, {
        orderId: loan.id,
        amount: plain(amount),
        fullRepay: isFullRepay(amount, loan.debt),
      })
    : apiPost(`${LOANS}/add-collateral`, { orderId: loan.id, amount: plain(amount) })

const texts = {
  repay: {
    button: 'earn.loans.repay',
    ask: ['loans.repayConfirmTitle', 'loans.repayConfirmDesc'],
    done: ['loans.repaidTitle', 'loans.repaidDesc'],
  },
  add: {
    button: 'loans.addCollateral',
    ask: ['loans.addConfirmTitle', 'loans.addConfirmDesc'],
    done: ['loans.addedTitle', 'loans.addedDesc'],
  },
} as const

/** The one sheet in which loans are paid back and get more collateral. */
export function useLoanSheet() {
  const { t } = useTranslation()
  const ask = useQuestion()
  const [opened, setOpened] = useState<Omit<LoanChange, 'amount'>>()
  const [typed, setTyped] = useState('')

  function close() {
    setOpened(undefined)
    setTyped('')
  }

  const about = opened && `${opened.mode} ${opened.loan.id}`
  const { busy, run: doSheetSubmit } = useAction({
    // Named after the loan and the mode: while one change is sent, another can be typed and sent.
    name: `loan-change ${about}`,
    about,
    send,
    refresh: moneyMoved,
    successAfterRefresh: true,
    failureText: t('launchpool.actionFailed'),
    title(change) {
      const { amount, coin, id } = changeValues(change)
      return ofSubject(t(texts[change.mode].button), `${amount} ${coin} (#${id})`, t)
    },
    successText: (_answer, change) => t(texts[change.mode].done[1], changeValues(change)),
    successTextStandsAlone: true,
    successTitle: ({ mode }) => t(texts[mode].done[0]),
    failureTitle: () => t('common.error'),
    typed: [typed],
    clearForm: close,
  })

  /** `current` is the loan with the debt of now; `opened` holds it as it was when the sheet opened. */
  function confirmSheet(current: LoanOrder) {
    if (!opened) return
    const amount = positive(typed)
    if (!amount) return showAlert(t('common.error'), amountReason(typed, t('dual.invalidAmount'), t))
    const { mode } = opened
    // The debt grows by the minute: whoever pays what was owed when the sheet opened pays everything.
    const debt = Math.min(opened.loan.debt, current.debt)
    const change = { mode, loan: { ...current, debt }, amount }
    const [title, message] = texts[mode].ask
    return ask({
      title: t(title),
      message: t(message, changeValues(change)),
      onConfirm: () => doSheetSubmit(change),
    })
  }

  return {
    opened,
    typed,
    setTyped,
    busy,
    close,
    confirmSheet,
    open(mode: LoanChange['mode'], loan: LoanOrder) {
      setTyped('')
      setOpened({ mode, loan })
    },
  }
}
