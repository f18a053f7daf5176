import Big from 'big.js'
import { notBelowZero, readAmount, readDecimal } from '#/core/format/amount'
import { inLatin } from '#/core/format/text'
import { writesDecimalComma } from '#/core/platform/decimalSign'

/** A number such as "0,5", whose comma must be a decimal sign: taken out, it would leave 5. */
const DECIMAL_COMMA = /^(?![1-9]\d{0,2},\d{3}$)\d+,\d+$/
const GROUPED_BY_BLANKS = /(?<![\d.,])[1-9]\d{0,2}(?:\s\d{3})+(?!\d)/g
/** A minus, an exponent, or a unit as in "60k" and "1.5 Mio": without these it would be another number. */
const NO_PLAIN_NUMBER =
  /-|\de[-+]?\d|\d\s*(?:[千万萬億亿천만억]|(?:[kmbкм]|bn|mn|mio|mln|mil|tsd|тыс|млн)(?!\p{L}))/iu

/** What stands in `after` between the characters that both texts begin and end with. `size` includes the removed. */
export function difference(before: string, after: string) {
  const shorter = Math.min(before.length, after.length)
  let [start, end] = [0, 0]
  while (start < shorter && before[start] === after[start]) start++
  while (end < shorter - start && before.at(-1 - end) === after.at(-1 - end)) end++
  const added = after.slice(start, after.length - end)
  return { start, end, added, size: added.length + before.length - start - end }
}

/** Keys add one character, or several digits; anything else was pasted, even if the text didn't grow. */
const isPasted = (before: string, typed: string): boolean => /.\D|\D./.test(difference(before, typed).added)

/**
 * What a field for amounts holds after something was typed or pasted into it. Amounts are written with a point, and
 * commas group thousands: "60,000" is sixty thousand. Where the phone's own decimal sign is a comma, so is the decimal
 * key of its keyboard, and its comma becomes a point. On other phones only a comma at the start or after a leading 0
 * does. No character is dropped while it may mean something: "1.234,5" stays as it is, `readAmount` refuses it, and
 * `amountReason` says why.
 */
function typedAmount(before: string, typed: string): string {
  if (NO_PLAIN_NUMBER.test(typed)) return typed
  return isPasted(before, typed) ? pastedNumber(typed) : keyedNumber(before, typed)
}

function pastedNumber(text: string): string {
  const joined = text.replace(GROUPED_BY_BLANKS, (number) => number.replace(/\s/g, ''))
  const numbers = joined.match(/[.,]?\d[\d.,]*/g) ?? []
  // "0.5 BTC = 32,000" could mean either number.
  if (numbers.length > 1) return text
  const number = numbers.join()
  // Nobody pastes "7,": a busy phone has sent two keys as one change.
  const isTyped = writesDecimalComma() && /^\d+,$/.test(number)
  if (isTyped || DECIMAL_COMMA.test(number)) return number.replace(',', '.')
  return readAmount(number) ? number.replaceAll(',', '') : number
}

function keyedNumber(before: string, typed: string): string {
  const { start, end, added } = difference(before, typed)
  // A comma, or a character that no number has.
  if (/[^\d.]/.test(added)) {
    const whole = typed.slice(0, start)
    const sign = added !== ',' ? '' : writesDecimalComma() || /^0?$/.test(whole) ? '.' : ','
    return whole + sign + typed.slice(start + 1)
  }
  // Changed anywhere but at its end, the text stays: rewriting it, Android would set the caret beside another digit.
  if (end > 0) return typed
  // The decimal key pressed twice.
  const text = typed.replace(/\.[.,](?=\d$)/, '.')
  // A digit more or less, as in "1,5000", leaves no whole thousands: the commas go.
  return readAmount(before) && !readAmount(text) ? text.replaceAll(',', '') : text
}

/** An invisible mark before an amount that can be read in two ways. `readAmount` refuses a text with it. */
const DOUBT = '\u2060'
export const isInDoubt = (text: string): boolean => text.startsWith(DOUBT)
export const withoutDoubt = (text: string): string => text.replace(DOUBT, '')

/**
 * Where one and a half is "1,5", a user who types "60.000" may mean sixty thousand. What the app has written itself, or
 * made of a typed comma, is never in doubt.
 */
const withDoubt = (text: string): string =>
  writesDecimalComma() && /^[1-9]\d{0,2}\.\d{3}$/.test(text) ? DOUBT + text : text

/**
 * A busy phone sends the next key before it shows what the app has made of the last one: `typed` then builds on what
 * the phone itself had `sent`. This puts the app's changes back into it. Phones tell only of changes, so if the same text
 * comes again, the field has shown the app's in between.
 */
function caughtUp(sent: string, made: string, typed: string): string {
  const { start, end, added, size } = difference(sent, typed)
  if (size === 0 || isPasted(sent, typed) || size >= difference(made, typed).size) return typed
  let place = 0
  const signs = sent
    .split('')
    .map((sign) => (sign === made[place] || (sign === ',' && made[place] === '.') ? made[place++] : ''))
  return [...signs.slice(0, start), added, ...signs.slice(sent.length - end)].join('')
}

/**
 * Follows a field's text from key to key, whether it was rendered between them or not. `givesWay` tells that the next
 * key replaces the old text, also if it came before the phone had selected that.
 */
export function followTyping() {
  /** What the phone sent last, and what was made of it. */
  let [sent, made] = ['', '']
  let isPointTyped = false
  return (value: string, change: string, givesWay = false): string => {
    let before = withoutDoubt(value)
    // The app has written another amount meanwhile.
    if (value !== made) [sent, isPointTyped] = [before, false]
    const latin = inLatin(change)
    let typed = caughtUp(sent, before, latin)
    sent = latin
    const { added, size } = difference(withoutDoubt(made), typed)
    // A key that only adds to the old text.
    if (givesWay && added && size === added.length) [before, typed, isPointTyped] = ['', added, false]
    // Where a comma is the decimal sign, a pasted "2,125" is as much in doubt as a typed "2.125".
    if (writesDecimalComma() && isPasted(before, typed))
      typed = typed.replace(/^(\D*[\d\s.]+),(?=\d+\D*$)/, '$1.')
    isPointTyped ||= typed.includes('.') && (!before.includes('.') || isPasted(before, typed))
    const text = typedAmount(before, typed)
    // In the middle of a number the mark would push the caret away from the digit just typed.
    const isAtEnd = difference(before, typed).end === 0
    made = isPointTyped && (isAtEnd || isInDoubt(value)) ? withDoubt(text) : text
    isPointTyped &&= made.includes('.')
    return made
  }
}

/** The text one step up or down, with as many decimals as the step has; never below zero. */
export function stepped(value: string, step: number, direction: 1 | -1): string {
  if (isInDoubt(value)) return value
  // Older phones take 10 ** -4 for 0.00009999999999999999.
  const size = new Big(step.toPrecision(12))
  const next = (readAmount(value) ?? readDecimal(value)).plus(size.times(direction))
  const decimals = size.gte(1) ? 0 : (size.toFixed().split('.')[1]?.length ?? 0)
  return notBelowZero(next).toFixed(decimals)
}

const SNAP = 6

/** The percentage for a touch `x` units from the start of a track. It snaps to the quarter marks. */
export function percentAt(x: number, width: number): number {
  const percent = Math.min(100, Math.max(0, (x * 100) / (width || 1)))
  const nearest = Math.round(percent / 25) * 25
  return Math.abs(nearest - percent) <= SNAP ? nearest : Math.round(percent)
}
