import { refuse, type Exchange } from '../../exchange.ts'
import { mailOf } from '../../mail.ts'

/** A person's e-mail address and phone number. An account without an e-mail has an empty one. */
export default function contacts(exchange: Exchange): void {
  const { people } = exchange
  const mail = mailOf(exchange)

  exchange.post('/uc/reg/email/code', { session: 'needed', form: ['email'] }, ({ person, form }) => {
    if (person.email) throw refuse(500, 'Your account has an email address already')
    if (people.byEmail(form.email!)) throw refuse(502, 'This email is already registered.')
    mail.sendCode('to bind this address', form.email!)
  })
  exchange.post('/uc/bind-email', { session: 'needed', form: ['email', 'code'] }, ({ person, form }) => {
    if (person.email) throw refuse(500, 'Your account has an email address already')
    if (!mail.takeCode('to bind this address', form.email!, form.code))
      throw refuse(500, 'The verification code is wrong or has expired')
    person.email = form.email!
  })

  const number = ({ countryCode = '', phone = '' }: Record<string, string>) => {
    if (!/^\+\d{1,3}$/.test(countryCode) || !/^\d{6,14}$/.test(phone))
      throw refuse(400, `"${countryCode} ${phone}" is no phone number`)
    return countryCode + phone
  }
  exchange.post(
    '/uc/send-phone-code',
    { session: 'needed', form: ['countryCode', 'phone'] },
    ({ person, form }) => mail.sendCode(`to link this phone to ${person.id}`, number(form)),
  )
  exchange.post(
    '/uc/bind-phone',
    { session: 'needed', form: ['countryCode', 'phone', 'code'] },
    ({ person, form }) => {
      if (!mail.takeCode(`to link this phone to ${person.id}`, number(form), form.code))
        throw refuse(500, 'The verification code is wrong or has expired')
      person.record.mobilePhone = number(form)
    },
  )
}
