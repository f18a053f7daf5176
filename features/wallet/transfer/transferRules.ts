import Big from 'big.js'
import { asRecord } from '#/core/answers/readAnswer'
import type { CoinBalance } from '#/core/balances/wallets'
import { exceeds, notBelowZero, positive, readDecimal } from '#/core/format/amount'

export const transferKinds = ['spot', 'funding', 'futures', 'options', 'earn', 'forex'] as const
export type TransferKind = (typeof transferKinds)[number]
export interface TransferPair {
  from: TransferKind
  to: TransferKind
}

const isKind = (value: unknown): value is TransferKind => transferKinds.includes(value as TransferKind)

/** Forex money comes from the spot wallet and goes back there; between all other wallets money moves freely. */
export const partnersOf = (kind: TransferKind): TransferKind[] =>
  kind === 'forex'
    ? ['spot']
    : transferKinds.filter((other) => other !== kind && (other !== 'forex' || kind === 'spot'))

export const isForexPair = ({ from, to }: TransferPair): boolean => from === 'forex' || to === 'forex'

/** A link may name both wallets. Unless money can move between them, the transfer is from spot to funding. */
export function startPair(from: unknown, to: unknown): TransferPair {
  return isKind(from) && isKind(to) && partnersOf(from).includes(to)
    ? { from, to }
    : { from: 'spot', to: 'funding' }
}

export function startCoin(coin: unknown): string {
  const text = typeof coin === 'string' ? coin.trim() : ''
  return /^[A-Za-z0-9]{1,20}$/.test(text) ? text.toUpperCase() : 'USDT'
}

/** Keeps the wallet on the other side if money can move between the two, else takes the first that allows it. */
export function choose(pair: TransferPair, side: 'from' | 'to', kind: TransferKind): TransferPair {
  const other = side === 'from' ? pair.to : pair.from
  const partners = partnersOf(kind)
  const partner = partners.includes(other) ? other : partners[0]!
  return side === 'from' ? { from: kind, to: partner } : { from: partner, to: kind }
}

export const sheetKinds = (pair: TransferPair, side: 'from' | 'to'): TransferKind[] =>
  side === 'from' ? transferKinds.filter((kind) => kind !== pair.to) : partnersOf(pair.from)

export function futuresWalletPath(coin?: string): string {
  const name = (coin ?? '').trim().toUpperCase()
  return name === 'USDT'
    ? '/tx/futures/wallet/usdt'
    : `/tx/futures/wallet/coin?coin=${encodeURIComponent(name)}`
}

/** Open futures positions hold on to a part of the balance: the server says how much may leave. */
export function capByMaxWithdrawable(balance: Big, answer: unknown): Big {
  const limit = asRecord(answer).maxWithdrawable
  if (balance.lte(0)) return new Big(0)
  if (limit === undefined || limit === null || limit === '') return balance
  const most = Number(limit)
  if (!Number.isFinite(most)) return balance
  return balance.lte(most) ? balance : notBelowZero(readDecimal(limit))
}

export type TransferProblem = 'invalid' | 'overBalance' | 'sameWallet'
export interface TransferCheck {
  amount?: Big
  problem?: TransferProblem
}

export function checkTransfer(typed: string, balance: Big | undefined, pair: TransferPair): TransferCheck {
  const amount = positive(typed)
  if (!amount) return { problem: 'invalid' }
  if (exceeds(amount, balance)) return { amount, problem: 'overBalance' }
  return { amount, problem: pair.from === pair.to ? 'sameWallet' : undefined }
}

/** What the paying wallet holds; for forex only USDT. */
export const coinsToMove = (held: CoinBalance[], pair: TransferPair): CoinBalance[] =>
  isForexPair(pair) ? held.filter(({ coin }) => coin.toUpperCase() === 'USDT') : held
