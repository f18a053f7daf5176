/*
 * Which reader for a number?
 *
 *                                                                        "12.50"     "12 USDT"   "", "n/a", null
 * readNumber     a figure that is only shown, or counted with            12.5        12          0
 * leadingNumber  the same, where a missing figure is not 0               12.5        12          undefined
 * exactNumber    what decides something: a price, a code, a limit        12.5        undefined   undefined
 * readDecimal    what is sent, or compared with what is (format/amount)  Big 12.5    Big 12      Big 0
 * readAmount     what the user has typed (format/amount)                 Big 12.5    undefined   undefined
 */

/** Server rows name and write their figures differently from place to place; the functions below read them all. */
export type ServerRecord = Record<string, unknown>

/** An array counts as one, too. */
export const isRecord = (value: unknown): value is ServerRecord => typeof value === 'object' && value !== null
export const asRecord = (value: unknown): ServerRecord => (isRecord(value) ? value : {})

/** The value of the first of these fields that is there, even when it is an empty text. */
export function firstPresent(record: ServerRecord, ...names: string[]): unknown {
  const name = names.find((one) => record[one] !== undefined && record[one] !== null)
  return name === undefined ? undefined : record[name]
}

/**
 * No sum, price or id is this large, and from here on a number would be written with an exponent: whatever is larger is
 * a mistake of the exchange's and counts as unreadable.
 */
const TOO_LARGE = 1e21
export const isSound = (number: number): boolean => Math.abs(number) < TOO_LARGE

/** A number as it is, a text by the decimal number it begins with. */
export function leadingNumber(value: unknown): number | undefined {
  const number = typeof value === 'number' ? value : parseFloat(readText(value))
  return isSound(number) ? number : undefined
}

/** A number as it is, a text by the decimal number it begins with, and 0 for anything else. */
export const readNumber = (value: unknown): number => leadingNumber(value) ?? 0

const NUMBER = /^\s*[-+]?(?:\d+\.?\d*|\.\d+)(?:e[-+]?\d+)?\s*$/i
const [SPACE, NINE] = [32, 57]

/**
 * A number as it is, and a text only when it is one from end to end: "12 USDT" is none. `Number` also takes "" and
 * "0x1F"; only texts that look odd pay for the closer look, because every level of every order book comes through here.
 */
export function exactNumber(value: unknown): number | undefined {
  if (typeof value === 'number') return isSound(value) ? value : undefined
  if (typeof value !== 'string') return undefined
  const number = Number(value)
  if (!isSound(number)) return undefined
  const looksOdd = number === 0 || value.charCodeAt(0) <= SPACE || value.charCodeAt(1) > NINE
  return looksOdd && !NUMBER.test(value) ? undefined : number
}

/** What servers write for a figure that went wrong. */
const NO_FIGURES = new Set(['NaN', 'Infinity', '-Infinity'])

/** Text, numbers and booleans as text; '' for anything else, and for figures that went wrong. */
export const readText = (value: unknown): string =>
  typeof value === 'string'
    ? NO_FIGURES.has(value)
      ? ''
      : value
    : (typeof value === 'number' && isSound(value)) || typeof value === 'boolean'
      ? String(value)
      : ''

/** The fields in which an answer may wrap its list. */
const LIST_NAMES = ['records', 'content', 'data', 'list']

/** The rows of a list, bare or wrapped; undefined for anything else. Only records are rows. */
function findList(value: unknown): ServerRecord[] | undefined {
  const wrapper = asRecord(value)
  const list = Array.isArray(value) ? value : LIST_NAMES.map((name) => wrapper[name]).find(Array.isArray)
  return list?.filter((row) => isRecord(row) && !Array.isArray(row))
}

/** The rows of a list, however it is wrapped. What is no list has no rows. */
export const readList = (value: unknown): ServerRecord[] => findList(value) ?? []

/**
 * The rows of what the user holds or has ordered. There an answer that is no list is a failed one: taken for an empty
 * list it would say that the money is gone, or an order, and they would place it again. A successful answer with
 * nothing in it has no rows: that is how some services write an empty list.
 */
export function needList(value: unknown): ServerRecord[] {
  const answer = asRecord(value)
  // With a code the answer is a refusal.
  const isNothing =
    (value ?? null) === null || (!('code' in answer) && LIST_NAMES.some((name) => answer[name] === null))
  const rows = findList(value) ?? (isNothing ? [] : undefined)
  if (!rows) throw new TypeError('Request failed')
  return rows
}

/** The rows of a list that comes bare: for answers where anything wrapped is something else. */
export const readBareList = (value: unknown): ServerRecord[] => (Array.isArray(value) ? readList(value) : [])

/** A record, such as one wallet. Anything else is a failed answer: 0 would be a lie. */
export function needRecord(value: unknown): ServerRecord {
  if (!isRecord(value) || Array.isArray(value)) throw new TypeError('Request failed')
  return value
}

/**
 * What one of our tables has under a word from outside. Asked directly, every table would also know `constructor` and
 * the like.
 */
export const entryOf = <Entry>(table: Readonly<Record<string, Entry>>, word: string): Entry | undefined =>
  Object.hasOwn(table, word) ? table[word] : undefined

/** The value of a JSON text; undefined for any other text. */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text) as unknown
  } catch {
    return undefined
  }
}
