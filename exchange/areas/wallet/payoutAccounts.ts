import type { Person } from '../../people.ts'

export interface BankAccount {
  id: number
  bankName: string
  bankAccount: string
  realName: string
  address: string
  swift: string
  iban: string
  routingNumber: string
  country: string
}
export interface PayoutAccount {
  bank?: BankAccount
  /** After a change nothing is paid to it before this. */
  usableFrom: number
  /** The app is told that name, and need not ask for one. */
  tellsName: boolean
  /** Times of wrong codes. */
  wrong: number[]
}

const accounts = new WeakMap<Person, PayoutAccount>()

/** Where a person's sold coins are paid to. The one with an authenticator has had an account for long. */
export function payoutAccountOf(person: Person): PayoutAccount {
  const known = accounts.get(person)
  if (known) return known
  const settled = person.authenticator !== undefined && !person.newcomer
  const account: PayoutAccount = {
    usableFrom: 0,
    tellsName: !settled,
    wrong: [],
    ...(settled && {
      bank: {
        id: 41,
        bankName: 'Harbour Savings Bank',
        bankAccount: '004417820395',
        realName: 'Iris Calder',
        address: '',
        swift: 'HARBGB2L',
        iban: 'GB29HARB60161331926819',
        routingNumber: '20-00-00',
        country: 'United Kingdom',
      },
    }),
  }
  accounts.set(person, account)
  return account
}

/** Whom a person's papers name; nothing until somebody has looked at them. */
export function verifiedNameOf(person: Person): string | undefined {
  if (person.record.realNameStatus !== 2) return undefined
  return person.legalName ?? (person.authenticator ? 'Iris Calder' : 'Dana Marlow')
}
