import Big from 'big.js'
import { randomBytes } from 'node:crypto'

export type Wallet = 'spot' | 'funding' | 'futures' | 'options' | 'earn' | 'margin' | 'forex'
export interface Balance {
  available: Big
  frozen: Big
}
/** One line of a person's wallet log. */
export interface LedgerEntry {
  id: number
  wallet: Wallet
  coin: string
  change: Big
  /** The exchange's own code: SPOT_BUY, Transfer, PAY_SENT. */
  kind: string
  /** Number of the order, transfer or withdrawal that caused it; lines of one movement share it. */
  number: string
  memo: string
  at: number
}
export interface Person {
  id: number
  email: string
  password: string
  /** The fields of /uc/user-info beside id and e-mail. */
  record: Record<string, unknown>
  balances: Record<Wallet, Map<string, Balance>>
  /** In the order written, not of `at`: seeded history has older times. */
  ledger: LedgerEntry[]
  now: () => number
  /** Base32 secret of the authenticator app, while two-factor authentication is on. */
  authenticator?: string
  /** The six-digit payment password, once it is set. */
  payPassword?: string
  locked?: boolean
  /** Whose sub-account this is. */
  master?: Person
  /** Without any seeded history, as after registering. */
  newcomer?: boolean
  /** The name on the papers they sent. */
  legalName?: string
}

export interface People {
  all: Person[]
  add(email: string, password: string, record?: Record<string, unknown>): Person
  byEmail(email: string): Person | undefined
  bySession(token: string): Person | undefined
  /** The tokens of all sessions of a person, oldest first. */
  sessionsOf(person: Person): string[]
  signIn(person: Person): string
  signOut(token: string): void
  endSessions(person: Person): void
}

const wallets: Wallet[] = ['spot', 'funding', 'futures', 'options', 'earn', 'margin', 'forex']

export function openPeople(now: () => number): People {
  const sessions = new Map<string, Person>()
  const all: Person[] = []
  let lastId = 100_000
  return {
    all,
    add(email, password, record = {}) {
      const balances = Object.fromEntries(wallets.map((wallet) => [wallet, new Map()])) as Person['balances']
      const person: Person = { id: ++lastId, email, password, record, balances, ledger: [], now }
      all.push(person)
      return person
    },
    byEmail: (email) => all.find((person) => person.email.toLowerCase() === email.trim().toLowerCase()),
    bySession: (token) => sessions.get(token),
    sessionsOf: (person) => [...sessions].flatMap(([token, owner]) => (owner === person ? [token] : [])),
    signIn(person) {
      // Looks like a JWT, since the app reads from it whose session it is. The exchange compares the whole token.
      const owner = { sub: person.id, ...(person.master && { master_id: person.master.id }) }
      const readable = [{ alg: 'HS256' }, owner].map((part) =>
        Buffer.from(JSON.stringify(part)).toString('base64url'),
      )
      const token = [...readable, randomBytes(24).toString('hex')].join('.')
      sessions.set(token, person)
      person.record.lastLoginTime = now()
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

/** What the wallet log says of a movement. */
export interface Reason {
  kind: string
  number?: string | number
  memo?: string
  /** The time, for seeded history; now when left out. */
  at?: number
}

let entries = 0

/**
 * Adds to what is available; a negative amount takes away. False, and nothing changed, when there is too little. The
 * wallet log gets a line only with a `reason`: seeded balances have none, and some callers use `writeDown` themselves.
 */
export function move(
  person: Person,
  wallet: Wallet,
  coin: string,
  amount: Big | string | number,
  reason?: Reason,
): boolean {
  const held = balanceOf(person, wallet, coin)
  const left = held.available.plus(amount)
  if (left.lt(0)) return false
  held.available = left
  if (reason) writeDown(person, wallet, coin, amount, reason)
  return true
}

/** Writes a line of the wallet log alone, for money that moves in another way, such as with `freeze`. */
export function writeDown(
  person: Person,
  wallet: Wallet,
  coin: string,
  change: Big | string | number,
  { kind, number = '', memo = '', at = person.now() }: Reason,
): void {
  const id = 5_000_000 + ++entries
  person.ledger.push({
    id,
    wallet,
    coin,
    change: new Big(change),
    kind,
    number: String(number) || `L${id}`,
    memo,
    at,
  })
}

/** Puts a part of what is available aside for an order; a negative amount gives it back. */
export function freeze(person: Person, wallet: Wallet, coin: string, amount: Big | string | number): boolean {
  const held = balanceOf(person, wallet, coin)
  if (held.available.minus(amount).lt(0) || held.frozen.plus(amount).lt(0)) return false
  held.available = held.available.minus(amount)
  held.frozen = held.frozen.plus(amount)
  return true
}
