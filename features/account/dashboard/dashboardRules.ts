/*
 * Turns the exchange's answers into the typed values that the dashboard draws, and today's result
 * into its text. The readers cope with fields that are missing, go by several names or hold
 * numbers as text, so the cards needn't. Statuses and security steps carry text keys instead of
 * finished words, which leaves the language to the component. Nothing here sends a request or
 * keeps state.
 */
import type { Href } from 'expo-router'
import {
  asRecord,
  entryOf,
  firstPresent,
  readNumber,
  readText,
  type ServerRecord,
} from '#/core/answers/readAnswer'
import { fmtUsd } from '#/core/format/numbers'
import { hasTwoFactor, type UserInfo } from '#/core/session/session'
import type { TextIn, TextKey } from '#/core/texts/i18n'
import type { NumTone } from '#/core/ui/text'
import { kycState } from '#/features/account/kycState'

export interface TodayPnl {
  usd: number
  /** In per cent; not always known. */
  percent: number | undefined
}
export function readTodayPnl(answer: unknown): TodayPnl | null {
  const { available, pnlUsd, pnlPct } = asRecord(answer)
  // The flag outranks the number: `{ available: false, pnlUsd: 5 }` gives null, and the 5 is never
  // shown.
  if (!available) return null
  // `== null` catches both null and undefined, so a missing percentage stays unknown instead of
  // turning into 0.00%.
  return { usd: readNumber(pnlUsd), percent: pnlPct == null ? undefined : readNumber(pnlPct) }
}

/**
 * Zero gets no sign, and neither does a negative value, whose minus comes from elsewhere.
 */
const plus = (value: number) => (value > 0 ? '+' : '')

/** +$12.50 (+0.31%) */
export function pnlText({ usd, percent }: TodayPnl): string {
  // The sign has to stand before the dollar sign, so the sum is formatted without it: -1234.5
  // becomes `-` and `$1,234.50`. The percentage keeps the minus that `toFixed` writes.
  const sum = `${usd < 0 ? '-' : plus(usd)}${fmtUsd(Math.abs(usd))}`
  return percent === undefined ? sum : `${sum} (${plus(percent)}${percent.toFixed(2)}%)`
}

interface Status {
  label: TextKey
  tone: NumTone
}
const filled: Status = { label: 'account.profile.statusFilled', tone: 'up' }
const cancelled: Status = { label: 'account.profile.statusCancelled', tone: 'plain' }
const expired: Status = { label: 'common.orderExpired', tone: 'plain' }
const endedInPart: Status = { label: 'orders.status.partialCancelled', tone: 'gold' }
const open: Status = { label: 'account.profile.statusOpen', tone: 'gold' }
/**
 * The status is turned into text before the lookup, so 1 and `'1'` find the same entry.
 */
const statuses: Record<string, Status> = {
  1: filled,
  COMPLETED: filled,
  2: cancelled,
  CANCELED: cancelled,
  CANCELLED: cancelled,
  3: expired,
}

export interface RecentOrder {
  id: string
  symbol: string
  isBuy: boolean
  /** 0 when nobody knows. */
  price: number
  amount: number
  status: Status
}
export function readRecentOrder(row: ServerRecord): RecentOrder {
  // Whatever is neither 0 nor BUY counts as a sale, a missing direction included.
  const isBuy = ['0', 'BUY'].includes(readText(row.direction))
  // Any type other than these two, even a missing one, is treated as a market order.
  const isLimit = ['1', 'LIMIT'].includes(readText(row.type))
  // In a market purchase `amount` is the money to spend, and `amount2` the coins that it was meant to buy.
  const coins = isBuy && !isLimit ? readNumber(row.amount2) : 0
  // A status that isn't in the table counts as open.
  const status = entryOf(statuses, readText(row.status)) ?? open
  const traded = readNumber(firstPresent(row, 'tradedAmount', 'filledQuantity', 'filled'))
  // Compares the objects themselves, so the table has to hold these very constants; equal copies
  // would no longer match.
  const hasEndedEarly = status === cancelled || status === expired
  // `||` makes a zero give way, too: a market purchase with `amount` 375 and `amount2` 0.0058 has
  // the amount 0.0058, but 375 if `amount2` is 0. In the same way a price of 0 falls back to the
  // average fill price.
  return {
    id: readText(firstPresent(row, 'id', 'orderId')),
    symbol: readText(row.symbol) || readText(row.coinSymbol) || '--',
    isBuy,
    price: readNumber(row.price) || readNumber(row.avgFillPrice),
    amount: coins || readNumber(row.amount),
    status: hasEndedEarly && traded > 0 ? endedInPart : status,
  }
}

export interface RecentEntry {
  id: string
  kind: string
  change: number
  coin: string
  time: unknown
}
/**
 * Takes the first name under which a field is present. The coin is put in capitals, so `usdt`
 * reads USDT, and the time is passed on unread for the card to format.
 */
export const readRecentEntry = (row: ServerRecord): RecentEntry => ({
  id: readText(row.id),
  kind: readText(firstPresent(row, 'businessType', 'business_type')),
  change: readNumber(firstPresent(row, 'changeVal', 'change_val', 'amount')),
  coin: readText(firstPresent(row, 'coin', 'coinName', 'coin_name')).toUpperCase(),
  time: firstPresent(row, 'createTime', 'create_time'),
})

interface SecurityStep {
  label: TextKey
  done: boolean
  href: Href
}

/** What the user can do for the safety of the account, in the order of the dashboard's chips. */
export function securitySteps(user: UserInfo | null): SecurityStep[] {
  // `name` is limited to the keys of the existing texts, so a step without a text doesn't compile.
  const step = (name: TextIn<'account.profile.securitySteps'>, done: boolean, href: Href): SecurityStep => ({
    label: `account.profile.securitySteps.${name}`,
    done,
    href,
  })
  return [
    step('email', Boolean(user?.email), '/profile/bind-email'),
    step('kyc', kycState(user).verified, '/profile/kyc'),
    step('twoFa', hasTwoFactor(user), '/profile/twofa'),
    step('tradePin', user?.tradePassword === 'set', '/profile/payment-password'),
    step('phone', Boolean(user?.mobilePhone), '/profile/phone'),
  ]
}
