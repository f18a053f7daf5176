import { randomBytes } from 'node:crypto'
import qrcode from 'qrcode-generator'
import { isAuthenticatorCode } from '../../authenticator.ts'
import { refuse, type Exchange } from '../../exchange.ts'
import type { Person } from '../../people.ts'
import { mailActionCode, needAuthenticator, needEither } from './secondFactor.ts'

/** What guards an account (authenticator, passwords, anti-phishing code), and closing it. */
export default function credentials(exchange: Exchange): void {
  const { people } = exchange
  /** Secrets handed out, until a code proves that an authenticator app has them. */
  const offered = new Map<Person, string>()

  exchange.get('/uc/google/send-code', { session: 'needed' }, ({ person }) => {
    if (person.authenticator) throw refuse(500, 'Two-factor authentication is on already')
    const secret = newSecret()
    offered.set(person, secret)
    const code = qrcode(0, 'M')
    code.addData(`otpauth://totp/Norvanta:${person.email}?secret=${secret}&issuer=Norvanta`)
    code.make()
    return { secret, qrImage: code.createDataURL(5, 0) }
  })
  exchange.post('/uc/google/bind-code', { session: 'needed', form: ['code'] }, ({ person, form }) => {
    const secret = offered.get(person)
    if (!secret || !isAuthenticatorCode(secret, exchange.now(), form.code))
      throw refuse(500, 'Incorrect verification code')
    offered.delete(person)
    person.authenticator = secret
    person.record.googleState = 1
  })
  exchange.post('/uc/google/unbind-code', { session: 'needed', form: ['code'] }, ({ person, form }) => {
    if (!person.authenticator) throw refuse(500, 'Two-factor authentication is off')
    needAuthenticator(exchange, person, form.code)
    delete person.authenticator
    person.record.googleState = 0
  })

  exchange.post(
    '/uc/update-password',
    { session: 'needed', form: ['oldPassword', 'newPassword', 'totpCode?'] },
    ({ person, form: { oldPassword, newPassword, totpCode } }) => {
      if (person.password !== oldPassword) throw refuse(500, 'The current password is wrong')
      if (newPassword!.length < 6) throw refuse(500, 'The password is too short')
      needAuthenticator(exchange, person, totpCode)
      person.password = newPassword!
      people.endSessions(person)
    },
  )

  exchange.post('/uc/send-action-code', { session: 'needed' }, ({ person }) =>
    mailActionCode(exchange, person),
  )
  exchange.get('/uc/has-set-pay-password', { session: 'needed' }, ({ person }) =>
    person.payPassword ? 'hasSetPayPwd' : 'noSetPayPwd',
  )
  exchange.post(
    '/uc/update-pay-password',
    { session: 'needed', form: ['tradePassword', 'oldPassword?', 'totpCode?', 'code?'] },
    ({ person, form }) => {
      if (!/^\d{6}$/.test(form.tradePassword!)) throw refuse(400, 'The payment password is not six digits')
      if (form.oldPassword !== person.payPassword) throw refuse(500, 'The current payment password is wrong')
      needEither(exchange, person, form)
      person.payPassword = form.tradePassword!
      person.record.tradePassword = 'set'
    },
  )

  exchange.post('/uc/update-anti-phishing', { session: 'needed', form: ['code'] }, ({ person, form }) => {
    if (!/^\S.{2,18}\S$/.test(form.code!)) throw refuse(400, 'The code is not 4 to 20 characters long')
    person.record.antiPhishingCode = form.code
  })
  exchange.post(
    '/uc/account/deactivate',
    { session: 'needed', form: ['totpCode?', 'code?'] },
    ({ person, form }) => {
      needEither(exchange, person, form)
      people.endSessions(person)
      people.all.splice(people.all.indexOf(person), 1)
    },
  )
}

/** Base32, as authenticator apps take it. */
const newSecret = () =>
  Array.from(randomBytes(16), (byte) => 'ABCDEFGHIJKLMNOPQRSTUVWXYZ234567'[byte % 32]).join('')
