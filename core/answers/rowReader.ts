import { asRecord, exactNumber, firstPresent, readText } from './readAnswer'

/** Unlike `readNumber`, reads a text as a whole; an empty one is 0. What is no number is NaN, and so equals nothing. */
export function toNumber(value: unknown): number {
  const isPlain = typeof value === 'boolean' || (typeof value === 'string' && value.trim() === '')
  return isPlain ? Number(value) : (exactNumber(value) ?? NaN)
}

/**
 * For rows whose values come as numbers or text, in camel or snake case, or not at all: reads each field under the
 * first of its names that is there.
 */
export function reader(raw: unknown) {
  const row = asRecord(raw)
  const value = (...names: string[]) => firstPresent(row, ...names)
  return {
    value,
    /** What is missing, no number, or 0 becomes the default. */
    number: (names: string[], otherwise = 0) => toNumber(value(...names) ?? 0) || otherwise,
    numberOrNone: (...names: string[]): number | undefined => {
      const found = value(...names)
      const number = found === undefined ? NaN : toNumber(found)
      return Number.isFinite(number) ? number : undefined
    },
    text: (names: string[], otherwise = '') => readText(value(...names) ?? otherwise),
    coin: (...names: string[]) => readText(value(...names)).toUpperCase(),
    flag: (...names: string[]) => Boolean(value(...names)),
  }
}
