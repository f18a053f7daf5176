import type Big from 'big.js'
import { plain, positive, readAmount } from '#/core/format/amount'

export const GIFT_CARD_COINS = ['USDT', 'BTC', 'ETH', 'BNB', 'SOL', 'XRP']
export const QUICK_AMOUNTS = ['10', '25', '50', '100', '250', '500']
export const MOST_AT_ONCE = 100
export const LONGEST_MESSAGE = 100

export interface CardPrice {
  /** Of one card, as it is sent; undefined while the field holds no sum. */
  amount: string | undefined
  /** Of all cards, digit for digit. */
  total: string
  insufficient: boolean
}

/** `balance` is unknown until the wallet has answered: then the exchange decides. */
export function priceCards(typed: string, quantity: number, balance: Big | undefined): CardPrice {
  const amount = positive(typed)
  const total = amount?.times(quantity)
  return {
    amount: amount && plain(amount),
    total: plain(total ?? 0),
    insufficient: total !== undefined && balance !== undefined && balance.lt(total),
  }
}

/** Something stands there that is no sum: "1.2.3". */
export const isNoAmount = (typed: string): boolean => typed.trim() !== '' && readAmount(typed) === undefined
