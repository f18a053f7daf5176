import type { UserInfo } from '#/core/session/session'

/** The code in force, which all e-mails of the exchange carry; empty while none is set. */
export const antiPhishingCode = (user: UserInfo | null): string =>
  typeof user?.antiPhishingCode === 'string' ? user.antiPhishingCode : ''
