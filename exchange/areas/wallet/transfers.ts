/*
 * Moves a coin between two wallets of one person. The route checks the wallet names and the
 * futures limit, then `pass` debits one wallet and credits the other under a shared number.
 */
import type Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { move, type Person, type Wallet } from '../../people.ts'
import { readSum } from '../../sums.ts'

/**
 * Wallets that a request may name. Margin and forex have a segment below but are refused here.
 */
const wallets: Wallet[] = ['spot', 'funding', 'futures', 'options', 'earn']

/** Names of the wallets in a transfer's number: `transfer:spot2fund:1001`. */
const segments: Record<Wallet, string> = {
  spot: 'spot',
  funding: 'fund',
  futures: 'swap',
  options: 'option',
  earn: 'earn',
  margin: 'margin',
  forex: 'forex',
}
/**
 * Counts across all people and exchanges of the process. A refused transfer uses up a number too,
 * so gaps are normal.
 */
let passed = 1000

/** Money between a person's own wallets. */
export default function transfers(exchange: Exchange): void {
  exchange.post(
    '/uc/v2/asset/changev3',
    { session: 'needed', form: ['currency_id', 'currency_name', 'from_field', 'to_field', 'amount'] },
    ({ person, form }) => {
      const [from, to] = [readWallet(form.from_field), readWallet(form.to_field)]
      if (from === to) throw refuse(500, 'Source and destination are the same')
      const [coin, amount] = [form.currency_name!, readSum(form.amount)]
      if (from === 'futures' && amount.gt(exchange.futures.withdrawable(person, coin)))
        throw refuse(500, 'Insufficient balance')
      pass(person, from, to, coin, amount)
    },
  )
}

export function pass(person: Person, from: Wallet, to: Wallet, coin: string, amount: Big): void {
  const reason = { kind: 'Transfer', number: `transfer:${segments[from]}2${segments[to]}:${++passed}` }
  // The debit must succeed before the credit, or coins would appear from nowhere.
  if (!move(person, from, coin, amount.times(-1), reason)) throw refuse(500, 'Insufficient balance')
  move(person, to, coin, amount, reason)
}

function readWallet(name: string | undefined): Wallet {
  if (!wallets.includes(name as Wallet)) throw refuse(400, `wallet "${name}" is not known`)
  return name as Wallet
}
