import type { UserInfo } from '#/core/session/session'

const SHORTEST = 4
export const LONGEST_CODE = 20

/** The code in force; empty while none is set. */
export const antiPhishingCode = (user: UserInfo | null): string =>
  typeof user?.antiPhishingCode === 'string' ? user.antiPhishingCode : ''

/** Any characters will do: the user only has to recognise the code in emails. */
export const isAntiPhishingCode = (code: string): boolean =>
  code.length >= SHORTEST && code.length <= LONGEST_CODE
