import Big from 'big.js'
import { forgetWithSession } from '#/core/api/token'
import { plain, positive } from '#/core/format/amount'
import { fmtAmount, fmtCoins, percentOfWhole } from '#/core/format/numbers'
import { fold } from '#/core/format/text'
import type { TFunction } from '#/core/texts/i18n'
import { isContract, isFlexible, isLocked, yearlyRate, type EarnProduct } from '#/features/earn/earnRecords'

/**
 * The terms that a question may name: of the open card, and of contracts, which are bought without opening one. The
 * question closes when they change. Another product's rate, or another order of the list, leaves it open.
 */
export const termsOf = (products: readonly EarnProduct[], openId: number | undefined): string =>
  products
    .filter((product) => product.id === openId || isContract(product))
    .map(({ id, apy, period, days, penalty, rentAmount, fixedDailyYield }) =>
      [id, apy, period, days, penalty, rentAmount, fixedDailyYield].join(),
    )
    .sort()
    .join(' ')

export interface ListFilters {
  term: 'all' | 'flexible' | 'locked'
  coinFilter: string
  search: string
  sortBy: keyof typeof comparators
}
export const noFilters: ListFilters = { term: 'all', coinFilter: 'all', search: '', sortBy: 'apy-desc' }

const comparators = {
  'apy-desc': (one: EarnProduct, other: EarnProduct) => yearlyRate(other) - yearlyRate(one),
  'apy-asc': (one: EarnProduct, other: EarnProduct) => yearlyRate(one) - yearlyRate(other),
  term: (one: EarnProduct, other: EarnProduct) => one.days - other.days,
  min: (one: EarnProduct, other: EarnProduct) => one.min - other.min,
}

/** By the list's `persistKey`: a user who comes back while the app runs finds the list as they left it. */
export const savedListFilters = new Map<string, ListFilters>()
forgetWithSession(() => savedListFilters.clear())

export function visibleProducts(plan: readonly EarnProduct[], filters: ListFilters): EarnProduct[] {
  const { term, coinFilter, search, sortBy } = filters
  const wanted = fold(search)
  return plan
    .filter(
      (product) =>
        (term === 'all' || (term === 'locked' ? isLocked(product) : isFlexible(product))) &&
        (coinFilter === 'all' || product.coin === coinFilter) &&
        [product.name, product.coin].some((text) => fold(text).includes(wanted)),
    )
    .sort(comparators[sortBy])
}

export const coinsOf = (plan: readonly EarnProduct[]): string[] => [...new Set(plan.map(({ coin }) => coin))]
export const bestRate = (plan: readonly EarnProduct[]): number => Math.max(0, ...plan.map(yearlyRate))

const HIGH_YIELD = 15

export function rateBadge(product: EarnProduct, best: number): 'best' | 'high' | undefined {
  if (isContract(product)) return undefined
  const rate = yearlyRate(product)
  if (rate > 0 && rate === best) return 'best'
  return rate >= HIGH_YIELD ? 'high' : undefined
}

/** What 1000 of the coin earn in a term, or in a day or a year when there is none. */
export function estimateFor1000({ apy, period, days }: EarnProduct): number {
  const year = period === 'daily' ? 1 : 365
  return ((1000 * apy) / 100) * (days > 0 ? days / year : 1)
}

/** Nothing when there is no limit to what can be sold. */
export function capacityOf({ totalCapacity, soldAmount }: EarnProduct) {
  if (totalCapacity <= 0) return undefined
  return { percent: percentOfWhole(soldAmount, totalCapacity), soldOut: soldAmount >= totalCapacity }
}

/** The coins of `balances` are in capitals, a product's may not be. */
export const heldOf = (balances: Readonly<Record<string, Big>>, coin: string): Big =>
  balances[coin.toUpperCase()] ?? new Big(0)

export const payCoinOf = ({ rewardCoin, coin }: { rewardCoin: string; coin: string }): string =>
  rewardCoin || coin

type StakeCheck = { amount: Big } | { problem: 'invalid' | 'min' | 'max' }

/** Whether the balance is enough, only the exchange decides. */
export function checkStake({ min, max }: EarnProduct, typed: string): StakeCheck {
  const amount = positive(typed)
  if (!amount) return { problem: 'invalid' }
  if (min > 0 && amount.lt(min)) return { problem: 'min' }
  if (max > 0 && amount.gt(max)) return { problem: 'max' }
  return { amount }
}

export const termText = (days: number, t: TFunction): string =>
  days === 0 ? t('earn.page.flexible') : t('earn.loans.termDays', { days })
export const rateBasisText = (period: EarnProduct['period'], t: TFunction): string =>
  t(period === 'daily' ? 'earn.page.perDay' : 'earn.page.apy')

export function limitsText({ min, max, coin }: EarnProduct, t: TFunction): string {
  if (max > 0) return `${fmtCoins(min, 4)} – ${fmtCoins(max, 4)} ${coin}`
  return min > 0 ? `${fmtCoins(min, 4)}+ ${coin}` : t('earn.page.noMinimum')
}

export function estimateText(product: EarnProduct, t: TFunction): string {
  const { coin, days, period } = product
  const time =
    days > 0
      ? t('earn.estOverTerm', { days })
      : t(period === 'daily' ? 'earn.page.perDay' : 'earn.estPerYear')
  return `≈ ${fmtAmount(estimateFor1000(product), 4)} ${coin} ${time}`
}

/** The values for the question before a stake, and for the message after it. */
export const stakeValues = (product: EarnProduct, amount: Big, t: TFunction) => ({
  amount: plain(amount),
  coin: product.coin,
  rate: fmtAmount(product.apy, 2),
  basis: rateBasisText(product.period, t),
  term: termText(product.days, t),
  est: fmtAmount((amount.toNumber() / 1000) * estimateFor1000(product), 6),
})

export const contractValues = (product: EarnProduct) => ({
  rent: fmtAmount(product.rentAmount),
  coin: product.coin,
  yield: fmtAmount(product.fixedDailyYield),
  rewardCoin: payCoinOf(product),
  days: product.days,
})
