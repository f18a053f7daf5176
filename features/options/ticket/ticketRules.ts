import type Big from 'big.js'
import { exceeds, positive } from '#/core/format/amount'
import type { TFunction } from '#/core/texts/i18n'
import type { OptionDuration, OptionOrder } from '#/features/options/optionRecords'

/** 30s, 2m, 1h */
export function fmtDuration(seconds: number, t: TFunction): string {
  if (seconds < 60) return t('common.duration.seconds', { seconds })
  if (seconds < 3600) return t('common.duration.minutes', { minutes: Math.floor(seconds / 60) })
  return t('common.duration.hours', { hours: Math.floor(seconds / 3600) })
}

export interface Offer {
  durations: readonly OptionDuration[]
  /** Whether the exchange has named these durations. Else they are the usual ones, whose payout isn't known. */
  listed: boolean
  chosen: OptionDuration | undefined
}

/** A chosen duration that the exchange doesn't offer gives way to the first one that it does. */
export function offerOf(
  listed: readonly OptionDuration[],
  usual: readonly number[],
  chosenSeconds: number,
): Offer {
  const durations = listed.length
    ? listed
    : usual.map((seconds) => ({ id: seconds, seconds, profitRatio: 0 }))
  const chosen = durations.find(({ seconds }) => seconds === chosenSeconds) ?? listed[0]
  return { durations, listed: listed.length > 0, chosen }
}

/** What is won on top of the stake. */
export const profitOf = (stake: Big | undefined, payoutPercent: number): Big | undefined =>
  stake && payoutPercent > 0 ? stake.times(payoutPercent).div(100) : undefined

/** Two decimals, and more only where they were typed: what is confirmed is what is sent. */
export const stakeText = (stake: Big): string =>
  stake.toFixed(Math.max(2, stake.toFixed().split('.')[1]?.length ?? 0))

export type TicketProblem = 'amount' | 'duration' | 'unlisted' | 'balance'

interface Ticket {
  typed: string
  offer: Offer
  /** Undefined while it is not known. */
  balance: Big | undefined
  /** Takes no duration that the exchange hasn't named. */
  onlyListed: boolean
}

export function checkTicket({ typed, offer, balance, onlyListed }: Ticket): TicketProblem | undefined {
  const stake = positive(typed)
  if (!stake) return 'amount'
  if (!offer.chosen) return 'duration'
  if (onlyListed && !offer.listed) return 'unlisted'
  return exceeds(stake, balance) ? 'balance' : undefined
}

/** Undefined without a price to go by; false at the opening price itself. */
export function isWinning(
  { direction, openPrice }: Pick<OptionOrder, 'direction' | 'openPrice'>,
  price: number,
): boolean | undefined {
  if (!(price > 0 && openPrice > 0)) return undefined
  return direction === 'BUY' ? price > openPrice : price < openPrice
}

/** Whole seconds, and never more than the order runs: the phone's clock may be slow. */
export const secondsLeft = (order: { seconds: number; createTime: number }, now: number): number =>
  Math.floor(Math.min(order.seconds, Math.max(0, order.seconds - (now - order.createTime) / 1000)))
