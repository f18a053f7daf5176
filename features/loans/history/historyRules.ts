/*
 * Turns the exchange's answers about past loans into records, and the records into what the card
 * and the sheet show. Loans pass through `readHistoryPage` and then the display functions, which
 * prefer the original sums of a closed loan. Events pass through `mapEvent` and then `eventLabel`,
 * `isRepayment` and `eventFigures`. Everything here is a pure function, so the tests can call it
 * without a screen.
 */
import {
  asRecord,
  entryOf,
  needList,
  leadingNumber,
  readNumber,
  readText,
  type ServerRecord,
} from '#/core/answers/readAnswer'
import { fmtAmount, fmtCoins } from '#/core/format/numbers'
import type { CountedPage } from '#/core/lists/nextPage'
import type { TFunction } from '#/core/texts/i18n'
import type { NumTone } from '#/core/ui/text'
import { isClosedLoan, LOAN_STATUS, mapOrder, type LoanOrder } from '#/features/loans/loanRecords'

/** Without a total the history ends here: a bare list holds all loans. */
export function readHistoryPage(answer: unknown): CountedPage<LoanOrder> {
  // With `currentDebt` at 0, `debt` is the loan plus its interest: what the loan came to, not what is left.
  const rows = needList(answer).map((row) => mapOrder({ ...row, currentDebt: 0 }))
  return { rows, total: readNumber(asRecord(answer).total) }
}

/**
 * An original sum of 0 is kept, since `??` falls back only when there is none. A loan that is not
 * closed ignores its original sums.
 */
export const displayLoanAmount = (loan: LoanOrder): number =>
  (isClosedLoan(loan) ? loan.originalLoanAmount : undefined) ?? loan.loanAmount
export const displayCollateralAmount = (loan: LoanOrder): number =>
  (isClosedLoan(loan) ? loan.originalCollateralAmount : undefined) ?? loan.collateralAmount
export const displayAccruedInterest = (loan: LoanOrder): number =>
  (isClosedLoan(loan) ? loan.originalAccruedInterest : undefined) ?? loan.accruedInterest
/**
 * An original loan of 1000 with 12.5 of interest gives 1012.5. The interest may be the current one
 * if no original is known. Without an original loan amount the answer is `debt`, whatever the
 * original interest says.
 */
export const displayTotalDebt = (loan: LoanOrder): number =>
  isClosedLoan(loan) && loan.originalLoanAmount !== undefined
    ? loan.originalLoanAmount + displayAccruedInterest(loan)
    : loan.debt

export function statusPill(status: number, t: TFunction): { text: string; tone: NumTone } {
  switch (status) {
    case LOAN_STATUS.PENDING:
      return { text: t('common.pending'), tone: 'gold' }
    case LOAN_STATUS.REPAID:
      return { text: t('earn.loans.filterRepaid'), tone: 'up' }
    case LOAN_STATUS.LIQUIDATED:
      return { text: t('loans.liquidated'), tone: 'down' }
    case LOAN_STATUS.REJECTED:
      return { text: t('auth.kyc.statusRejected'), tone: 'plain' }
    // Running loans land here too, but the history list filters them out beforehand.
    default:
      // `status` comes from `Number()` and can be NaN, which is shown as "--".
      return {
        text: t('earn.page.statusUnknown', { status: Number.isSafeInteger(status) ? status : '--' }),
        tone: 'plain',
      }
  }
}

/** Something that happened to a loan. Sums are in USDT, except for collateral; LTVs are fractions. */
export interface LoanEvent {
  eventType: string
  collateralCoin: string
  /** Negative when it left the loan. */
  collateralAmount: number
  usdtAmount: number
  ltvBefore: number
  ltvAfter: number
  priceAtEvent: number
  note: string
  createdAt: string
  /** Older payments have no record of how they were split. */
  debtBefore: number | undefined
  interestPaid: number | undefined
  principalPaid: number | undefined
  debtAfter: number | undefined
}

/**
 * The four sums of the split go through `leadingNumber`, so that a missing one stays undefined and
 * can be told from 0. In the other sums a missing value reads as 0, and `eventFigures` then leaves
 * it out.
 */
export const mapEvent = (row: ServerRecord): LoanEvent => ({
  eventType: readText(row.eventType),
  collateralCoin: readText(row.collateralCoin),
  collateralAmount: readNumber(row.collateralAmount),
  usdtAmount: readNumber(row.usdtAmount),
  ltvBefore: readNumber(row.ltvBefore),
  ltvAfter: readNumber(row.ltvAfter),
  priceAtEvent: readNumber(row.priceAtEvent),
  note: readText(row.note),
  createdAt: readText(row.createdAt),
  debtBefore: leadingNumber(row.debtBefore),
  interestPaid: leadingNumber(row.interestPaid),
  principalPaid: leadingNumber(row.principalPaid),
  debtAfter: leadingNumber(row.debtAfter),
})

/** English in every language. */
export const LOAN_EVENT_LABELS: Record<string, string> = {
  CREATED: 'Loan opened',
  ADD_COLLATERAL: 'Collateral added',
  PARTIAL_REPAY: 'Partial repayment',
  REPAID: 'Repaid',
  LIQUIDATED: 'Liquidated',
  SETTLED_MATURITY: 'Settled at maturity',
}
/**
 * An unknown type is still readable: "A_B_C" becomes "A B C".
 */
export const eventLabel = (eventType: string): string =>
  entryOf(LOAN_EVENT_LABELS, eventType) ?? eventType.replaceAll('_', ' ')

export const isRepayment = ({ eventType }: LoanEvent): boolean =>
  eventType === 'REPAID' || eventType === 'PARTIAL_REPAY'

/** What changed, and (muted) at which price and LTV. */
export function eventFigures(event: LoanEvent): { text: string; muted: boolean }[] {
  const { collateralAmount, collateralCoin, usdtAmount, priceAtEvent, ltvBefore, ltvAfter } = event
  const percent = (level: number) => `${(level * 100).toFixed(1)}%`
  // Only the plus is added here, as a negative number brings its own minus: "+0.5 BTC", "-0.5
  // BTC".
  const sign = collateralAmount > 0 ? '+' : ''
  // Figures that do not apply become `false` and are dropped at the end. One LTV above 0 is enough
  // to show both, so a change from 0 to 0.5 reads "LTV 0.0% → 50.0%".
  return [
    collateralAmount !== 0 && {
      text: `${sign}${fmtCoins(collateralAmount, 6)} ${collateralCoin}`,
      muted: false,
    },
    usdtAmount !== 0 && { text: `${fmtAmount(usdtAmount, 2)} USDT`, muted: false },
    priceAtEvent > 0 && { text: `@ $${fmtAmount(priceAtEvent, 4)}`, muted: true },
    (ltvBefore > 0 || ltvAfter > 0) && {
      text: `LTV ${percent(ltvBefore)} → ${percent(ltvAfter)}`,
      muted: true,
    },
  ].filter((figure) => figure !== false)
}
