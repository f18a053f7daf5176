import { fmtAmount, fmtCompact } from '#/core/format/numbers'
import type { TFunction, TextKey } from '#/core/texts/i18n'
import type { NumTone } from '#/core/ui/text'
import { isCopying, type CopyFollow, type CopyOrder } from './copyRows'

export interface CopySummary {
  /** Set aside for the traders who are still copied. */
  invested: number
  /** The profit with all traders, also with those who were unfollowed and whose copied positions are still open. */
  pnl: number
  /** In percent of what was invested with all of them. */
  pnlRate: number
  /** How many traders are still copied. */
  active: number
  closed: number
  wins: number
}

const investedWith = (follows: readonly CopyFollow[]): number =>
  follows.reduce((sum, { invested }) => sum + invested, 0)

export function summarize(follows: readonly CopyFollow[], orders: readonly CopyOrder[]): CopySummary {
  const copied = follows.filter(isCopying)
  const total = investedWith(follows)
  const pnl = follows.reduce((sum, { profit }) => sum + profit, 0)
  const closed = orders.filter(({ status }) => status === 1)
  return {
    invested: investedWith(copied),
    pnl,
    pnlRate: total > 0 ? (pnl / total) * 100 : 0,
    active: copied.length,
    closed: closed.length,
    wins: closed.filter(({ profit }) => profit > 0).length,
  }
}

/** The total profit after each order, oldest first. */
export function equityCurve(orders: readonly CopyOrder[]): number[] {
  let total = 0
  return [...orders].sort((one, other) => one.timeMs - other.timeMs).map(({ profit }) => (total += profit))
}

/** A trader's name on one line: a second line in a question would read as the exchange's own. Without a name the id. */
export const nameOf = (nickname: string, id: string, t: TFunction): string =>
  nickname.replace(/\s+/g, ' ').trim() || t('wallet.history.traderNum', { id: id || '--' })

/** Writes 1234.5 as +1,234.5, and 0 as +0. */
export const signed = (value: number, write: (value: number) => string = twoDecimals): string =>
  `${value >= 0 ? '+' : ''}${write(value)}`
export const twoDecimals = (value: number): string => fmtAmount(value, 2)
export const signedCompact = (value: number): string => signed(value, fmtCompact)
export const toneOf = (value: number): 'up' | 'down' => (value >= 0 ? 'up' : 'down')

/** How an order stands, in a word and its colour. */
export function orderState({ liquidated, status }: CopyOrder): { key: TextKey; tone: NumTone } {
  if (liquidated) return { key: 'markets.margin.liquidated', tone: 'down' }
  if (status === 0) return { key: 'wallet.orders.col.open', tone: 'gold' }
  return status === 1
    ? { key: 'wallet.orders.status.closed', tone: 'plain' }
    : { key: 'wallet.orders.status.cancelled', tone: 'down' }
}
