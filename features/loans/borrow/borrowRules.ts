import Big from 'big.js'
import { asRecord, readNumber } from '#/core/answers/readAnswer'
import { exceeds, plain, positive, readDecimal } from '#/core/format/amount'
import { fmtExactPrice } from '#/core/format/numbers'
import { liquidationPrice, type LoanConfig } from '#/features/loans/loanRecords'

export interface Quote {
  /** In USDT, rounded down to cents, so that what MAX fills in passes the check. */
  max: Big
  price: number
}

/** Null when nothing can be borrowed. */
export function readQuote(answer: unknown): Quote | null {
  const { maxBorrow, price } = asRecord(answer)
  const max = readDecimal(maxBorrow).round(2, Big.roundDown)
  return max.gt(0) ? { max, price: readNumber(price) } : null
}

export const longestTerm = ({ maxLoanTermDays }: LoanConfig): number => maxLoanTermDays || 365

export interface LoanEntries {
  collateral: string
  borrow: string
  term: string
}

/** A loan that passed the check. Exactly this is confirmed and sent. */
export interface NewLoan {
  coin: string
  collateral: Big
  borrow: Big
  days: number
}
type Problem = 'collateral' | 'borrow' | 'overMax' | 'term'

/** Without a quote only the exchange limits the sum; without a longest term, only the exchange limits the term. */
export function checkLoan(
  config: LoanConfig,
  entries: LoanEntries,
  max: Big | undefined,
): { problem: Problem } | { loan: NewLoan } {
  const collateral = positive(entries.collateral)
  const borrow = positive(entries.borrow)
  const days = Math.trunc(positive(entries.term)?.toNumber() ?? 0)
  if (!collateral) return { problem: 'collateral' }
  if (!borrow) return { problem: 'borrow' }
  if (exceeds(borrow, max)) return { problem: 'overMax' }
  if (!(days > 0) || (config.maxLoanTermDays > 0 && days > config.maxLoanTermDays)) return { problem: 'term' }
  return { loan: { coin: config.coinName, collateral, borrow, days } }
}

/** '' while there is no price to tell. */
export function liquidationText(config: LoanConfig, collateral?: Big, borrow?: Big): string {
  if (!collateral || !borrow) return ''
  const price = liquidationPrice(borrow.toNumber(), collateral.toNumber(), config.liquidationLtv)
  return price > 0 ? fmtExactPrice(price) : ''
}

/** The values for the texts that name the loan. */
export const loanValues = ({ coin, collateral, borrow, days }: NewLoan) => ({
  loan: plain(borrow),
  amount: plain(borrow),
  coll: plain(collateral),
  coin,
  term: days,
})
