import { isAuthenticatorCode } from '../../authenticator.ts'
import { refuse, type Exchange } from '../../exchange.ts'
import { mailOf } from '../../mail.ts'
import type { Person } from '../../people.ts'

/** What a mailed code is good for: `purpose` and the fields of that one operation. */
export type Bound = Record<string, string | undefined>
interface Codes {
  emailCode?: string | undefined
  totpCode?: string | undefined
}

const purposeOf = (bound: Bound) =>
  Object.entries(bound)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => `${name}=${value}`)
    .sort()
    .join('&')

export function sendOutflowCode(exchange: Exchange, person: Person, bound: Bound) {
  if (!person.email) return { emailMissing: true }
  mailOf(exchange).sendCode(purposeOf(bound), person.email)
  return { sent: true }
}

const MOST_WRONG_CODES = 5
const wrongCodes = new WeakMap<Person, number[]>()

/**
 * Lets money leave only for somebody who holds the code that was mailed for exactly this operation, and the
 * authenticator's where there is one. The mailed code is used up.
 */
export function demandOutflowCodes(
  exchange: Exchange,
  person: Person,
  bound: Bound,
  { emailCode, totpCode }: Codes,
): void {
  if (!person.email) throw refuse(400, 'Add an email address first', { emailMissing: true })
  if (person.record.mustUseAuthenticator === true && !person.authenticator)
    throw refuse(400, 'Two-factor authentication is required', { require2faForWithdraw: true })
  if (!emailCode) throw refuse(400, 'Enter the code we emailed you', { emailOtpRequired: true })

  const now = exchange.now()
  const wrong = (wrongCodes.get(person) ?? []).filter((at) => at > now - 60_000)
  if (wrong.length >= MOST_WRONG_CODES) throw refuse(429, 'Too many requests')
  const miss = () => wrongCodes.set(person, [...wrong, now])

  const purpose = purposeOf(bound)
  if (!mailOf(exchange).isCode(purpose, person.email, emailCode)) {
    miss()
    throw refuse(400, 'This email code is wrong or has expired', { emailOtpRequired: true })
  }
  if (person.authenticator && !isAuthenticatorCode(person.authenticator, now, totpCode)) {
    miss()
    throw refuse(500, 'Incorrect authenticator code')
  }
  mailOf(exchange).takeCode(purpose, person.email, emailCode)
}
