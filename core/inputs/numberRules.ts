import Big from 'big.js'
import { readAmount, readDecimal } from '#/core/format/amount'
import { writesDecimalComma } from '#/core/platform/decimalSign'

/** Its comma can't stand between thousands. Dropping it would make five of a pasted half. */
const DECIMAL_COMMA = /^\s*(?![1-9]\d{0,2},\d{3}\s*$)\d+,\d+\s*$/
const GROUPED = /^[^\d.,]*[1-9]\d{0,2}(,\d{3})+(?!\d)/
const NO_PLAIN_NUMBER = /-|\de[-+]?\d/i

const isPasted = (before: string, typed: string) => typed.length > before.length + 1

/**
 * What a field for amounts holds after something was typed or pasted into it. Amounts are written with a point, and
 * commas group thousands: "60,000" is sixty thousand. Where the phone's own decimal sign is a comma, so is the decimal
 * key of its keyboard, and its comma becomes a point. A comma is never dropped while it may mean something, nor a minus:
 * `readAmount` refuses them, and `amountReason` says why.
 */
export function typedAmount(before: string, typed: string): string {
  const pasted = isPasted(before, typed)
  if (NO_PLAIN_NUMBER.test(typed) || (pasted && readAmount(typed))) return typed
  return (pasted ? pastedNumber(typed) : keyedNumber(before, typed)).replace(/[^\d.,]/g, '')
}

/** The same for narrow fields, where every sign counts: no grouping, no second point. */
export function typedNumber(before: string, typed: string): string {
  const text = typedAmount(before, typed)
  if (NO_PLAIN_NUMBER.test(text)) return text
  const [whole = '', ...decimals] = (
    isPasted(before, typed) && readAmount(text) ? text.replace(/[^\d.]/g, '') : text
  ).split('.')
  return decimals.length ? `${whole}.${decimals.join('')}` : whole
}

function pastedNumber(text: string): string {
  if (DECIMAL_COMMA.test(text)) return text.replace(',', '.')
  const commaComesFirst = text.indexOf(',') < text.indexOf('.')
  return commaComesFirst || GROUPED.test(text) ? text.replaceAll(',', '') : text
}

function keyedNumber(before: string, typed: string): string {
  const isNewComma = typed.split(',').length > before.split(',').length
  // Finished thousands grow and shrink as one number.
  if (!isNewComma) return readAmount(before) ? typed.replaceAll(',', '') : typed
  if (before.includes('.')) return before
  return writesDecimalComma() ? typed.replace(',', '.') : typed
}

/** The text one step up or down, with as many decimals as the step has; never below zero. */
export function stepped(value: string, step: number, direction: 1 | -1): string {
  const size = new Big(step)
  const next = (readAmount(value) ?? readDecimal(value)).plus(size.times(direction))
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
