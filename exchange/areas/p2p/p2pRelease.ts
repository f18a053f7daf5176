/*
 * Two routes share one step-up. The seller's order is fetched through `p2p.running`, the kind of
 * code is chosen from what the person has, and only a right code leads on to `p2p.complete`.
 * People without an authenticator first call the second route, which mails the code that the first
 * one takes.
 */
import { isAuthenticatorCode } from '../../authenticator.ts'
import { refuse, type Exchange } from '../../exchange.ts'
import { mailOf } from '../../mail.ts'
import type { Person } from '../../people.ts'
import { p2pOf } from './p2pEngine.ts'
import { orderFields } from './p2pOrders.ts'
import type { Order } from './p2pRecords.ts'

/** The seller lets go of the coins, with a code: of the authenticator, or mailed to those who have none. */
export default function p2pRelease(exchange: Exchange): void {
  const p2p = p2pOf(exchange)
  const mail = mailOf(exchange)
  // Sending and taking a code must build the same text, or a mailed code is not found again. The
  // order's number in it ties a code to one order.
  const purpose = ({ number }: Order) => `to release ${number}`
  // Only an explicit `false` counts as unverified; a record without `emailVerified` passes.
  const hasMail = ({ email, record }: Person) => email !== '' && record.emailVerified !== false
  const needsFactor = () =>
    refuse(403, 'Add an authenticator or a verified email first', { addSecurityFactor: true })

  exchange.post(
    '/uc/p2p/confirm-receive-money',
    { session: 'needed', form: [...orderFields, 'totpCode?', 'emailCode?'] },
    ({ person, form }) => {
      const order = p2p.running(person, form, 1, 'seller')
      const { authenticator, email } = person
      const method = authenticator ? 'TOTP' : 'EMAIL_OTP'
      const ask = (message: string) => refuse(403, message, { stepUpRequired: true, method })
      // Comes before the code is read, because somebody with neither factor could not get a code
      // by asking again.
      if (!authenticator && !hasMail(person)) throw needsFactor()
      const code = authenticator ? form.totpCode : form.emailCode
      if (code === undefined) throw ask('Confirm with a code')
      const isRight = authenticator
        ? isAuthenticatorCode(authenticator, exchange.now(), code)
        : mail.takeCode(purpose(order), email, code)
      if (!isRight) throw ask('The code is wrong or has expired')
      p2p.complete(order, person)
      p2p.say(order, 'The seller has released the crypto.')
    },
  )
  exchange.post('/uc/p2p/send-release-otp', { session: 'needed', form: orderFields }, ({ person, form }) => {
    const order = p2p.running(person, form, 1, 'seller')
    if (!hasMail(person)) throw needsFactor()
    mail.sendCode(purpose(order), person.email)
  })
}
