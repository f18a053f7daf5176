/*
 * Lets people list, save, delete and choose among their own payment accounts, and lets tests add
 * or judge one. Routes that take an id look it up among the caller's methods only. The records in
 * `p2p.methods` are the same objects that ads and orders point to, so an edit shows there at once,
 * and a deletion has to be carried through to the ads. Changing where the money goes sends a
 * method back to review.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { filesOf } from '../../files.ts'
import type { Person } from '../../people.ts'
import { p2pOf } from './p2pEngine.ts'
import type { PaymentMethod } from './p2pRecords.ts'
import { newMethod } from './p2pTraders.ts'

/**
 * A change to one of these means that money would go to another account. `as const` keeps the
 * names usable as keys of a method.
 */
const details = [
  'accountName',
  'accountNumber',
  'bankName',
  'bankBranch',
  'swiftCode',
  'routingNumber',
] as const
/**
 * What a save may write from the form as it stands. A new `label` alone doesn't lead to a new
 * review.
 */
const texts = [...details, 'label', 'qrCodeUrl'] as const

/** A person's own accounts, to which the others pay the money of a trade. */
export default function paymentMethods(exchange: Exchange): void {
  const p2p = p2pOf(exchange)
  const files = filesOf(exchange)
  const own = (person: Person) => p2p.methods.filter(({ owner }) => owner === person)
  // Somebody else's number gets the same 404 as one that doesn't exist.
  function find(person: Person, id: string | undefined): PaymentMethod {
    const method = own(person).find((one) => String(one.id) === id)
    if (!method) throw refuse(404, 'Payment method not found')
    return method
  }

  // `owner` is taken out because it is the whole person, not just a number.
  exchange.get('/uc/p2p/payment-methods', { session: 'needed' }, ({ person }) =>
    own(person).map(({ owner: _owner, changedAt: _changedAt, isDefault, ...method }) => ({
      ...method,
      isDefault: isDefault ? '1' : 0,
      status: 1,
    })),
  )

  exchange.post(
    '/uc/p2p/payment-methods/save',
    { session: 'needed', form: ['methodType', 'currency', 'id?', ...texts.map((name) => `${name}?`)] },
    ({ person, form }) => {
      const now = exchange.now()
      const method = form.id ? find(person, form.id) : newMethod(p2p, person, now, {})
      // Stands before the first write, so a refused method keeps its details. A new one starts as
      // PENDING and passes.
      if (['REJECTED', 'BLOCKED'].includes(method.adminStatus))
        throw refuse(500, 'The details of this payment method can no longer be changed')
      // What isn't sent stays, an empty text takes away.
      const given = texts.filter((name) => form[name] !== undefined)
      // Has to be worked out before the loop below overwrites the old values. Sending only another
      // `label` leaves an approved method approved; sending another `accountNumber` makes it
      // PENDING with a new `changedAt`.
      const isOtherAccount =
        method.methodType !== form.methodType ||
        [...details, 'qrCodeUrl' as const].some((name) => given.includes(name) && form[name] !== method[name])
      for (const name of given) method[name] = form[name]!
      method.methodType = form.methodType!
      method.currency = form.currency!
      if (!method.accountName) throw refuse(400, 'Account name is required')
      if (isOtherAccount) Object.assign(method, { adminStatus: 'PENDING', changedAt: now })
      if (!form.id) {
        // Counted before the push, otherwise the first method would find itself and never become
        // the default.
        method.isDefault = own(person).length === 0
        p2p.methods.push(method)
      }
      // The record kept under the method's number follows `qrCodeUrl`: replaced when that names a
      // stored file, removed when it is empty or unknown.
      const picture = files.stored.get(method.qrCodeUrl)
      if (picture) files.records.set(`p2p-qr/${method.id}`, picture)
      else files.records.delete(`p2p-qr/${method.id}`)
      return { id: method.id }
    },
  )
  exchange.post('/uc/p2p/payment-methods/delete', { session: 'needed', form: ['id'] }, ({ person, form }) => {
    const method = find(person, form.id)
    // Orders that have ended don't hold a method back; they keep their own reference to it.
    if (p2p.orders.some((order) => order.payTo?.method === method && p2p.isOpen(order)))
      throw refuse(500, 'This payment method is used by an open order')
    p2p.methods.splice(p2p.methods.indexOf(method), 1)
    // Ads have lists of their own, so taking the method out of `p2p.methods` alone would leave it
    // on offer.
    for (const ad of p2p.ads) ad.methods = ad.methods.filter((one) => one !== method)
  })
  exchange.post(
    '/uc/p2p/payment-methods/set-default',
    { session: 'needed', form: ['id'] },
    ({ person, form }) => {
      const chosen = find(person, form.id)
      for (const method of own(person)) method.isDefault = method === chosen
    },
  )

  /** Staff look at a method; the last one that was saved when no number is given. */
  exchange.control(
    'review-method',
    ({ email = exchange.demo.email, id, status = 'APPROVED', reason = '' }) => {
      const mine = own(exchange.people.byEmail(String(email))!)
      const method = mine.find((one) => one.id === id) ?? mine.at(-1)
      if (!method) throw new Error(`${String(email)} has no payment method`)
      Object.assign(method, { adminStatus: status, blockedReason: reason })
      return method.id
    },
  )
  /** Adds a method that is approved already. */
  exchange.control('add-method', ({ email = exchange.demo.email, ...fields }) => {
    const person = exchange.people.byEmail(String(email))!
    const method = newMethod(p2p, person, exchange.now(), {
      accountName: 'Dana Moreau',
      accountNumber: '5502 1180 4471',
      bankName: 'Northgate Bank',
      adminStatus: 'APPROVED',
      isDefault: own(person).length === 0,
      ...fields,
    })
    p2p.methods.push(method)
    return method.id
  })
}
