import { readText } from '#/core/answers/readAnswer'

/** The records of this section write yes in four ways. */
export const isSet = (value: unknown): boolean => [true, 1, '1', 'true'].includes(value as never)

export const firstText = (...values: unknown[]): string =>
  values.map(readText).find((text) => text !== '') ?? ''
