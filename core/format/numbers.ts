/**
 * How the app writes figures: "en-US" style in every language, "--" for what is missing, 0 for a missing profit.
 *
 * Rounding works on the decimal digits that JavaScript prints for a number, halves away from zero. So 1.005 is
 * 1.01 for a person and for us, and the text is the same on every engine; neither `Intl` nor `toFixed` promises both.
 */
export type Figure = number | string | null | undefined

const MISSING = '--'

/** A text counts by the number it begins with: "12.5 USDT" is 12.5. */
function read(value: Figure): number {
  return typeof value === 'number' ? value : typeof value === 'string' ? parseFloat(value) : NaN
}

/** The digits of a magnitude without an exponent: 1e-7 is 0.0000001. */
function digitsOf(magnitude: number): string {
  const text = String(magnitude)
  if (magnitude < 1e21 && (magnitude >= 1e-6 || magnitude === 0)) return text
  const [mantissa = '', exponent] = text.split('e')
  const [whole = '', fraction = ''] = mantissa.split('.')
  const shift = Number(exponent)
  return shift < 0 ? `0.${'0'.repeat(-shift - 1)}${whole}${fraction}` : whole + fraction.padEnd(shift, '0')
}

/** One more in the last place: 1.99 becomes 2.00. */
function oneUp(digits: string): string {
  let at = digits.length - 1
  while (at >= 0 && (digits[at] === '9' || digits[at] === '.')) at--
  const tail = digits.slice(at + 1).replaceAll('9', '0')
  return at < 0 ? `1${tail}` : digits.slice(0, at) + (Number(digits[at]) + 1) + tail
}

function round(magnitude: number, decimals: number): string {
  const digits = digitsOf(magnitude)
  const point = digits.indexOf('.')
  if (point < 0) return decimals > 0 ? `${digits}.${'0'.repeat(decimals)}` : digits
  const end = point + 1 + decimals
  if (digits.length <= end) return digits + '0'.repeat(end - digits.length)
  const kept = digits.slice(0, decimals > 0 ? end : point)
  return digits.charCodeAt(end) >= 53 /* "5" */ ? oneUp(kept) : kept
}

/** 1234567.5 is 1,234,567.5. */
export function group(digits: string): string {
  const point = digits.indexOf('.')
  let at = (point < 0 ? digits.length : point) - 3
  if (at <= 0) return digits
  let text = digits.slice(at)
  for (at -= 3; at > 0; at -= 3) text = `${digits.slice(at, at + 3)},${text}`
  return `${digits.slice(0, at + 3)},${text}`
}

function trimZeros(digits: string): string {
  return digits.includes('.') ? digits.replace(/\.?0+$/, '') : digits
}

const isZero = (digits: string) => !/[1-9]/.test(digits)

/** How many decimals a price of this size needs. */
export function priceDp(price: number): number {
  const size = Math.abs(price)
  if (!Number.isFinite(size) || size === 0 || size >= 1) return 2
  if (size >= 0.01) return 4
  if (size >= 0.0001) return 6
  if (size >= 0.00001) return 9
  if (size >= 0.000001) return 10
  return size >= 0.0000001 ? 11 : 12
}

export function fmtPrice(price: Figure, decimals?: number): string {
  const value = read(price)
  if (!Number.isFinite(value)) return MISSING
  const digits = round(Math.abs(value), decimals ?? priceDp(value))
  return value < 0 && !isZero(digits) ? `-${group(digits)}` : group(digits)
}

/** For prices that are 0 while nobody knows them. */
export const fmtKnownPrice = (price: number): string => (price > 0 ? fmtPrice(price) : MISSING)

/** As many decimals as the price itself has within six significant digits, but never fewer than `priceDp`. */
function exactPriceDp(price: number): number {
  const [, fraction = ''] = digitsOf(Number(Math.abs(price).toPrecision(6))).split('.')
  return Math.max(priceDp(price), fraction.length)
}

/**
 * For prices that money depends on: of orders, positions, bets and offers. With the two decimals of `fmtPrice`, which is
 * for live quotes, a loss between 2.1234 and 2.1227 would read "2.12 → 2.12". 0 means that nobody knows the price.
 */
export function fmtExactPrice(price: Figure): string {
  const value = read(price)
  return value > 0 ? fmtPrice(value, exactPriceDp(value)) : MISSING
}

