import Big from 'big.js'
import { plain } from '#/core/format/amount'
import type { TextKey } from '#/core/texts/i18n'
import type { LoanOrder } from '#/features/loans/loanRecords'

export const loanDisplayRef = ({ publicId, id }: LoanOrder): string =>
  publicId.trim() === '' ? String(id) : publicId

interface Health {
  /** The text's key. */
  label: TextKey
  tone: 'up' | 'gold' | 'down'
}

/** How close a loan is to losing its collateral. */
export function healthOf({ currentLtv, marginCallLtv, liquidationLtv }: LoanOrder): Health {
  if (currentLtv >= (liquidationLtv > 0 ? liquidationLtv : 0.85))
    return { label: 'loans.healthDanger', tone: 'down' }
  if (currentLtv >= (marginCallLtv > 0 ? marginCallLtv : 0.75))
    return { label: 'markets.margin.warning', tone: 'gold' }
  return { label: 'markets.futures.crossHealthy', tone: 'up' }
}

const floorToCents = (amount: Big): Big => amount.round(2, Big.roundDown)

/** What MAX fills in. */
export const mostToRepay = (debt: number, available: Big): string =>
  floorToCents(available.lt(debt) ? available : new Big(debt)).toFixed(2)

/** A payment of all whole cents of a debt pays back everything; the exchange works out the last digits. */
export const isFullRepay = (amount: Big, debt: number): boolean =>
  debt > 0 && amount.gte(floorToCents(new Big(debt)))

/** An addition to a loan's collateral, or a payment towards its debt. Exactly this is confirmed and sent. */
export interface LoanChange {
  mode: 'repay' | 'add'
  loan: LoanOrder
  amount: Big
}

/** The values for the texts that name the change. */
export const changeValues = ({ mode, loan, amount }: LoanChange) => ({
  amount: plain(amount),
  coin: mode === 'repay' ? 'USDT' : loan.collateralCoin,
  id: loanDisplayRef(loan),
})
