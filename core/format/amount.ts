import Big from 'big.js'
import { readText } from '#/core/answers/readAnswer'
import { group } from './numbers'
import { sanitizeNum } from './text'

const PLAIN = /^(?:\d+\.?\d*|\.\d+)$/
/**
 * Commas and blanks group thousands; in India "1,50,000" is a hundred and fifty thousand. Any other blank stands between
 * two numbers, such as two cells of a table.
 */
const GROUPED = /^[1-9](?:\d{0,2}(?:[,\s]\d{3})+|\d?(?:,\d\d)+,\d{3})(?:\.\d*)?$/

/**
 * The one reader of typed amounts. What it returns is what gets checked, shown for review and sent, so it never
 * guesses: "1e3", "0,5" or "12 USDT" are no amounts, and `amountReason` tells the user why.
 */
export function readAmount(typed: string): Big | undefined {
  const text = typed.trim()
  if (GROUPED.test(text)) return new Big(sanitizeNum(text))
  return PLAIN.test(text) ? new Big(text) : undefined
}

/** A typed sum above 0; undefined for everything else. */
export function positive(typed: string): Big | undefined {
  const sum = readAmount(typed)
  return sum?.gt(0) ? sum : undefined
}

/** A price or sum that may be left out, as it is sent: '' for an empty field, undefined for what is no sum. */
export function readOptional(typed: string): string | undefined {
  if (typed.trim() === '') return ''
  const sum = positive(typed)
  return sum && plain(sum)
}

/** As typed but for blanks, commas between thousands, and a point at either end: 0.50 stays 0.50. */
export const asSent = (typed: string): string => sanitizeNum(typed).replace(/^\./, '0.').replace(/\.$/, '')

/** `readNumber`, digit for digit: for everything that is sent or compared with a limit. */
export function readDecimal(value: unknown): Big {
  if (value instanceof Big) return value
  const [digits = ''] = /^\s*[-+]?(\d+\.?\d*|\.\d+)(e[-+]?\d+)?/i.exec(readText(value)) ?? []
  const size = Math.abs(Number(digits))
  // No real amount is that large or small, and writing all its digits would freeze the app.
  return new Big(size > 1e-40 && size < 1e40 ? digits.trim().replace(/^\+/, '') : 0)
}

/** What a MAX button fills in: never more than there is, so the rest is cut and not rounded. */
export function maxAmount(value: Big | string | number, decimals = 8): string {
  let amount: Big
  try {
    amount = new Big(value)
  } catch {
    return '0'
  }
  return amount.gt(0) ? plain(amount.round(decimals, Big.roundDown)) : '0'
}

/**
 * What can be spent, as people read it and type it again: cut, never rounded up. "--" while it is not known. Tiny
 * amounts keep at least two digits, within eight decimals: 0.00016 BTC are neither 0 nor 0.0001.
 */
export function fmtSpendable(value: Big | string | number | undefined, decimals = 8): string {
  if (value === undefined) return '--'
  const { e } = new Big(maxAmount(value))
  return group(maxAmount(value, Math.max(decimals, e < 0 ? Math.min(8, 1 - e) : 0)))
}

/** The sum itself, or 0 in place of one below it. */
export const notBelowZero = <Sum extends Big | undefined>(sum: Sum): Sum | Big =>
  sum?.lt(0) ? new Big(0) : sum

/** More than there is. What is not known sets no limit: the exchange looks for itself. */
export const exceeds = (amount: Big, available: Big | undefined): boolean =>
  available !== undefined && amount.gt(available)

/**
 * Cut, never rounded up: an order may not cost more than there is. Its cost counts in eight decimals, so what a balance
 * has beyond them buys nothing.
 */
export function divideDown(value: Big, divisor: Big, decimals: number): Big {
  const Cutting = Big()
  Cutting.DP = decimals
  Cutting.RM = Big.roundDown
  return new Big(new Cutting(value.round(8, Big.roundDown).toFixed()).div(divisor.toFixed()).toFixed())
}

/** All digits, no exponent: 0.0000001 and not 1e-7. The form in which amounts are sent. */
export function plain(value: Big | string | number): string {
  return new Big(value).toFixed()
}
