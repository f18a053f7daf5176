import { exactNumber, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'

/** The records of this section write yes in four ways. */
export const isSet = (value: unknown): boolean => [true, 1, '1', 'true'].includes(value as never)

export const readCount = (value: unknown): number => Math.trunc(readNumber(value))

export const firstText = (...values: unknown[]): string =>
  values.map(readText).find((text) => text !== '') ?? ''

/**
 * What another user has written, for a line among the app's own. With line breaks it could pass for words of the app, and
 * with signs that turn the writing round a number would be shown another way than it is copied.
 */
export const readOneLine = (...values: unknown[]): string =>
  firstText(...values)
    .replace(/[\u061C\u200E\u200F\u202A-\u202E\u2066-\u2069]/g, '')
    .replace(/[\s\p{Cc}]+/gu, ' ')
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
