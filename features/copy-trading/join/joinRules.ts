import Big from 'big.js'
import { exceeds, positive } from '#/core/format/amount'

/** The amounts that the request sends, with all their decimals. */
export interface CopyOrderSize {
  budget: Big
  perTrade: Big
}

export interface JoinCheck {
  /** Only an amount above 0. */
  budget: Big | undefined
  /** More than there is in the futures wallet. */
  over: boolean
  ready: boolean
}

export function checkBudget(typed: string, balance: Big | undefined): JoinCheck {
  const budget = positive(typed)
  const over = budget !== undefined && exceeds(budget, balance)
  return { budget, over, ready: budget !== undefined && balance !== undefined && !over }
}

/** The limit for one trade when the user types none: a fifth of the budget. */
const usualPart = (budget: Big): Big => budget.div(5)

export const perTradeHint = (budget: Big | undefined): string =>
  budget ? usualPart(budget).round(0, Big.roundHalfUp).toFixed() : '100'

export type PerTradeProblem = 'perOrderPositive' | 'perOrderExceedsCap'

export function readPerTrade(typed: string, budget: Big): Big | PerTradeProblem {
  if (typed.trim() === '') return usualPart(budget)
  const amount = positive(typed)
  if (!amount) return 'perOrderPositive'
  return amount.gt(budget) ? 'perOrderExceedsCap' : amount
}
