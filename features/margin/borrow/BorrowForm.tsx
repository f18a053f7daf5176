/*
 * Takes out and pays back loans in one form, whose mode, coin and typed amount live in the shared
 * margin state. A press on the button first checks the typed text, then asks for confirmation, and
 * only the confirm callback sends anything. Repaying works on a single loan at a time, the first
 * that owedLoans gives for the coin. Below the button, ActiveLoans shows a few groups of loans and
 * leads to the full list.
 */
import { ScrollView, StyleSheet, View } from 'react-native'
import { useQuestion } from '#/core/actions/useQuestion'
import { plain } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { amountReason } from '#/core/inputs/amountReason'
import { Input } from '#/core/inputs/Input'
import { Segmented } from '#/core/inputs/Segmented'
import { FormFigure } from '#/core/order-form/FormFigure'
import { showAlert } from '#/core/overlays/alert'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { inSentence } from '#/core/texts/words'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { QueryView, withData } from '#/core/ui/QueryView'
import { Label } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { maxBorrowQuery } from '#/features/margin/marginQueries'
import { changeMargin, useMargin } from '#/features/margin/marginState'
import { modeText } from '#/features/margin/marginWords'
import { groupActiveLoans, owedLoans, rateDigits } from '#/features/margin/rules/loans'
import { pairCode, type MarginPair } from '#/features/margin/rules/records'
import { rateText, useLoanCoin, useLoans, useRates, useWallets } from '#/features/margin/selection'
import { checkBorrow, checkRepay, mostToRepay, owedText } from './borrowRules'
import { useBorrow, useLoanBusy, useRepay } from './loanActions'
import { renderLoanGroupCard } from './LoanGroupCard'

export function BorrowForm({ pair }: { pair: MarginPair }) {
  const { t } = useTranslation()
  const mode = useMargin((margin) => margin.loanMode)
  const typed = useMargin((margin) => margin.loanAmount)
  const walletType = useMargin((margin) => margin.walletType)
  const coin = useLoanCoin()
  const rates = useRates()
  const ask = useQuestion({ about: rateText(rates.hourly) })
  // The limit as text, undefined until it is read. It belongs to one combination of mode, pair and
  // coin, so changing any of these asks for another limit.
  const most = useAccountQuery(maxBorrowQuery(walletType, pairCode(pair), coin)).data
  const wallets = useWallets().data
  const loans = useLoans().data
  // The first loan is the one that gets repaid; the second only tells whether there are more.
  // Loans that are not read yet look like none here, so the code below looks at loans itself where
  // the difference matters.
  const [loan, another] = owedLoans(loans ?? [], coin, walletType, pair)
  /** Set if there are more loans in this coin: without a name, this debt would pass for all that is owed. */
  const loanName = another && loan && t('markets.margin.loanDetailTitle', { id: loan.id })
  const fields = [mode, coin, typed]
  const doBorrow = useBorrow(fields)
  const doRepay = useRepay(fields)
  const busy = useLoanBusy()
  const borrows = mode === 'borrow'

  function fillMax() {
    // When borrowing, a limit of "250.5" fills in "250.5", while "0" or an unread limit leaves the
    // field empty, so that the placeholder shows instead of an amount that cannot be borrowed.
    // When repaying without a loan the field is emptied too.
    const text = borrows ? (most === '0' ? '' : most) : loan && mostToRepay(loan, wallets, owedText(loan))
    changeMargin({ loanAmount: text ?? '' })
  }

  // Every blocked check ends in an alert and a return, so the code after that block can rely on
  // check.amount. Nothing is sent from here directly; both branches end in a question.
  function confirmBorrowRepay() {
    const error = t('common.error')
    const check = borrows ? checkBorrow(typed, most) : checkRepay(typed, loan)
    if (check.kind === 'blocked') {
      if (check.problem === 'amount') return showAlert(error, amountReason(typed, t('dual.invalidAmount'), t))
      // Without a loan there are two cases: the loans were read and none is owed in this coin, or
      // they were not read at all. Only the first may tell the user that there is no active loan.
      if (check.problem === 'noLoan')
        return showAlert(error, loans ? t('margin.noActiveLoan', { coin }) : t('common.loadError'))
      if (check.problem === 'aboveMost')
        return showAlert(error, t('margin.exceedsMaxBorrow', { max: fmtAmount(most, 8), coin }))
      // What remains is a repayment above the debt. The field is set to the most that can be
      // repaid before the alert opens, so the user can simply press the button again. The title
      // names the loan if there are several, because the limit is that of this loan alone.
      fillMax()
      return showAlert(loanName ?? error, t('margin.repayExceedsOwed'))
    }
    // The question shows the checked amount and the callbacks send the same one, not the typed
    // text, so what is confirmed is what goes out.
    const amount = plain(check.amount)
    if (borrows) {
      const terms = {
        amount,
        coin,
        rate: rateDigits(rates.hourly),
        mode: inSentence(modeText(walletType, t)),
      }
      return ask({
        title: t('margin.confirmBorrowTitle'),
        message: t('margin.confirmBorrowDesc', terms),
        confirm: t('earn.loans.borrow'),
        // The callback keeps coin, mode and pair from the moment the button was pressed. A change
        // in the form while the question is open does not alter the loan that was agreed to.
        onConfirm: () => doBorrow({ coin, amount: check.amount, walletType, pairSymbol: pairCode(pair) }),
      })
    }
    if (loan)
      ask({
        title: t('margin.confirmRepayTitle'),
        message: t('margin.confirmRepayDesc', { amount, coin, id: loan.id }),
        confirm: t('earn.loans.repay'),
        // A repayment goes to one loan by its id, so other loans in the same coin are left as they
        // are.
        onConfirm: () => doRepay({ loanId: loan.id, amount: check.amount, coin }),
      })
  }

  // Unknown and zero must look different. While loans are unread the owed figure is undefined and
  // reads "--"; once they are read and none matches, it is 0 followed by the coin.
  const sum = (value: string | number | undefined) =>
    value === undefined ? '--' : `${fmtAmount(value, 8)} ${coin}`
  // A yearly rate of 12.34 gives " · 12.3% APR"; without one the text is empty and only the hourly
  // rate shows.
  const yearly = rates.yearly === undefined ? '' : ` · ${rates.yearly.toFixed(1)}% APR`
  // Changing the mode or the coin also clears the amount, since a number typed for one coin or
  // purpose would mean something else for the other. The "/hr" is added only to a rate above zero.
  return (
    <View style={styles.form}>
      <Segmented
        compact
        options={[
          { value: 'borrow', label: t('earn.loans.borrow') },
          { value: 'repay', label: t('earn.loans.repay') },
        ]}
        value={mode}
        onChange={(loanMode) => changeMargin({ loanMode, loanAmount: '' })}
      />
      <Segmented
        compact
        tinted
        options={[pair.baseCoin, pair.quoteCoin].map((one) => ({ value: one, label: one }))}
        value={coin}
        onChange={(loanCoin) => changeMargin({ loanCoin, loanAmount: '' })}
      />
      <Input
        compact
        value={typed}
        onChangeText={(loanAmount) => changeMargin({ loanAmount })}
        placeholder={t('earn.page.amountLabel', { coin })}
        keyboardType="decimal-pad"
        isSent={busy}
        rightSlot={<TextLink gold role="button" title={t('wallet.convert.max')} onPress={fillMax} />}
      />
      <View style={styles.figures}>
        {borrows ? (
          <FormFigure label={t('margin.maxBorrowable')} value={sum(most)} />
        ) : (
          <FormFigure label={loanName ?? t('margin.owedLabel')} value={sum(loans && (loan?.owed ?? 0))} />
        )}
        <FormFigure
          label={t('margin.interestRate')}
          tone="gold"
          value={`${rateText(rates.hourly)}${rates.hourly > 0 ? '/hr' : ''}${yearly}`}
        />
      </View>
      <Button
        size="sm"
        title={t(borrows ? 'earn.loans.borrow' : 'earn.loans.repay')}
        loading={busy}
        onPress={confirmBorrowRepay}
      />
      <ActiveLoans />
    </View>
  )
}

