import { readAmount } from '#/core/format/amount'
import { sanitizeNum } from '#/core/format/text'

export const sortings = ['recommended', 'priceLow', 'priceHigh', 'completion', 'trades'] as const
export type Sorting = (typeof sortings)[number]

export interface P2PFilters {
  sortBy: Sorting
  /** The payment type that ads must take; empty: any. */
  payType: string
  /** The sum that ads must take, in the fiat currency, as typed; empty: any. */
  amount: string
  /** Undefined: any. */
  level: number | undefined
}

export const DEFAULT_P2P_FILTERS: P2PFilters = {
  sortBy: 'recommended',
  payType: '',
  amount: '',
  level: undefined,
}

export const activeFilterCount = ({ sortBy, payType, amount, level }: P2PFilters): number =>
  [sortBy !== 'recommended', payType !== '', amount !== '', level !== undefined].filter(Boolean).length

/** Drops the comma of "1,000". That of "0,5" stays, and the field says what is wrong with it. */
export const typedFilterAmount = (typed: string): string =>
  typed.trim() === '' || readAmount(typed) ? sanitizeNum(typed) : typed

/** What the exchange is asked for: nothing until an amount can be read. */
export const amountToAsk = (typed: string): string => (readAmount(typed) ? sanitizeNum(typed) : '')
