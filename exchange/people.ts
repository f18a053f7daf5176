import Big from 'big.js'
import { randomBytes } from 'node:crypto'

export type Wallet = 'spot' | 'funding' | 'futures' | 'options' | 'earn' | 'margin' | 'forex'
export interface Balance {
  available: Big
  frozen: Big
}
export interface Person {
  id: number
  email: string
  password: string
  /** The fields of /uc/user-info beside id and e-mail. */
  record: Record<string, unknown>
  balances: Record<Wallet, Map<string, Balance>>
  /** Base32 secret of the authenticator app, while two-factor authentication is on. */
  authenticator?: string
  locked?: boolean
}

export interface People {
  all: Person[]
  add(email: string, password: string, record?: Record<string, unknown>): Person
  byEmail(email: string): Person | undefined
  bySession(token: string): Person | undefined
  signIn(person: Person): string
  signOut(token: string): void
  endSessions(person: Person): void
}

const wallets: Wallet[] = ['spot', 'funding', 'futures', 'options', 'earn', 'margin', 'forex']

export function openPeople(): People {
  const sessions = new Map<string, Person>()
  const all: Person[] = []
  return {
    all,
    add(email, password, record = {}) {
      const balances = Object.fromEntries(wallets.map((wallet) => [wallet, new Map()])) as Person['balances']
      const person: Person = { id: 100001 + all.length, email, password, record, balances }
      all.push(person)
      return person
    },
    byEmail: (email) => all.find((person) => person.email.toLowerCase() === email.trim().toLowerCase()),
    bySession: (token) => sessions.get(token),
    signIn(person) {
      const token = randomBytes(24).toString('hex')
      sessions.set(token, person)
      return token
    },
    signOut: (token) => void sessions.delete(token),
    endSessions: (person) => sessions.forEach((owner, token) => owner === person && sessions.delete(token)),
  }
}

export function balanceOf(person: Person, wallet: Wallet, coin: string): Balance {
  const held = person.balances[wallet].get(coin) ?? { available: new Big(0), frozen: new Big(0) }
  person.balances[wallet].set(coin, held)
  return held
}

/** Adds to what is available; a negative amount takes away. False, and nothing changed, when there is too little. */
export function move(person: Person, wallet: Wallet, coin: string, amount: Big | string | number): boolean {
  const held = balanceOf(person, wallet, coin)
  const left = held.available.plus(amount)
  if (left.lt(0)) return false
  held.available = left
  return true
}

/** Puts a part of what is available aside for an order; a negative amount gives it back. */
export function freeze(person: Person, wallet: Wallet, coin: string, amount: Big | string | number): boolean {
  const held = balanceOf(person, wallet, coin)
  if (held.available.minus(amount).lt(0) || held.frozen.plus(amount).lt(0)) return false
  held.available = held.available.minus(amount)
  held.frozen = held.frozen.plus(amount)
  return true
}