/** Groups of loans in the form; the list below it has all of them. */
const MOST_SHOWN = 3

function ActiveLoans() {
  const { t } = useTranslation()
  const walletType = useMargin((margin) => margin.walletType)
  const loans = useLoans()
  // Stays undefined while the loans are unread, so that waiting is not taken for an empty list.
  // withData puts the groups in place of the loans, so the empty text depends on the chosen mode:
  // loans in the other mode alone do not count.
  const groups = loans.data && groupActiveLoans(loans.data, walletType)
  // With five groups, three cards are drawn and the link gives 5 as the number; with exactly three
  // there is no link. The link only switches the tab in the shared state. On Android the inner
  // list needs nestedScrollEnabled to scroll inside the page's own scroll view.
  return (
    <>
      <Label style={styles.heading}>{t('earn.loans.activeLoans')}</Label>
      <QueryView
        query={withData(loans, groups)}
        empty={t('markets.margin.noActiveLoans')}
        failedText={t('copyTrading.profile.loadFailedBody')}
      >
        {(shown) => (
          <>
            <ScrollView
              nestedScrollEnabled
              keyboardShouldPersistTaps="handled"
              style={styles.loans}
              contentContainerStyle={styles.cards}
            >
              {shown.slice(0, MOST_SHOWN).map(renderLoanGroupCard)}
            </ScrollView>
            {shown.length > MOST_SHOWN && (
              <TextLink
                role="button"
                title={`${t('margin.viewAllLoans', { n: shown.length })} →`}
                onPress={() => changeMargin({ tab: 'loans' })}
              />
            )}
          </>
        )}
      </QueryView>
    </>
  )
}

/**
 * The height limit on loans is what makes the inner list scroll; without it the cards would
 * lengthen the narrow form column instead.
 */
const styles = StyleSheet.create({
  form: { gap: spacing.sm },
  figures: { gap: 5, padding: spacing.sm, borderRadius: radius.sm, backgroundColor: colors.surface },
  heading: { marginTop: spacing.xs, fontSize: 11, color: colors.textMuted, textTransform: 'uppercase' },
  loans: { maxHeight: 300 },
  cards: { gap: spacing.sm },
})
