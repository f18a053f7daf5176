/*
 * Turns the user record and the trade-PIN state into a row of checks, then boils such a row down
 * to a count and a rounded percentage.
 */
import { readText } from '#/core/answers/readAnswer'
import { hasTwoFactor, type UserInfo } from '#/core/session/session'
import type { TextKey } from '#/core/texts/i18n'
import { antiPhishingCode } from '#/features/account/antiPhishingCode'

/** `holds` is undefined until it is known. */
interface SecurityCheck {
  key: string
  label: TextKey
  holds: boolean | undefined
}

/** What keeps an account safe, in the order of the security page's chips. */
export function securityChecks(user: UserInfo | null, tradePin: boolean | undefined): SecurityCheck[] {
  // The password entry is fixed at true, so the score never falls below 1 of 6, which rounds to 17
  // percent. An undefined trade PIN is passed on as unknown.
  return [
    { key: 'password', label: 'account.profile.password', holds: true },
    { key: 'email', label: 'account.profile.email', holds: readText(user?.email) !== '' },
    { key: 'phone', label: 'account.profile.phone', holds: readText(user?.mobilePhone) !== '' },
    { key: 'twoFa', label: 'account.profile.twoFa', holds: hasTwoFactor(user) },
    { key: 'tradePin', label: 'account.profile.tradePin', holds: tradePin },
    { key: 'antiPhishing', label: 'account.profile.antiPhishingCode', holds: antiPhishingCode(user) !== '' },
  ]
}

/**
 * An unknown check counts as not done yet stays in the total. The list must not be empty, as 0 / 0
 * would make the percentage NaN.
 */
export function securityScore(checks: SecurityCheck[]) {
  const done = checks.filter(({ holds }) => holds).length
  return { done, total: checks.length, percent: Math.round((done / checks.length) * 100) }
}
