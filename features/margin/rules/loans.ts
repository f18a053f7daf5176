import { fmtAmount } from '#/core/format/numbers'
import {
  isSameText,
  pairCode,
  type MarginLoan,
  type MarginPair,
  type MarginRepayment,
  type WalletType,
} from './records'

export const isActive = ({ status }: MarginLoan): boolean => status.toLowerCase() === 'active'

/**
 * The loans in this coin. The loan form repays the first, and shows its debt. In isolated mode every pair has an account
 * of its own, so there a loan must belong to the selected pair, or name none.
 */
export const owedLoans = (
  loans: readonly MarginLoan[],
  coin: string,
  walletType: WalletType,
  pair: MarginPair | undefined,
): MarginLoan[] =>
  loans.filter(
    (loan) =>
      isActive(loan) &&
      isSameText(loan.coin, coin) &&
      (walletType === 'cross' || loan.pairSymbol === '' || isSameText(loan.pairSymbol, pairCode(pair))),
  )

/** An hourly rate in percent: 0.0010. One that would read 0.0000 gets more decimals. */
export const rateDigits = (percent: number): string =>
  percent > 0 && percent < 0.00005 ? fmtAmount(percent) : percent.toFixed(4)

/** The coin to borrow or repay until the user chooses one: what an order on this side is paid with. */
export function defaultBorrowCoinForSide(
  pair: { baseCoin: string; quoteCoin: string },
  side: string,
): string {
  return side.trim().toUpperCase() === 'SELL'
    ? pair.baseCoin.trim() || 'BTC'
    : pair.quoteCoin.trim() || 'USDT'
}

/** The active loans of one coin, in isolated accounts of one coin and pair. */
export interface MarginLoanGroup {
  key: string
  coin: string
  pairSymbol: string
  principal: number
  interestAccrued: number
  /** The highest rate of the loans. */
  interestRateHourly: number
  count: number
  rep: MarginLoan
  members: MarginLoan[]
}

export function groupActiveLoans(loans: readonly MarginLoan[], walletType: WalletType): MarginLoanGroup[] {
  const groups = new Map<string, MarginLoanGroup>()
  for (const loan of loans.filter(isActive)) {
    const coin = loan.coin.toUpperCase()
    const key = walletType === 'isolated' ? `${coin}::${loan.pairSymbol.toUpperCase()}` : coin
    const group = groups.get(key)
    if (group) {
      group.principal += loan.principal
      group.interestAccrued += loan.interestAccrued
      group.interestRateHourly = Math.max(group.interestRateHourly, loan.interestRateHourly)
      group.count++
      group.members.push(loan)
    } else {
      const { pairSymbol, principal, interestAccrued, interestRateHourly } = loan
      const sums = { principal, interestAccrued, interestRateHourly }
      groups.set(key, { key, coin: loan.coin, pairSymbol, ...sums, count: 1, rep: loan, members: [loan] })
    }
  }
  return [...groups.values()]
}

/** False when the exchange counts more repayments than are shown. */
export const repaysComplete = (total: number | undefined, shown: number): boolean =>
  total === undefined || total <= shown

/** Newest first. */
export const filterRepaymentsForLoan = (
  repayments: readonly MarginRepayment[],
  loanId: number,
): MarginRepayment[] =>
  loanId > 0
    ? repayments
        .filter((repayment) => repayment.loanId === loanId)
        .sort((one, other) => other.createdAt.localeCompare(one.createdAt))
    : []

export interface MarginLoanSummary {
  loanId: number
  coin: string
  pairSymbol: string
  walletType: string
  status: string
  borrowedAt: string
  repaidAt: string
  originalPrincipal: number | undefined
  principalRepaid: number
  interestPaid: number
  totalRepaid: number
  outstandingPrincipal: number
  outstandingInterest: number
  repayments: MarginRepayment[]
}

/** A loan with its repayments. One that no list has any more is put together from the repayments alone. */
export function summarizeLoanWithRepayments(
  loan: MarginLoan | undefined,
  repayments: readonly MarginRepayment[],
  loanId: number,
): MarginLoanSummary | undefined {
  const id = loan?.id ?? loanId
  const paid = filterRepaymentsForLoan(repayments, id)
  if (!(id > 0) || (!loan && paid.length === 0)) return undefined
  const newest = paid[0]
  const sum = (of: 'principalPaid' | 'interestPaid' | 'repayAmount') =>
    paid.reduce((total, repayment) => total + repayment[of], 0)
  const status =
    loan?.status.trim().toLowerCase() || (paid.some(({ fullRepay }) => fullRepay) ? 'repaid' : 'active')
  const outstanding = status === 'active' ? loan : undefined
  const principalRepaid = sum('principalPaid')
  return {
    loanId: id,
    coin: loan?.coin ?? newest?.coin ?? '',
    pairSymbol: loan?.pairSymbol ?? newest?.pairSymbol ?? '',
    walletType: loan?.walletType ?? newest?.walletType ?? 'cross',
    status,
    borrowedAt: loan?.borrowedAt ?? '',
    repaidAt: loan?.repaidAt ?? (status === 'repaid' ? newest?.createdAt : undefined) ?? '',
    originalPrincipal:
      loan?.originalPrincipal || (outstanding && outstanding.principal + principalRepaid) || undefined,
    principalRepaid,
    interestPaid: sum('interestPaid'),
    totalRepaid: sum('repayAmount'),
    outstandingPrincipal: outstanding?.principal ?? 0,
    outstandingInterest: outstanding?.interestAccrued ?? 0,
    repayments: paid,
  }
}
