import { exactNumber, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'

/** The records of this section write yes in four ways. */
export const isSet = (value: unknown): boolean => [true, 1, '1', 'true'].includes(value as never)

export const readCount = (value: unknown): number => Math.trunc(readNumber(value))

export const firstText = (...values: unknown[]): string =>
  values.map(readText).find((text) => text !== '') ?? ''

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
