import type { LedgerEntry, Person, Wallet } from '../../people.ts'
import { utcTime } from '../../times.ts'

const HOUR = 3_600_000

/** A time in the exchange's own zone, eight hours ahead of UTC, as many services write it, without saying so. */
export const written = (at: number): string => utcTime(at + 8 * HOUR)
/** When a day of that zone begins, such as 2026-01-05. */
export const dayStart = (day: string): number => Date.parse(`${day}T00:00:00Z`) - 8 * HOUR

export const newestFirst = ({ ledger }: Person): LedgerEntry[] =>
  ledger.toSorted((one, other) => other.at - one.at || other.id - one.id)

const categories: Partial<Record<Wallet, number>> = { funding: 1, spot: 2, futures: 3, options: 4, earn: 5 }
const segments: Record<Wallet, string> = {
  funding: 'Fund',
  spot: 'Spot',
  futures: 'Futures',
  options: 'Options',
  earn: 'Earn',
  margin: 'Margin',
  forex: 'Forex',
}

/** Lines were written by two services: every other one names and types its fields differently. */
export function ledgerRow(entry: LedgerEntry): Record<string, unknown> {
  const { id, wallet, coin, change, kind, number, memo, at } = entry
  return id % 2
    ? {
        id,
        catid: categories[wallet] ?? 0,
        wallet: segments[wallet],
        businessType: kind,
        enMemo: memo,
        orderNo: number,
        coin,
        changeVal: change.toFixed(),
        createTime: written(at),
      }
    : {
        id: String(id),
        wallet: segments[wallet],
        business_type: kind,
        en_memo: memo,
        order_no: number,
        coin_name: coin,
        change_val: change.toNumber(),
        create_time: written(at),
      }
}
