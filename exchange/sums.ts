import Big from 'big.js'
import { refuse } from './refusal.ts'

/** A sum, price or volume out of a request: plain digits, and more than 0. */
export function readSum(text: string | undefined, name = 'amount'): Big {
  if (!/^\d+(\.\d+)?$/.test(text ?? '') || new Big(text!).lte(0))
    throw refuse(400, `${name} "${text}" is not a plain sum`)
  return new Big(text!)
}
