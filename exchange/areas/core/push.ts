/*
 * Maps a phone's token to the email of one account: registering the same token again hands the
 * phone to the newer account, and unregistering a token that is not there changes nothing.
 */
import { refuse, type Exchange } from '../../exchange.ts'

/** Which phones get whose notifications: one account a phone. */
export default function push(exchange: Exchange): void {
  const phones = new Map<string, string>()

  exchange.post(
    '/uc/push/register',
    { session: 'needed', form: ['token', 'platform'] },
    ({ person, form }) => {
      if (form.platform !== 'android') throw refuse(400, `platform "${form.platform}" is not known`)
      phones.set(form.token!, person.email)
    },
  )
  exchange.post('/uc/push/unregister', { session: 'optional', form: ['token'] }, ({ form }) => {
    phones.delete(form.token!)
  })
  exchange.control('push-phones', () => Object.fromEntries(phones))
}
