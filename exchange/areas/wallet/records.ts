import type { Exchange } from '../../exchange.ts'
import type { Person } from '../../people.ts'

interface Passage {
  person: Person
  id: string
  coin: string
  network: string
  amount: string
  hash: string
  /** When it was seen, in milliseconds. */
  at: number
}
export interface Deposit extends Passage {
  confirmations: number
  required: number
}
export interface Withdrawal extends Passage {
  address: string
  status: number
  fee: string
}
interface Records {
  deposits: Deposit[]
  withdrawals: Withdrawal[]
}

const all = new WeakMap<Exchange, Records>()

/** Deposits and withdrawals. Each has a list of its own, and stands in the wallet history again. */
export function recordsOf(exchange: Exchange): Records {
  const records = all.get(exchange) ?? { deposits: [], withdrawals: [] }
  all.set(exchange, records)
  return records
}

/** A made-up transaction hash. */
export const newHash = ({ random }: Exchange) =>
  `0x${Array.from({ length: 8 }, () =>
    Math.floor(random() * 2 ** 32)
      .toString(16)
      .padStart(8, '0'),
  ).join('')}`
