import type Big from 'big.js'
import { exceeds, plain, positive, readAmount } from '#/core/format/amount'

export const GIFT_CARD_COINS = ['USDT', 'BTC', 'ETH', 'BNB', 'SOL', 'XRP']
export const QUICK_AMOUNTS = ['10', '25', '50', '100', '250', '500']
export const MOST_AT_ONCE = 100
export const LONGEST_MESSAGE = 100

export interface CardPrice {
  /** The amount of one card, as it is sent; undefined while the field holds none. */
  amount: string | undefined
  /** The sum of all cards, with every digit. */
  total: string
  insufficient: boolean
}

/** While `balance` isn't known, no amount is too high: the exchange decides. */
export function priceCards(typed: string, quantity: number, balance: Big | undefined): CardPrice {
  const amount = positive(typed)
  const total = amount?.times(quantity)
  return {
    amount: amount && plain(amount),
    total: plain(total ?? 0),
    insufficient: total !== undefined && exceeds(total, balance),
  }
}

/** True when something is typed that is no amount: "1.2.3". */
export const isNoAmount = (typed: string): boolean => typed.trim() !== '' && readAmount(typed) === undefined
