/*
 * Works out figures, lists and links from referral payouts that have already been read into
 * records. A payout's category comes from `commissionTypeBucket`, which the summary and the filter
 * share, so both sort a payout the same way. Amounts are plain numbers and are added up within one
 * coin only: the most frequent one in `commissionAnalytics`, USDT in the monthly and per-invitee
 * sums. Nothing here keeps state, and `filterCommissions` is handed the current time instead of
 * asking for it.
 */
import { entryOf, readNumber } from '#/core/answers/readAnswer'
import { readAmount } from '#/core/format/amount'
import { readLocalTime } from '#/core/format/time'
import type { TextIn } from '#/core/texts/i18n'
import type { ReferralCommission, ReferralInvitee, ReferralNetworkDepth } from './referralRecords'

/**
 * There is no filter for 'other', so such payouts are listed only while the type is 'all'.
 */
export type CommissionBucket = 'spot' | 'futures' | 'bonus' | 'other'

/**
 * The market matters for trades alone: a withdrawal fee from SPOT is a 'bonus', and so is a payout
 * with an empty or unknown source type. A trade in OPTIONS is 'other'.
 */
export function commissionTypeBucket(sourceType: string, eventSource: string): CommissionBucket {
  if (sourceType.toUpperCase() !== 'TRADE') return 'bonus'
  const market = eventSource.toUpperCase()
  return market === 'SPOT' ? 'spot' : market === 'FUTURES' ? 'futures' : 'other'
}

/**
 * Doesn't look at the coin, so callers must pass rows of a single one. No rows give 0.
 */
const sumOf = (rows: readonly ReferralCommission[]) =>
  rows.reduce((sum, { rewardAmount }) => sum + rewardAmount, 0)

export interface CommissionSummary {
  /** The coin of most payouts. All sums here are in it, since different coins can't be added up. */
  primaryCoin: string
  total: number
  /**
   * In the order of `buckets`, without the empty ones. `pct` runs from 0 to 100.
   */
  categories: { key: CommissionBucket; amount: number; pct: number }[]
  /** The latest six with payouts, as 2026-01. */
  months: [month: string, amount: number][]
  /**
   * The largest sum in `months`, or 0 when no payout has a date.
   */
  maxMonth: number
  /**
   * Counts payouts in other coins, not the coins themselves.
   */
  otherCoinCount: number
}

/**
 * A bucket that is missing from this list would still count in the total but have no category.
 */
const buckets: CommissionBucket[] = ['spot', 'futures', 'bonus', 'other']

export function commissionAnalytics(rows: readonly ReferralCommission[]): CommissionSummary | undefined {
  // The groups keep the order in which their coins first appear, which settles ties below.
  const coins = [...Map.groupBy(rows, ({ coin }) => coin)]
  const [first, ...others] = coins
  if (!first) return undefined
  // The number of payouts decides, not their worth. Since only a longer list replaces the current
  // one, the earlier coin wins a tie.
  const [primaryCoin, own] = others.reduce(
    (most, one) => (one[1].length > most[1].length ? one : most),
    first,
  )
  const total = sumOf(own)
  const byBucket = Map.groupBy(own, (row) => commissionTypeBucket(row.sourceType, row.eventSource))
  // Payouts without a date stay in the total, but would otherwise form a month with an empty name.
  const byMonth = Map.groupBy(
    own.filter(({ date }) => date !== ''),
    ({ date }) => date.slice(0, 7),
  )
  // Sorting has to come before the cut, as rows may arrive in any order. Text order is also time
  // order for 2026-01. Months without payouts aren't filled in, so the six may span more than half
  // a year.
  const months = [...byMonth]
    .map(([month, list]): [string, number] => [month, sumOf(list)])
    .sort(([one], [other]) => (one < other ? -1 : 1))
    .slice(-6)
  return {
    primaryCoin,
    total,
    categories: buckets.flatMap((key) => {
      const list = byBucket.get(key)
      if (!list) return []
      const amount = sumOf(list)
      // The check avoids dividing by zero when all payouts are 0. An amount of 28 in a total of 56
      // gives 50.
      return [{ key, amount, pct: total > 0 ? (amount / total) * 100 : 0 }]
    }),
    months,
    maxMonth: Math.max(0, ...months.map(([, amount]) => amount)),
    otherCoinCount: rows.length - own.length,
  }
}

/**
 * The match is exact, and relies on coins being in capitals, as `readCommission` writes them.
 */
const inUsdt = (rows: readonly ReferralCommission[]) => rows.filter(({ coin }) => coin === 'USDT')
export const usdtTotal = (rows: readonly ReferralCommission[]): number => sumOf(inUsdt(rows))
/**
 * A payout of 0 in another coin doesn't count, as it adds nothing.
 */
export const hasOtherCoins = (rows: readonly ReferralCommission[]): boolean =>
  rows.some(({ coin, rewardAmount }) => coin !== 'USDT' && rewardAmount > 0)
/** `month` as 2026-01. */
export const usdtInMonth = (rows: readonly ReferralCommission[], month: string): number =>
  usdtTotal(rows.filter(({ date }) => date.startsWith(month)))

