import { isAuthenticatorCode } from '../../authenticator.ts'
import { refuse, type Exchange } from '../../exchange.ts'
import { mailOf } from '../../mail.ts'
import type { Person } from '../../people.ts'

/** The purpose of the codes that /uc/send-action-code mails: each confirms any one action. */
const PURPOSE = 'to confirm an action'
const AGAIN_AFTER_MS = 30_000
/** When each person's last unused code was mailed. */
const mailed = new WeakMap<Person, number>()

export function mailActionCode(exchange: Exchange, person: Person): void {
  if (!person.email) throw refuse(500, 'Your account has no email address')
  if (exchange.now() - (mailed.get(person) ?? 0) < AGAIN_AFTER_MS)
    throw refuse(429, 'A code was sent a moment ago. Please wait.')
  mailOf(exchange).sendCode(PURPOSE, person.email)
  mailed.set(person, exchange.now())
}

/** Refuses a mailed code that is missing, wrong or used up. */
export function needMailedCode(exchange: Exchange, person: Person, code: string | undefined): void {
  if (!mailOf(exchange).takeCode(PURPOSE, person.email, code))
    throw refuse(500, 'The verification code is wrong or has expired')
  mailed.delete(person)
}

/** Refuses a wrong code of the authenticator app, and any code from people who have none. */
export function needAuthenticator(exchange: Exchange, person: Person, code: string | undefined): void {
  if (!person.authenticator) {
    if (code !== undefined) throw refuse(400, 'An authenticator code came for an account without one')
  } else if (!isAuthenticatorCode(person.authenticator, exchange.now(), code))
    throw refuse(500, 'Incorrect 2FA code')
}

/** Demands the authenticator's code, or a mailed one from people without an authenticator. */
export function needEither(
  exchange: Exchange,
  person: Person,
  { totpCode, code }: { totpCode?: string; code?: string },
): void {
  if (totpCode !== undefined && code !== undefined) throw refuse(400, 'One code is enough')
  if (person.authenticator) needAuthenticator(exchange, person, totpCode)
  else needMailedCode(exchange, person, code)
}
