/*
 * Shows and replaces the payout account that a person's record holds. Sending a code and saving
 * both begin with the same check for a security factor and a lock. Saving then verifies the codes,
 * the required fields and the name, in that order, and writes to the record after all of them have
 * passed. The saved account and its waiting time are what a fiat sale checks later.
 */
import { isAuthenticatorCode } from '../../authenticator.ts'
import { refuse, type Exchange } from '../../exchange.ts'
import { mailOf } from '../../mail.ts'
import type { Person } from '../../people.ts'
import { payoutAccountOf, verifiedNameOf } from './payoutAccounts.ts'

/**
 * Sending, checking and taking a code have to pass this same text.
 */
const PURPOSE = 'to save a payout account'
const MOST_WRONG_CODES = 5
const LOCKED_MS = 15 * 60_000
const COOLING_MS = 24 * 3_600_000
const fields = ['realName', 'bankName', 'bankAccount', 'address', 'swift', 'iban', 'routingNumber', 'country']
/**
 * Makes names comparable despite case and spacing: '  Anna   LEE ' becomes 'anna lee'.
 */
const plainName = (name: string) => name.trim().toLowerCase().replace(/\s+/g, ' ')

/** The one bank account that a person is paid to. Whoever changes it has to prove who they are. */
export default function bankAccount(exchange: Exchange): void {
  const { people, demo } = exchange
  const mail = mailOf(exchange)

  // Throws unless the person has an email or an authenticator and is not locked out. It returns
  // nothing, so callers run it before they do anything else.
  function demandFactor(person: Person): void {
    if (!person.email && !person.authenticator)
      throw refuse(400, 'Add a security factor first', { reasonCode: 'ADD_SECURITY_FACTOR' })
    // The fifth latest wrong code decides, and with fewer than five this is undefined. Wrong codes
    // at minutes 0, 1, 2, 3 and 4 lock until minute 15. Another wrong one at minute 15 makes
    // minute 1 the fifth latest, which locks until minute 16.
    const first = payoutAccountOf(person).wrong.at(-MOST_WRONG_CODES)
    if (first !== undefined && first > exchange.now() - LOCKED_MS)
      throw refuse(423, 'Locked', { reasonCode: 'STEP_UP_LOCKED', retryAfter: first + LOCKED_MS })
  }

  exchange.get('/uc/bankcard/detail', { session: 'needed' }, ({ person }) => {
    const { bank, usableFrom, tellsName } = payoutAccountOf(person)
    const verifiedName = verifiedNameOf(person)
    return {
      hasset: bank ? '1' : '0',
      bankcard: bank ?? null,
      nameLocked: tellsName && verifiedName !== undefined,
      verifiedName: verifiedName ?? null,
      payoutUsableFrom: usableFrom,
      payoutCooling: usableFrom > exchange.now(),
    }
  })

  exchange.post('/uc/bankcard/send-otp', { session: 'needed' }, ({ person }) => {
    demandFactor(person)
    if (person.email) mail.sendCode(PURPOSE, person.email)
    return { sent: person.email !== '', need2fa: person.authenticator !== undefined }
  })

  exchange.post(
    '/uc/bankcard/save',
    { session: 'needed', form: [...fields, 'emailCode?', 'totpCode?'] },
    ({ person, form: { emailCode, totpCode, ...given } }) => {
      demandFactor(person)
      const held = payoutAccountOf(person)
      const need2fa = person.authenticator !== undefined
      // A missing code is refused here without being counted as a wrong one.
      if ((person.email && !emailCode) || (need2fa && !totpCode))
        throw refuse(400, 'Verification needed', { reasonCode: 'STEP_UP_REQUIRED', need2fa })
      // Every factor that the person has must be right; one that they lack counts as passed.
      const right =
        (!person.email || mail.isCode(PURPOSE, person.email, emailCode)) &&
        (!need2fa || isAuthenticatorCode(person.authenticator!, exchange.now(), totpCode))
      if (!right) {
        held.wrong.push(exchange.now())
        throw refuse(400, 'Wrong code', { reasonCode: 'STEP_UP_INVALID' })
      }
      const { realName = '', bankName = '', bankAccount = '' } = given
      if (!realName || !bankName || !bankAccount) throw refuse(400, 'Name, bank and number are needed')
      const verifiedName = verifiedNameOf(person)
      // The name is compared only when a verified one exists.
      if (verifiedName !== undefined && plainName(realName) !== plainName(verifiedName))
        throw refuse(400, 'Another name', { reasonCode: 'NAME_MISMATCH' })
      // This comes after the name checks, so a refusal there neither takes the code nor clears the
      // wrong attempts.
      mail.takeCode(PURPOSE, person.email, emailCode)
      held.wrong = []
      // Each save starts a new wait of 24 hours, during which a sale to the account is refused.
      held.usableFrom = exchange.now() + COOLING_MS
      // The first account gets id 41 and the next 42. A sale has to name the current id, so one
      // prepared for the earlier account no longer matches.
      held.bank = { ...(given as unknown as NonNullable<typeof held.bank>), id: (held.bank?.id ?? 40) + 1 }
    },
  )

  /** Lets nothing be paid to the account before `usableFrom`, as after a change: { usableFrom, email? }. */
  exchange.control('payout-usable-from', ({ usableFrom, email = demo.email }) => {
    payoutAccountOf(people.byEmail(String(email)) ?? demo).usableFrom = Number(usableFrom)
  })
}
