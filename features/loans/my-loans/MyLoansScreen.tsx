/*
 * Lists the running loans and opens one shared sheet to repay a loan or add to its collateral.
 * `useLoanSheet` holds what was opened and typed; a card's button sets it, and LoanSheet looks the
 * loan up again in the latest list. Confirming goes back through the hook with that fresh loan.
 */
import Big from 'big.js'
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { availableOf, spotBalancesQuery } from '#/core/balances/wallets'
import { fmtSpendable } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { List } from '#/core/lists/List'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { SkeletonList } from '#/core/ui/Skeleton'
import { Empty } from '#/core/ui/states'
import { loanOrdersQuery } from '#/features/loans/loanQueries'
import { isLiveLoan, type LoanOrder } from '#/features/loans/loanRecords'
import { LoansPage } from '#/features/loans/LoansPage'
import { InputSheet } from './InputSheet'
import { LoanCard } from './LoanCard'
import { loanDisplayRef, mostToRepay } from './myLoanRules'
import { useLoanSheet } from './useLoanSheet'

export function MyLoansScreen() {
  const { t } = useTranslation()
  const title = t('loans.footer.myLoans')
  return (
    <SignedOutGate variant="trade" headerTitle={title} title={t('loans.loginPrompt')}>
      <LoansPage title={title}>
        <MyLoans />
      </LoansPage>
    </SignedOutGate>
  )
}

function MyLoans() {
  const { t } = useTranslation()
  const query = useAccountQuery(loanOrdersQuery)
  const refreshControl = usePullToRefresh([loanOrdersQuery])
  const sheet = useLoanSheet()
  // Undefined until the loans are read, which is not the same as an empty list: LoanSheet falls
  // back on the loan it was opened with in the first case, and closes in the second.
  const loans = query.data?.filter(isLiveLoan)
  return (
    <>
      <List
        items={loans ?? []}
        keyOf={({ id }) => String(id)}
        rowHeight={290}
        refreshControl={refreshControl}
        contentStyle={styles.content}
        empty={
          <QueryView
            query={query}
            loading={<SkeletonList flush rows={6} />}
            empty={
              <Empty
                title={t('markets.margin.noActiveLoans')}
                text={t('loans.noActiveLoansDesc')}
                actionLabel={t('earn.loans.borrow')}
                onAction={() => router.push('/loans')}
              />
            }
            failedText={`${t('loans.loadFailed')}. ${t('loans.loadFailedDesc')}`}
          />
        }
        renderItem={(loan) => (
          <View style={styles.card}>
            <LoanCard loan={loan} onOpen={sheet.open} />
          </View>
        )}
      />
      <LoanSheet sheet={sheet} loans={loans} />
    </>
  )
}

interface LoanSheetProps {
  sheet: ReturnType<typeof useLoanSheet>
  /** The running loans; undefined while unknown. */
  loans: readonly LoanOrder[] | undefined
}

function LoanSheet({ sheet, loans }: LoanSheetProps) {
  const { t } = useTranslation()
  const { data: wallet } = useAccountQuery(spotBalancesQuery)
  // Undefined until the balances are read, and no MAX is offered then. A balance of zero is still
  // a Big object and so truthy: MAX stays and fills in "0.00".
  const usdt = wallet && availableOf(wallet, 'USDT')
  const { opened, typed, setTyped } = sheet
  // The list has the debt of now. The sheet closes once the loan is paid back or liquidated.
  const loan = opened && (loans ? loans.find(({ id }) => id === opened.loan.id) : opened.loan)
  const id = loan && loanDisplayRef(loan)
  // Visibility hangs on the loan found and not on `opened`, so a loan that leaves the list hides
  // the sheet although the hook still holds it.
  const common = {
    visible: loan !== undefined,
    value: typed,
    onChangeText: setTyped,
    onClose: sheet.close,
    // Passes the loan as it is now; the hook compares its debt with the one at opening and takes
    // the smaller.
    onSubmit: () => loan && sheet.confirmSheet(loan),
    submitting: sheet.busy,
  }
  if (opened?.mode === 'add')
    return (
      <InputSheet
        {...common}
        title={t('loans.addTitle', { id })}
        hint={t('loans.addHint', { coin: loan?.collateralCoin })}
        placeholder="0.00"
        submitLabel={t('loans.addCollateral')}
      />
    )
  // With nothing opened this branch still renders, hidden, and 0 keeps the formatting below
  // working. For a debt of 2604.863 the hint says 2,604.87, while MAX fills in 2604.86 if the
  // balance allows; `isFullRepay` takes that as full payment, since it covers all whole cents.
  const debt = loan?.debt ?? 0
  return (
    <InputSheet
      {...common}
      title={t('loans.repayTitle', { id })}
      // Rounded up: a balance that is a part of a cent short is refused.
      hint={t('loans.repayHint', { debt: fmtAmount(new Big(debt).round(2, Big.roundUp).toFixed()) })}
      placeholder={debt.toFixed(2)}
      submitLabel={t('earn.loans.repay')}
      availableLabel={t('loans.spotAvailable', { amt: fmtSpendable(usdt, 2) })}
      onMax={usdt && (() => setTyped(mostToRepay(debt, usdt)))}
      maxLabel={t('common.max')}
    />
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg, paddingBottom: spacing.sm },
  card: { paddingBottom: spacing.md },
})
