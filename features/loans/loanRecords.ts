import {
  firstPresent,
  leadingNumber,
  readNumber,
  readText,
  type ServerRecord,
} from '#/core/answers/readAnswer'
import { readDecimal } from '#/core/format/amount'

export const LOAN_STATUS = {
  PENDING: 0,
  ACTIVE: 1,
  REPAID: 2,
  MARGIN_CALL: 3,
  LIQUIDATED: 4,
  REJECTED: 7,
} as const

/** A coin that may be pledged. Rates and loan-to-value ratios (LTV) are fractions. */
export interface LoanConfig {
  id: number
  coinName: string
  initialLtv: number
  marginCallLtv: number
  liquidationLtv: number
  interestRateDaily: number
  /** 0: the exchange names none. */
  maxLoanTermDays: number
}

/** Sums are in USDT, except for collateral, which is in its own coin. */
export interface LoanOrder {
  id: number
  /** The id that people see on a running loan, such as "CL70332"; '' where the loan has none. */
  publicId: string
  collateralCoin: string
  collateralAmount: number
  loanAmount: number
  /** The sums of a closed loan, whose other sums may be 0. */
  originalLoanAmount: number | undefined
  originalCollateralAmount: number | undefined
  originalAccruedInterest: number | undefined
  accruedInterest: number
  debt: number
  currentLtv: number
  marginCallLtv: number
  liquidationLtv: number
  status: number
  createdAt: string
  dueDate: string
}

export const readLoanConfig = (row: ServerRecord): LoanConfig => ({
  id: readNumber(row.id),
  coinName: readText(row.coinName),
  initialLtv: readNumber(row.initialLtv),
  marginCallLtv: readNumber(row.marginCallLtv),
  liquidationLtv: readNumber(row.liquidationLtv),
  interestRateDaily: readNumber(row.interestRateDaily),
  maxLoanTermDays: Math.trunc(readNumber(row.maxLoanTermDays)),
})

export function mapOrder(row: ServerRecord): LoanOrder {
  const currentDebt = readNumber(row.currentDebt)
  // An exact sum, since people pay it back.
  const sum = readDecimal(row.loanAmount).plus(readDecimal(row.accruedInterest)).toNumber()
  return {
    id: readNumber(row.id),
    publicId: readText(firstPresent(row, 'publicId', 'public_id')),
    collateralCoin: readText(row.collateralCoin),
    collateralAmount: readNumber(row.collateralAmount),
    loanAmount: readNumber(row.loanAmount),
    originalLoanAmount: leadingNumber(row.originalLoanAmount),
    originalCollateralAmount: leadingNumber(row.originalCollateralAmount),
    originalAccruedInterest: leadingNumber(row.originalAccruedInterest),
    accruedInterest: readNumber(row.accruedInterest),
    debt: currentDebt > 0 ? currentDebt : sum,
    currentLtv: readNumber(row.currentLtv),
    marginCallLtv: readNumber(row.marginCallLtv),
    liquidationLtv: readNumber(row.liquidationLtv),
    status: Number(row.status ?? 0),
    createdAt: readText(row.createdAt),
    dueDate: readText(row.dueDate),
  }
}

const { ACTIVE, MARGIN_CALL, REPAID, LIQUIDATED, REJECTED } = LOAN_STATUS
const live: number[] = [ACTIVE, MARGIN_CALL]
const closed: number[] = [REPAID, LIQUIDATED, REJECTED]
export const isLiveLoan = ({ status }: LoanOrder): boolean => live.includes(status)
export const isClosedLoan = ({ status }: LoanOrder): boolean => closed.includes(status)

/** The price of the collateral at which it gets sold; 0 when there is none. */
export const liquidationPrice = (debt: number, collateralAmount: number, liquidationLtv: number): number =>
  collateralAmount > 0 && liquidationLtv > 0 ? debt / (collateralAmount * liquidationLtv) : 0
