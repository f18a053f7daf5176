/*
 * Shows one loan in a dialog, with its figures on top and the repayments read for it below. The
 * `detailOf` id in the margin state opens the dialog, and closing clears it. The loan is looked up
 * among the active loans and the loan history, while the repayments have a query of their own;
 * `summarizeLoanWithRepayments` joins the two. The figures can therefore appear before the
 * repayments are read, or without a loan record, and an amount that is not known is written as a
 * dash.
 */
import { ScrollView, StyleSheet, View } from 'react-native'
import { entryOf } from '#/core/answers/readAnswer'
import { fmtAmount } from '#/core/format/numbers'
import { writeDay } from '#/core/format/time'
import { DialogCard } from '#/core/overlays/DialogCard'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { inCapitals } from '#/core/texts/words'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { LabelValueTable, type LabelValueRow } from '#/core/ui/LabelValueTable'
import { QueryView } from '#/core/ui/QueryView'
import { Loading } from '#/core/ui/states'
import { Label, Num, Pill } from '#/core/ui/text'
import { loanHistoryQuery, loanRepaymentsQuery } from '#/features/margin/marginQueries'
import { changeMargin, useMargin } from '#/features/margin/marginState'
import { loanStateText, modeText } from '#/features/margin/marginWords'
import { Line, PaidParts } from '#/features/margin/RowParts'
import {
  repaysComplete,
  summarizeLoanWithRepayments,
  type MarginLoanSummary,
} from '#/features/margin/rules/loans'
import type { MarginLoan, MarginRepayment } from '#/features/margin/rules/records'
import { useLoans } from '#/features/margin/selection'

/**
 * Closing is nothing more than clearing the id: visibility, the lookup and the summary all follow
 * from it.
 */
const close = () => changeMargin({ detailOf: undefined })
/**
 * A status without an entry here gets the gold pill, through the `??` where the tone is looked up.
 */
const tones: Record<string, 'up' | 'down'> = { repaid: 'up', liquidated: 'down' }

/** One loan and its repayments. */
export function LoanDetailSheet() {
  const { t } = useTranslation()
  const id = useMargin((margin) => margin.detailOf)
  // While either list is unread it counts as empty, so the loan may be missing at first and turn
  // up on a later render.
  const active = useLoans().data ?? []
  const past = useAccountQuery(loanHistoryQuery).data ?? []
  // The active loans come first, so if both lists hold the id for a moment, the active record is
  // the one shown.
  const loan = [...active, ...past].find((one) => one.id === id)
  // A hook has to run on each render, also with no loan chosen. The 0 only fills the parameter
  // then, and the second argument is false.
  const repayments = useAccountQuery(loanRepaymentsQuery(id ?? 0), id !== undefined)
  const { data } = repayments
  // Unread repayments go in as an empty list, which looks the same as a loan without any. That is
  // why `total` is handed to `Figures` separately: it stays undefined until there is an answer.
  const summary = id === undefined ? undefined : summarizeLoanWithRepayments(loan, data?.rows ?? [], id)
  return (
    <DialogCard
      visible={id !== undefined}
      onClose={close}
      title={t('markets.margin.loanDetailTitle', { id: id ?? '' })}
      mark={
        summary && (
          <Pill
            tone={entryOf(tones, summary.status) ?? 'gold'}
            text={inCapitals(loanStateText(summary.status, t))}
          />
        )
      }
    >
      {summary && <Figures summary={summary} loan={loan} total={data?.total} />}
      <QueryView
        query={repayments}
        loading={<Loading pad={spacing.lg} />}
        failedText={t('markets.margin.repaysLoadFailed')}
        isEmpty={({ rows }) => rows.length === 0}
      >
        {() => <Repayments repayments={summary?.repayments ?? []} />}
      </QueryView>
      <Button variant="outline" title={t('common.close')} onPress={close} />
    </DialogCard>
  )
}

/**
 * The loan travels beside its summary because a summary is made even when no loan was found, and
 * `Figures` must be able to tell the two cases apart.
 */
interface FiguresProps {
  summary: MarginLoanSummary
  loan: MarginLoan | undefined
  /** How many repayments there are; undefined until they have been read. */
  total: number | undefined
}

/**
 * Decides for each amount whether its source has been read. The repaid sums need the repayments,
 * the outstanding amounts need the loan record, and the original principal needs one of two
 * sources. Showing the summary's numbers without these checks would pass off a missing source as a
 * real amount.
 */
