import Big from 'big.js'
import { asRecord, readNumber } from '#/core/answers/readAnswer'
import { plain, positive, readDecimal } from '#/core/format/amount'
import { fmtPrice } from '#/core/format/numbers'
import { liquidationPrice, type LoanConfig } from '#/features/loans/loanRecords'

export interface Quote {
  /** In USDT and whole cents: what MAX fills in is what the check lets pass. */
  max: Big
  price: number
}

/** Nothing when nothing can be borrowed. */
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

/** A loan as it was checked, asked about and sent. */
export interface NewLoan {
  coin: string
  collateral: Big
  borrow: Big
  days: number
}
type Problem = 'collateral' | 'borrow' | 'overMax' | 'term'

/** Without a quote the exchange decides how much is too much, and about terms that it names no limit for. */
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
  if (max && borrow.gt(max)) return { problem: 'overMax' }
  if (!(days > 0) || (config.maxLoanTermDays > 0 && days > config.maxLoanTermDays)) return { problem: 'term' }
  return { loan: { coin: config.coinName, collateral, borrow, days } }
}

/** '' as long as it cannot be told. */
export function liquidationText(config: LoanConfig, collateral?: Big, borrow?: Big): string {
  if (!collateral || !borrow) return ''
  const price = liquidationPrice(borrow.toNumber(), collateral.toNumber(), config.liquidationLtv)
  return price > 0 ? fmtPrice(price) : ''
}

/** The values of the sentences that tell of it. */
export const loanValues = ({ coin, collateral, borrow, days }: NewLoan) => ({
  loan: plain(borrow),
  amount: plain(borrow),
  coll: plain(collateral),
  coin,
  term: days,
})