/** How many payouts in USDT one invitee has brought, and their sum. */
export function payoutsOf(rows: readonly ReferralCommission[], { email }: ReferralInvitee) {
  const name = email.toLowerCase()
  // Without the check for an empty name, an invitee with no email would be credited with the
  // payouts that name nobody.
  const own = inUsdt(rows).filter(({ fromUser }) => name !== '' && fromUser.toLowerCase() === name)
  return { count: own.length, sum: sumOf(own) }
}

export interface CommissionFilters {
  type: 'all' | 'spot' | 'futures' | 'bonus'
  tier: 'all' | '1' | '2' | '3'
  range: 'all' | '7d' | '30d'
  order: 'newest' | 'highest'
}
export const noFilters: CommissionFilters = { type: 'all', tier: 'all', range: 'all', order: 'newest' }

/**
 * The order isn't counted, since it hides no payout.
 */
export const countFilters = ({ type, tier, range }: CommissionFilters): number =>
  [type, tier, range].filter((choice) => choice !== 'all').length

const DAY = 86_400_000
/**
 * Infinity puts the start of the range at minus infinity, so every readable date passes.
 */
const rangeDays = { all: Infinity, '7d': 7, '30d': 30 }

export function filterCommissions(
  rows: readonly ReferralCommission[],
  { type, tier, range, order }: CommissionFilters,
  now: number,
): ReferralCommission[] {
  const since = now - rangeDays[range] * DAY
  // Each date is read once and kept beside its row, for both the range and the sorting.
  const dated = rows
    .filter(
      (row) =>
        (type === 'all' || commissionTypeBucket(row.sourceType, row.eventSource) === type) &&
        (tier === 'all' || String(row.level) === tier),
    )
    .map((row) => ({ row, at: readLocalTime(row.date)?.getTime() }))
    // A payout whose date can't be read may belong here.
    .filter(({ at }) => at === undefined || at >= since)
  // Sorts the new array made above, so the caller's rows keep their order.
  return dated.sort(order === 'highest' ? byAmount : byDate).map(({ row }) => row)
}
interface Dated {
  row: ReferralCommission
  at: number | undefined
}
/**
 * An unreadable date counts as 1970 and so comes after the recent ones.
 */
const byDate = (one: Dated, other: Dated) => (other.at ?? 0) - (one.at ?? 0)
const byAmount = (one: Dated, other: Dated) => other.row.rewardAmount - one.row.rewardAmount

/**
 * The part of the traded volume that is paid as a fee, 0.1%.
 */
const TRADING_FEE = 0.001
/** Takes typed text for `friends` and `volume`. What is no amount counts by the number it begins with, else as 0. */
export function estimateMonthlyEarnings(friends: string, volume: string, l1Share: number): number {
  // `readNumber` is tried only when `readAmount` finds nothing. Each factor is held at 0 or more
  // by itself, or two negative ones would multiply into a positive estimate.
  const count = (typed: string) => Math.max(0, readAmount(typed)?.toNumber() ?? readNumber(typed))
  // 5 friends who trade 10000 each pay 50 in fees, and a share of 0.2 makes that 10.
  return count(friends) * count(volume) * TRADING_FEE * l1Share
}

/**
 * One depth with either members or earnings is enough to count as filled. A list without rows is
 * empty too.
 */
export const isNetworkEmpty = (network: readonly ReferralNetworkDepth[]): boolean =>
  network.every(({ memberCount, totalEarned }) => memberCount <= 0 && totalEarned <= 0)

type CommissionKind = TextIn<'social.referral.sourceType'>
const sourceTypes: Record<string, CommissionKind> = {
  SIGNUP_BONUS: 'signupBonus',
  KYC_BONUS: 'kycBonus',
  DEPOSIT: 'depositBonus',
  WITHDRAWAL_FEE: 'withdrawalFeeShare',
  '': 'commission',
}
const markets: Record<string, CommissionKind> = {
  SPOT: 'spotCommission',
  FUTURES: 'futuresCommission',
  OPTIONS: 'optionsCommission',
}
/** The end of the text key that says what a payout was for; undefined for types that the app doesn't know. */
export function commissionKind({ sourceType, eventSource }: ReferralCommission): CommissionKind | undefined {
  const source = sourceType.toUpperCase()
  // A trade in a market that isn't listed still gets the general trade text. For other types the
  // market is ignored.
  if (source === 'TRADE') return markets[eventSource.toUpperCase()] ?? 'tradeCommission'
  return entryOf(sourceTypes, source)
}

/** The URLs that open X, Telegram and WhatsApp with a text and a link to share. */
export function shareAddresses(
  origins: { x: string; telegram: string; whatsapp: string },
  text: string,
  link: string,
) {
  // X and Telegram take text and link as separate parameters, so each is encoded alone. WhatsApp
  // gets one text, so there the two are joined first and encoded together. The origins must come
  // without a slash at the end.
  const [words, address] = [text, link].map(encodeURIComponent)
  return {
    x: `${origins.x}/intent/tweet?text=${words}&url=${address}`,
    telegram: `${origins.telegram}/share/url?url=${address}&text=${words}`,
    whatsapp: `${origins.whatsapp}/?text=${encodeURIComponent(`${text} ${link}`)}`,
  }
}
