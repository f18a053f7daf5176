import Big from 'big.js'
import { maxAmount, positive } from '#/core/format/amount'
import { isSameText, type MarginLoan, type MarginWallet } from '#/features/margin/rules/records'
import { balanceIn } from '#/features/margin/rules/wallets'

export type LoanCheck =
  | { kind: 'ready'; amount: Big }
  | { kind: 'blocked'; problem: 'amount' | 'aboveMost' | 'noLoan' | 'aboveOwed' }

/** Where the limit is unknown or 0, the exchange decides. */
export function checkBorrow(typed: string, most: string | undefined): LoanCheck {
  const amount = positive(typed)
  if (!amount) return { kind: 'blocked', problem: 'amount' }
  const limit = new Big(most ?? 0)
  return limit.gt(0) && amount.gt(limit)
    ? { kind: 'blocked', problem: 'aboveMost' }
    : { kind: 'ready', amount }
}

/**
 * What MAX pays back: the debt, or what is free where that is less. Whoever only borrowed lacks the interest, and can
 * still give the coins back.
 */
export function mostToRepay(
  { coin, pairSymbol, owed }: MarginLoan,
  wallets: readonly MarginWallet[] | undefined,
  owedAsText = owed,
): string {
  const own = wallets?.filter((wallet) => !wallet.pairSymbol || isSameText(wallet.pairSymbol, pairSymbol))
  const free = maxAmount(balanceIn(own, coin))
  return free !== '0' && new Big(free).lt(owed) ? free : owedAsText
}

/** The debt as it stands in the loan form. With 8 decimals it may exceed the debt, and must be accepted. */
export const owedText = ({ owed }: MarginLoan): string => new Big(owed).toFixed(8)
const ROUNDED_AWAY = 1e-8

export function checkRepay(typed: string, loan: MarginLoan | undefined): LoanCheck {
  const amount = positive(typed)
  if (!amount) return { kind: 'blocked', problem: 'amount' }
  if (!loan) return { kind: 'blocked', problem: 'noLoan' }
  return amount.minus(loan.owed).gt(ROUNDED_AWAY)
    ? { kind: 'blocked', problem: 'aboveOwed' }
    : { kind: 'ready', amount }
}
