import Big from 'big.js'

export interface MarginChange {
  position: string
  mode: 'add' | 'reduce'
  amount: Big
}

/** The added margin after a change, until the list has been read again. */
export function marginAfter(added: number, { mode, amount }: MarginChange): number {
  const after = mode === 'add' ? amount.plus(added) : new Big(added).minus(amount)
  return after.gt(0) ? after.toNumber() : 0
}
