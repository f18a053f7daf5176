import Big from 'big.js'
import { readBareList, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { readDecimal } from '#/core/format/amount'

export const SUB_RIGHTS = [
  { key: 'canTrade', name: 'Trade' },
  { key: 'canWithdraw', name: 'Withdraw' },
  { key: 'canDeposit', name: 'Deposit' },
] as const
export type SubRight = (typeof SUB_RIGHTS)[number]['key']
export type SubRights = Record<SubRight, boolean>

export interface SubAccount {
  id: string
  isRemoved: boolean
  rights: SubRights
  /** Available balances by coin, in capitals; undefined when the exchange did not say. */
  balances: ReadonlyMap<string, Big> | undefined
}

const REMOVED = -1

export function readSubAccount(row: ServerRecord): SubAccount {
  const isAllowed = (right: SubRight) => readNumber(row[right] ?? 1) === 1
  return {
    id: readText(row.id),
    isRemoved: readNumber(row.status) === REMOVED,
    rights: {
      canTrade: isAllowed('canTrade'),
      canWithdraw: isAllowed('canWithdraw'),
      canDeposit: isAllowed('canDeposit'),
    },
    balances: Array.isArray(row.balances)
      ? new Map(
          readBareList(row.balances).map((held) => [
            readText(held.coin).toUpperCase(),
            readDecimal(held.available),
          ]),
        )
      : undefined,
  }
}

export const isFrozen = ({ rights }: SubAccount): boolean => !Object.values(rights).some(Boolean)

/** The names of the sub-accounts by id. Only the log's entries about their creation hold them. */
export function readSubNames(log: unknown): ReadonlyMap<string, string> {
  const names = new Map<string, string>()
  for (const { subId, action, detail } of readBareList(log)) {
    const id = readText(subId)
    if (readText(action).toUpperCase() === 'CREATE' && !names.has(id)) names.set(id, readText(detail))
  }
  return names
}

export type Direction = 'MASTER_TO_SUB' | 'SUB_TO_MASTER'
export interface SubTransfer {
  direction: Direction
  coin: string
  typed: string
}

type Balances = ReadonlyMap<string, Big> | undefined
const payerOf = (direction: Direction, sub: SubAccount, own: Balances): Balances =>
  direction === 'MASTER_TO_SUB' ? own : sub.balances

/** What there is to move; undefined when nobody knows. */
export function availableFor(
  { direction, coin }: SubTransfer,
  sub: SubAccount,
  own: Balances,
): Big | undefined {
  const held = payerOf(direction, sub, own)
  return held && (held.get(coin.toUpperCase()) ?? new Big(0))
}

/** The coins to choose from: those of the account that pays, and the chosen one, whoever holds it. */
export const coinsFor = (direction: Direction, coin: string, sub: SubAccount, own: Balances): string[] => [
  ...new Set([...((payerOf(direction, sub, own) ?? own)?.keys() ?? []), coin]),
]
