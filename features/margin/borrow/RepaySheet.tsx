/*
 * Takes an amount to pay back on the loan in `repaying` and sends it. The form checks the text
 * with `checkRepay`: a refused amount raises an alert and leaves the form open, an accepted one
 * goes up to the sheet, which closes and then sends. The debt is looked up again on each render,
 * so the amount shown, the MAX value and the check all use the latest loan that was read.
 */
import type Big from 'big.js'
import { useState } from 'react'
import { fmtAmount } from '#/core/format/numbers'
import { AmountField } from '#/core/inputs/AmountField'
import { amountReason } from '#/core/inputs/amountReason'
import { Form } from '#/core/inputs/Form'
import { showAlert } from '#/core/overlays/alert'
import { DialogCard } from '#/core/overlays/DialogCard'
import { useTranslation } from '#/core/texts/i18n'
import { Row } from '#/core/ui/layout'
import { Label, Num } from '#/core/ui/text'
import { changeMargin, useMargin } from '#/features/margin/marginState'
import type { MarginLoan } from '#/features/margin/rules/records'
import { useLoans, useWallets } from '#/features/margin/selection'
import { checkRepay, mostToRepay } from './borrowRules'
import { useLoanBusy, useRepay } from './loanActions'

const close = () => changeMargin({ repaying: undefined })

/** Pays back one loan, or a part of it. The form unmounts when it is sent, so the action belongs to the sheet. */
export function RepaySheet() {
  const { t } = useTranslation()
  // The loan's id is also the key of the form, so another loan starts with a fresh form and not
  // with the amount typed for the last one.
  const loan = useMargin((margin) => margin.repaying)
  const doRepay = useRepay([])
  return (
    <DialogCard visible={loan !== undefined} onClose={close} title={t('margin.repayLoanTitle')}>
      {loan && (
        <RepayForm
          key={loan.id}
          loan={loan}
          onRepay={(amount) => {
            // Clearing the state first is harmless to the request: `loan` is the value this render
            // captured, and it keeps its id and coin.
            close()
            doRepay({ loanId: loan.id, amount, coin: loan.coin })
          }}
        />
      )}
    </DialogCard>
  )
}

function RepayForm({ loan, onRepay }: { loan: MarginLoan; onRepay: (amount: Big) => void }) {
  const { t } = useTranslation()
  // The interest grows while the sheet is open.
  const current = useLoans().data?.find(({ id }) => id === loan.id) ?? loan
  const { coin, owed } = current
  const most = mostToRepay(current, useWallets().data)
  /** Undefined until something is typed, and after MAX: the field then follows `most`. */
  const [edited, setEdited] = useState<string>()
  // `??` and not `||`: a field that the user has emptied holds '' and must stay empty. With `||`
  // it would jump back to the full amount.
  const typed = edited ?? most
  const busy = useLoanBusy()

  function submit() {
    // `current` is never undefined, so a refusal is either an unreadable amount or one above the
    // debt, and two messages are enough.
    const check = checkRepay(typed, current)
    if (check.kind === 'ready') return onRepay(check.amount)
    return showAlert(
      t('common.error'),
      check.problem === 'amount'
        ? amountReason(typed, t('dual.invalidAmount'), t)
        : t('margin.repayAboveOwed'),
    )
  }

  return (
    <Form of={{ busy }} button={t('earn.loans.repay')} onSubmit={submit} onCancel={close}>
      <Row between>
        <Label>{t('margin.owed')}</Label>
        <Num>
          {fmtAmount(owed, 8)} {coin}
        </Num>
      </Row>
      <AmountField
        label={t('earn.page.amountLabel', { coin })}
        value={typed}
        onChangeText={setEdited}
        onMax={() => setEdited(undefined)}
        maxLabel={t('markets.margin.max')}
      />
    </Form>
  )
}
