import { exactNumber, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'

/** The records of this section write yes in four ways. */
export const isSet = (value: unknown): boolean => [true, 1, '1', 'true'].includes(value as never)

export const readCount = (value: unknown): number => Math.trunc(readNumber(value))

export const firstText = (...values: unknown[]): string =>
  values.map(readText).find((text) => text !== '') ?? ''

/**
 * A name or reason in another person's words, on one line. Without line breaks, signs that turn the writing round, and
 * the dot that stands before an order's number, it can't pass for words of the app.
 */
export const readOneLine = (...values: unknown[]): string =>
  firstText(...values)
    .replace(/[\s\p{Cc}\p{Cf}·]+/gu, ' ')
    .trim()

/** Rows of the order list say in three ways whether the user buys. */
export function isPurchase(row: ServerRecord, userId: string | number): boolean {
  if (typeof row.isBuyer === 'boolean') return row.isBuyer
  const buyer = readText(row.buyerId)
  return Number(userId) > 0 && buyer !== '' ? buyer === String(userId) : exactNumber(row.direction) === 2
}

/** MOBILE_MONEY reads Mobile Money. */
export const codeInWords = (code: string): string =>
  code
    .replaceAll('_', ' ')
    .toLowerCase()
    .replace(/(^|\s)\S/g, (first) => first.toUpperCase())
