import type { Person } from '../../people.ts'

export interface SavedAddress {
  id: number
  /** A coin, with its network behind it where there are several: USDT(TRC20). */
  coin: string
  address: string
  notes: string
}

const books = new WeakMap<Person, SavedAddress[]>()

/** A person's address book. */
export function addressBookOf(person: Person): SavedAddress[] {
  const book = books.get(person) ?? (person.master || person.newcomer ? [] : remembered())
  books.set(person, book)
  return book
}

const remembered = (): SavedAddress[] => [
  { id: 1, coin: 'BTC', address: 'bc1q4c8m2x7k0w5t9s3r6d1h4j7n0p2v5y8z3f6g9a', notes: 'Cold wallet' },
  { id: 2, coin: 'USDT(TRC20)', address: 'TYs4qPx9Ld2Vn7Rk3Wm8Jb5Hf6Gc1Ze4Ut', notes: 'Savings' },
  { id: 3, coin: 'USDT(ERC20)', address: '0x3C7a1E9b5D2f8046Ac1B7d9E3f5A8c2D4e6F0b19', notes: '' },
]
