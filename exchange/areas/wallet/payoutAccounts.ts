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
  /** After a change, nothing is paid to the account before this time. */
  usableFrom: number
  /** The app is told the verified name, and need not ask for one. */
  tellsName: boolean
  /** Times of wrong codes. */
  wrong: number[]
}

const accounts = new WeakMap<Person, PayoutAccount>()

/** The bank account that a person's sales are paid to. People with an authenticator saved theirs long ago. */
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

/** The name on a person's identity papers; undefined until these are verified. */
export function verifiedNameOf(person: Person): string | undefined {
  if (person.record.realNameStatus !== 2) return undefined
  return person.legalName ?? (person.authenticator ? 'Iris Calder' : 'Dana Marlow')
}