function Figures({ summary, loan, total }: FiguresProps) {
  const { t } = useTranslation()
  const { coin, pairSymbol, walletType, originalPrincipal, repayments } = summary
  // A total of 0 counts as read: the loan then has no repayments, and the sums may be shown.
  const isRead = total !== undefined
  // Compares the reported total with the number of repayments at hand. When rows are missing, the
  // sums cover only those at hand, and the note under the table says so.
  const isComplete = isRead && repaysComplete(total, repayments.length)
  // Tests for undefined and not for a falsy value, so a known 0 is written as an amount and not as
  // a dash.
  const sum = (known: boolean, value: number | undefined) =>
    known && value !== undefined ? `${fmtAmount(value, 8)} ${coin}` : '—'
  const row = (key: TextKey, value: string, tone?: LabelValueRow['tone']): LabelValueRow => ({
    label: t(key),
    value,
    tone,
  })
  // A principal of 0 in the record counts as not known. The summary's figure is then shown only if
  // the list of repayments is complete; with 0 in the record and the repayments still unread, the
  // row has a dash.
  const isOriginalSure = (loan?.originalPrincipal ?? 0) > 0 || isComplete
  // For ETH borrowed on the pair ETHBTC this starts with "ETH · ETHBTC", followed by the mode in
  // capitals and brackets. Without a pair the dot goes too.
  const where = `${coin}${pairSymbol ? ` · ${pairSymbol}` : ''} (${inCapitals(modeText(walletType, t))})`
  // `as const` keeps the keys as literals, which `row` needs for its `TextKey`. A time of '' means
  // there is no such date, and `flatMap` then drops the row instead of showing it blank.
  const dates = [
    ['margin.borrowedDate', summary.borrowedAt],
    ['margin.repaidDate', summary.repaidAt],
  ] as const
  return (
    <>
      <LabelValueTable
        rows={[
          row('markets.margin.coin', where),
          row('markets.margin.originalPrincipal', sum(isOriginalSure, originalPrincipal)),
          row('markets.margin.principalRepaid', sum(isRead, summary.principalRepaid), 'up'),
          row('markets.margin.interestPaid', sum(isRead, summary.interestPaid), 'gold'),
          row('markets.margin.outstandingPrincipal', sum(loan !== undefined, summary.outstandingPrincipal)),
          row(
            'markets.margin.outstandingInterest',
            sum(loan !== undefined, summary.outstandingInterest),
            'gold',
          ),
          ...dates.flatMap(([key, time]) => (time === '' ? [] : row(key, writeDay(time)))),
        ]}
      />
      {isRead && !isComplete && (
        <Label style={styles.partial}>
          {t('markets.margin.repaysPartial', { shown: repayments.length, total })}
        </Label>
      )}
    </>
  )
}

/**
 * Works on the summary's list, while `isEmpty` above looks at the rows of the answer, so it has an
 * empty text of its own. The key is the position: state added to a row would stay with the place
 * and not with the repayment.
 */
function Repayments({ repayments }: { repayments: readonly MarginRepayment[] }) {
  const { t } = useTranslation()
  return (
    <View style={styles.repayments}>
      <Label style={styles.heading}>
        {t('markets.margin.repaymentsOfLoan', { count: repayments.length })}
      </Label>
      {repayments.length === 0 ? (
        <Label>{t('markets.margin.noRepaysForLoan')}</Label>
      ) : (
        <ScrollView nestedScrollEnabled keyboardShouldPersistTaps="handled" style={styles.list}>
          {repayments.map((repayment, index) => (
            <Repayment key={index} repayment={repayment} />
          ))}
        </ScrollView>
      )}
    </View>
  )
}

/**
 * The loan is named in the dialog's title, so a row has only the kind, the amount, its parts and
 * the day. An empty `createdAt` leaves the day out.
 */
function Repayment({ repayment }: { repayment: MarginRepayment }) {
  const { t } = useTranslation()
  const { fullRepay, repayAmount, coin, createdAt } = repayment
  return (
    <View style={styles.repayment}>
      <Line
        start={
          <Pill
            tone={fullRepay ? 'up' : 'gold'}
            text={t(fullRepay ? 'markets.margin.full' : 'markets.margin.partial')}
          />
        }
        end={
          <Num size={13}>
            {fmtAmount(repayAmount, 8)} {coin}
          </Num>
        }
      />
      <PaidParts {...repayment} />
      {createdAt !== '' && <Label>{writeDay(createdAt)}</Label>}
    </View>
  )
}

/**
 * The `maxHeight` of the list is what makes it scroll by itself. Without it the list would grow
 * with its rows and push the close button down.
 */
const styles = StyleSheet.create({
  partial: { color: colors.gold },
  repayments: { gap: spacing.sm },
  heading: { color: colors.textMuted, fontSize: 11, textTransform: 'uppercase' },
  list: { maxHeight: 200 },
  repayment: {
    gap: 4,
    paddingVertical: spacing.sm,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
})
