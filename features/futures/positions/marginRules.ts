import Big from 'big.js'
import { notBelowZero } from '#/core/format/amount'

export interface MarginChange {
  position: string
  mode: 'add' | 'reduce'
  amount: Big
}

/** The added margin after a change, until the list has been read again. */
export function marginAfter(added: number, { mode, amount }: MarginChange): number {
  return notBelowZero(mode === 'add' ? amount.plus(added) : new Big(added).minus(amount)).toNumber()
}
