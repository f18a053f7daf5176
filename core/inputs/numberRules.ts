import Big from 'big.js'
import { readAmount, readDecimal } from '#/core/format/amount'
import { inLatin } from '#/core/format/text'
import { writesDecimalComma } from '#/core/platform/decimalSign'

/** Its comma is no thousands separator: without it, a pasted "0,5" would become 5. */
const DECIMAL_COMMA = /^(?![1-9]\d{0,2},\d{3}$)\d+,\d+$/
const GROUPED = /^[1-9]\d{0,2}(,\d{3})+(?!\d)/
const GROUPED_BY_BLANKS = /(?<![\d.,])[1-9]\d{0,2}(?:\s\d{3})+(?!\d)/g
/** Also "60k" and "1.5 Mio": without its unit it would be another number. */
const NO_PLAIN_NUMBER =
  /-|\de[-+]?\d|\d\s*(?:[千万萬億亿천만억]|(?:[kmbкм]|bn|mn|mio|mln|mil|tsd|тыс|млн)(?!\p{L}))/iu

/** Whether more is new than one key writes. What is pasted over another number need not be longer. */
function isPasted(before: string, typed: string): boolean {
  const shorter = Math.min(before.length, typed.length)
  let [start, end] = [0, 0]
  while (start < shorter && before[start] === typed[start]) start++
  while (end < shorter - start && before.at(-1 - end) === typed.at(-1 - end)) end++
  return typed.length - start - end > 1
}

/**
 * What a field for amounts holds after something was typed or pasted into it. Amounts are written with a point, and
 * commas group thousands: "60,000" is sixty thousand. Where the phone's own decimal sign is a comma, so is the decimal
 * key of its keyboard, and its comma becomes a point. A sign is never dropped while it may mean something: "1.234,5" stays
 * as it is, `readAmount` refuses it, and `amountReason` says why.
 */
export function typedAmount(before: string, typed: string): string {
  if (NO_PLAIN_NUMBER.test(typed)) return typed
  if (!isPasted(before, typed)) return keyedNumber(before, typed).replace(/[^\d.,]/g, '')
  return readAmount(typed) ? typed : pastedNumber(typed)
}

/** The same for narrow fields, where every sign counts: no grouping. */
export function typedNumber(before: string, typed: string): string {
  const text = typedAmount(before, typed)
  return isPasted(before, typed) && readAmount(text) ? text.replace(/[^\d.]/g, '') : text
}

function pastedNumber(text: string): string {
  const joined = text.replace(GROUPED_BY_BLANKS, (number) => number.replace(/\s/g, ''))
  const numbers = joined.match(/[.,]?\d[\d.,]*/g) ?? []
  // "0.5 BTC = 32,000" could mean either number.
  if (numbers.length > 1) return text
  const number = numbers.join()
  if (DECIMAL_COMMA.test(number)) return number.replace(',', '.')
  const commaComesFirst = number.indexOf(',') < number.indexOf('.')
  return commaComesFirst || GROUPED.test(number) ? number.replaceAll(',', '') : number
}

function keyedNumber(before: string, typed: string): string {
  // The decimal key pressed twice.
  if (/\.[.,]$/.test(typed)) return before
  const isNewComma = typed.split(',').length > before.split(',').length
  // Finished thousands grow and shrink as one number.
  if (!isNewComma) return readAmount(before) ? typed.replaceAll(',', '') : typed
  return writesDecimalComma() && !before.includes('.') ? typed.replace(',', '.') : typed
}

/** An invisible mark before an amount that can be read in two ways. No reader takes it for part of a number. */
const DOUBT = '\u2060'
export const isInDoubt = (text: string): boolean => text.startsWith(DOUBT)
export const withoutDoubt = (text: string): string => text.replace(DOUBT, '')

/**
 * Where one and a half is "1,5", a user who types "60.000" may mean sixty thousand. What the app has written itself, or
 * made of a typed comma, is never in doubt.
 */
const withDoubt = (text: string): string =>
  writesDecimalComma() && /^[1-9]\d{0,2}\.\d{3}$/.test(text) ? DOUBT + text : text

/** Follows a field's text from change to change, to know whether its point was typed as one. */
export function followTyping(read: typeof typedAmount) {
  let pointTyped: string | undefined
  return (value: string, change: string): string => {
    const before = withoutDoubt(value)
    const latin = inLatin(change)
    // "2,125" from a chat is as much in doubt there as a typed "2.125".
    const typed =
      writesDecimalComma() && isPasted(before, latin)
        ? latin.replace(/^(\D*[1-9]\d{0,2}),(?=\d{3}\D*$)/, '$1.')
        : latin
    const isNewPoint = typed.includes('.') && (!before.includes('.') || isPasted(before, typed))
    const isTyped = isNewPoint || pointTyped === value
    const text = read(before, typed)
    const next = isTyped ? withDoubt(text) : text
    pointTyped = isTyped && next.includes('.') ? next : undefined
    return next
  }
}

/** The text one step up or down, with as many decimals as the step has; never below zero. */
export function stepped(value: string, step: number, direction: 1 | -1): string {
  if (isInDoubt(value)) return value
  // Older phones take 10 ** -4 for 0.00009999999999999999.
  const size = new Big(step.toPrecision(12))
  const next = (readAmount(value) ?? readDecimal(value)).plus(size.times(direction))
  const decimals = size.gte(1) ? 0 : (size.toFixed().split('.')[1]?.length ?? 0)
  return (next.lt(0) ? new Big(0) : next).toFixed(decimals)
}

const SNAP = 6

/** The percentage for a touch `x` units from the start of a track. It snaps to the quarter marks. */
export function percentAt(x: number, width: number): number {
  const percent = Math.min(100, Math.max(0, (x * 100) / (width || 1)))
  const nearest = Math.round(percent / 25) * 25
  return Math.abs(nearest - percent) <= SNAP ? nearest : Math.round(percent)
}
