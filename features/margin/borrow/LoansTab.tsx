/*
 * Lists the account's margin loans in three views: active loans, closed loans and repayments. The
 * shared `loanScope` picks the view, and only that one is mounted, so the hooks of the others do
 * not run. Each view hands its query to `QueryView` together with its texts for an empty and a
 * failed answer, and draws the rows through `FirstRows`. Active loans are grouped first, while the
 * other two views show one entry per record.
 */
import { StyleSheet } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { writeDay, writeMinute } from '#/core/format/time'
import { Segmented } from '#/core/inputs/Segmented'
import { FirstRows } from '#/core/lists/FirstRows'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'
import { QueryView, withData } from '#/core/ui/QueryView'
import { Label, Num, Pill } from '#/core/ui/text'
import { loanHistoryQuery, repayHistoryQuery } from '#/features/margin/marginQueries'
import { changeMargin, useMargin } from '#/features/margin/marginState'
import { Entry, Line, LoanPill, Name, OtherMode, PaidParts } from '#/features/margin/RowParts'
import { groupActiveLoans } from '#/features/margin/rules/loans'
import type { MarginLoan, MarginRepayment } from '#/features/margin/rules/records'
import { useLoans, useLoansIn, useOtherMode } from '#/features/margin/selection'
import { renderLoanGroupCard } from './LoanGroupCard'

export function LoansTab() {
  const { t } = useTranslation()
  // Lives in the margin state, so the chosen view is still there after the tab was unmounted. A
  // value other than 'active' or 'history' ends up at the repayments.
  const scope = useMargin((margin) => margin.loanScope)
  return (
    <>
      <Segmented
        compact
        fitted
        options={[
          { value: 'active', label: t('earn.loans.activeLoans') },
          { value: 'history', label: t('markets.forex.history') },
          { value: 'repayments', label: t('margin.repayments') },
        ]}
        value={scope}
        onChange={(loanScope) => changeMargin({ loanScope })}
      />
      {scope === 'active' ? <ActiveLoans /> : scope === 'history' ? <ClosedLoans /> : <Repayments />}
    </>
  )
}

/**
 * Shows the groups of the chosen wallet type, and below them how many groups the other one has, so
 * that loans there are not overlooked.
 */
function ActiveLoans() {
  const { t } = useTranslation()
  const walletType = useMargin((margin) => margin.walletType)
  const loans = useLoans()
  const other = useOtherMode()
  // Counts groups and not loans, in the same unit as the list above: three loans that fall into
  // one group count once. Until the other mode is read, the count is taken over an empty list.
  const elsewhere = groupActiveLoans(useLoansIn(other).data ?? [], other)
  return (
    <>
      <QueryView
        query={withData(loans, loans.data && groupActiveLoans(loans.data, walletType))}
        empty={t('markets.margin.noActiveLoans')}
        failedText={t('copyTrading.profile.loadFailedBody')}
      >
        {(groups) => <FirstRows items={groups}>{renderLoanGroupCard}</FirstRows>}
      </QueryView>
      <OtherMode count={elsewhere.length} />
    </>
  )
}

/**
 * Reads the same history query in which the detail dialog looks for a loan, so a change to its
 * rows affects both places.
 */
function ClosedLoans() {
  const { t } = useTranslation()
  const loans = useAccountQuery(loanHistoryQuery)
  return (
    <QueryView
      query={loans}
      empty={t('markets.margin.noClosedLoans')}
      failedText={t('copyTrading.profile.loadFailedBody')}
    >
      {(rows) => <FirstRows items={rows}>{(loan) => <ClosedLoan key={loan.id} loan={loan} />}</FirstRows>}
    </QueryView>
  )
}

/**
 * One closed loan. The amount is the original principal, or `principal` where the original is 0:
 * with 0 and 0.5 the entry shows 0.5.
 */
function ClosedLoan({ loan }: { loan: MarginLoan }) {
  const { t } = useTranslation()
  const { id, coin, pairSymbol, status, originalPrincipal, principal, interestAccrued } = loan
  // Lower case makes 'REPAID' and 'repaid' get the same pill. A status that is neither of the two
  // known ones is shown as it came, untranslated and without a tone.
  const how = status.toLowerCase()
  return (
    <Entry>
      <Line
        start={
          <>
            <Name>{coin}</Name>
            <LoanPill id={id} />
            {pairSymbol !== '' && <Pill text={pairSymbol} />}
          </>
        }
        end={
          how === 'repaid' ? (
            <Pill tone="up" text={t('earn.loans.filterRepaid')} />
          ) : how === 'liquidated' ? (
            <Pill tone="down" text={t('loans.liquidated')} />
          ) : (
            <Pill text={status} />
          )
        }
      />
      <Line
        start={
          <>
            <Num size={13}>
              {fmtAmount(originalPrincipal || principal, 8)} {coin}
            </Num>
            <Label style={styles.muted}>
              + {fmtAmount(interestAccrued, 8)} {t('margin.interestShort')}
            </Label>
          </>
        }
        end={<Label style={styles.muted}>{writeDay(loan.borrowedAt)}</Label>}
      />
    </Entry>
  )
}

/**
 * Covers the repayments of all loans, not of one as in the detail dialog. The rows are keyed by
 * position, so a row must not hold state that belongs to its repayment.
 */
function Repayments() {
  const { t } = useTranslation()
  const repayments = useAccountQuery(repayHistoryQuery)
  return (
    <QueryView
      query={repayments}
      empty={t('margin.noRepayments')}
      failedText={t('copyTrading.profile.loadFailedBody')}
    >
      {(rows) => (
        <FirstRows items={rows}>
          {(repayment, index) => <Repayment key={index} repayment={repayment} />}
        </FirstRows>
      )}
    </QueryView>
  )
}

/**
 * Names the coin, the loan and the pair on each entry, because neighbouring rows may belong to
 * different loans. The time is written to the minute, where the loan entries give just the day.
 */
function Repayment({ repayment }: { repayment: MarginRepayment }) {
  const { t } = useTranslation()
  const { coin, loanId, pairSymbol, fullRepay, repayAmount, createdAt } = repayment
  return (
    <Entry>
      <Line
        start={
          <>
            <Name>{coin}</Name>
            <LoanPill id={loanId} />
            {pairSymbol ? <Label style={styles.muted}>{pairSymbol}</Label> : null}
            <Pill
              tone={fullRepay ? 'up' : 'plain'}
              text={t(fullRepay ? 'markets.margin.full' : 'markets.margin.partial')}
            />
          </>
        }
        end={
          <Num size={13}>
            {fmtAmount(repayAmount, 8)} {coin}
          </Num>
        }
      />
      <PaidParts {...repayment} />
      {createdAt !== '' && <Label style={styles.muted}>{writeMinute(createdAt)}</Label>}
    </Entry>
  )
}

const styles = StyleSheet.create({ muted: { color: colors.textMuted } })
