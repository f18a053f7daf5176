import Big from 'big.js'
import { readDecimal } from '#/core/format/amount'

/**
 * Many keyboards have "," as their decimal key, while every amount in the app is written with a point. A comma
 * just typed behind a text without a point therefore becomes one; commas anywhere else stay what they are.
 */
export function decimalComma(before: string, after: string): string {
  return after === `${before},` && !before.includes('.') ? `${before}.` : after
}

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

const SNAP = 6

/** The percentage under a touch `x` units from the start of a track: the quarter marks draw it to themselves. */
export function percentAt(x: number, width: number): number {
  const percent = Math.min(100, Math.max(0, (x * 100) / (width || 1)))
  const nearest = Math.round(percent / 25) * 25
  return Math.abs(nearest - percent) <= SNAP ? nearest : Math.round(percent)
}
