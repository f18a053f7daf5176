import Big from 'big.js'
import { readDecimal } from '#/core/format/lenient'
import { decimalComma } from '#/core/ui/decimalComma'

/** Its comma can't stand between thousands. Dropping it would make five of a pasted half. */
const DECIMAL_COMMA = /^\s*(?![1-9]\d{0,2},\d{3}\s*$)\d+,\d+\s*$/

/** Keeps the digits and the first point of what was typed into a field that held `before`. */
export function typedNumber(before: string, typed: string): string {
  const pasted = !before.includes(',') && DECIMAL_COMMA.test(typed)
  const text = pasted ? typed.replace(',', '.') : decimalComma(before, typed)
  const [whole = '', ...decimals] = text.replace(/[^\d.]/g, '').split('.')
  return decimals.length ? `${whole}.${decimals.join('')}` : whole
}

/** The text one step up or down, with as many decimals as the step has; never below zero. */
export function stepped(value: string, step: number, direction: 1 | -1): string {
  const size = new Big(step)
  const next = readDecimal(value.replaceAll(',', '')).plus(size.times(direction))
  const decimals = size.gte(1) ? 0 : (size.toFixed().split('.')[1]?.length ?? 0)
  return (next.lt(0) ? new Big(0) : next).toFixed(decimals)
}