/**
 * The decimals that a market's prices are written with: never fewer than the last one needs, and as many as the others
 * have. A few odd ones must not widen them all.
 */
export function marketPriceDp(last: number, others: readonly number[]): number {
  const decimals = others.map(exactPriceDp).sort((one, other) => other - one)
  return Math.max(priceDp(last), decimals[Math.floor(decimals.length / 10)] ?? 0)
}

/** Small digits below the line: 12 is ₁₂. */
export const subscript = (count: number): string =>
  String(count).replace(/\d/g, (digit) => '₀₁₂₃₄₅₆₇₈₉'.charAt(Number(digit)))

/** Counts the zeros of a tiny price instead of writing them: 0.00001234 is 0.0₄1234. */
export function fmtPriceCompact(price: Figure): string {
  const value = read(price)
  const size = Math.abs(value)
  if (!(size > 0 && size < 0.0001)) return fmtPrice(value)
  const decimals = round(size, 12).slice(2)
  const zeros = decimals.length - decimals.replace(/^0+/, '').length
  if (zeros < 4) return fmtPrice(value)
  const first = decimals.slice(zeros, zeros + 4).replace(/0+$/, '') || '0'
  return `${value < 0 ? '-' : ''}0.0${subscript(zeros)}${first}`
}

export function fmtAmount(amount: Figure, maxDecimals = 8): string {
  const value = read(amount)
  if (!Number.isFinite(value)) return MISSING
  const digits = trimZeros(round(Math.abs(value), maxDecimals))
  return value < 0 && digits !== '0' ? `-${group(digits)}` : group(digits)
}

/** For coins, of which a little may be worth a lot: what would round to nothing gets up to eight decimals. */
export function fmtCoins(amount: Figure, maxDecimals: number): string {
  const text = fmtAmount(amount, maxDecimals)
  return text === '0' ? fmtAmount(amount) : text
}

export function fmtUsd(dollars: Figure, decimals = 2): string {
  const value = read(dollars)
  if (!Number.isFinite(value)) return MISSING
  const digits = round(Math.abs(value), decimals)
  return (value < 0 && !isZero(digits) ? '-$' : '$') + group(digits)
}

/** Takes a percentage, not a fraction. A small loss keeps its minus even where it rounds to zero. */
export function fmtPct(percent: Figure, decimals = 2): string {
  const value = read(percent)
  if (!Number.isFinite(value)) return MISSING
  return `${value < 0 ? '-' : '+'}${round(Math.abs(value), decimals)}%`
}

/** How much of a whole a part is, from 0 to 100; 0 as long as there is no whole. */
export const percentOfWhole = (part: number, whole: number): number =>
  whole > 0 ? Math.min(100, Math.max(0, (part / whole) * 100)) : 0

export function fmtCompact(figure: Figure): string {
  const value = read(figure)
  if (!Number.isFinite(value)) return MISSING
  const size = Math.abs(value)
  const minus = value < 0 ? '-' : ''
  if (size >= 1e9) return `${minus}${round(size / 1e9, 2)}B`
  if (size >= 1e6) return `${minus}${round(size / 1e6, 2)}M`
  if (size >= 1e3) return `${minus}${round(size / 1e3, 1)}K`
  return minus + round(size, 2)
}

export function fmtSignedPnl(
  profit: number | null | undefined,
  decimals = 2,
  { prefix = '', suffix = '' }: { prefix?: string; suffix?: string } = {},
): { text: string; sign: 1 | -1 | 0 } {
  const value = Number.isFinite(profit) ? (profit as number) : 0
  const digits = round(Math.abs(value), decimals)
  const sign = isZero(digits) ? 0 : value > 0 ? 1 : -1
  return { text: `${['-', '', '+'][sign + 1]}${prefix}${digits}${suffix}`, sign }
}

export function pnlTone(value: number | null | undefined): 'up' | 'down' | undefined {
  if (!value) return undefined
  return value > 0 ? 'up' : 'down'
}

/** The plus sign for a figure that another function writes. */
export function plusIfPositive(value: number | null | undefined, decimals = 2): '+' | '' {
  return fmtSignedPnl(value, decimals).sign === 1 ? '+' : ''
}

export function fmtLev(leverage: number | null | undefined): string {
  if (!Number.isFinite(leverage)) return MISSING
  const value = leverage as number
  return (value < 0 ? '-' : '') + trimZeros(round(Math.abs(value), 2))
}
