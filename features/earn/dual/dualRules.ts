import { positive } from '#/core/format/amount'
import { fmtAmount, fmtPct } from '#/core/format/numbers'
import type { TFunction } from '#/core/texts/i18n'
import { timeLeft } from '#/core/texts/timeLeft'
import type { DualProduct } from './dualRecords'

const DUAL_SHOWN_STATUSES = ['SUBSCRIBING', 'ACTIVE', 'PENDING']

/** Products that are open or about to open, by their status. One without an id or coins can't be sold. */
export const shownProducts = (products: readonly DualProduct[]): DualProduct[] =>
  products.filter(
    ({ id, status, investCoin, altCoin }) =>
      id != null && DUAL_SHOWN_STATUSES.includes(status) && investCoin && altCoin,
  )

export const isSubscribable = ({ status, opensAt, closesAt }: DualProduct, now: number): boolean =>
  status === 'ACTIVE' &&
  (opensAt === undefined || opensAt <= now) &&
  (closesAt === undefined || closesAt > now)

export type ProductState = 'soldOut' | 'ended' | 'notOpenYet' | 'open'

export function stateOf(product: DualProduct, now: number): ProductState {
  const { soldCap, soldCurrent, closesAt } = product
  if (soldCap > 0 && soldCurrent >= soldCap) return 'soldOut'
  if (closesAt !== undefined && closesAt <= now) return 'ended'
  return isSubscribable(product, now) ? 'open' : 'notOpenYet'
}

/** 1d 01h 01m, 1h 01m 01s, 0m 09s; '' when the time has come. */
export const countdownText = (until: number, now: number, t: TFunction): string =>
  until > now ? timeLeft(until - now, t) : ''

/** How far the price is from the target; nothing when one of them is missing. */
export function distance({ strike }: DualProduct, price: number | undefined) {
  if (price === undefined || strike === 0) return undefined
  const difference = price - strike
  const isAbove = difference >= 0
  return {
    isAbove,
    amount: `${isAbove ? '+' : ''}${fmtAmount(difference)}`,
    percent: fmtPct((difference / strike) * 100),
  }
}

export interface DualFilters {
  /** '' for all of them. */
  coin: string
  direction: '' | 'BUY_LOW' | 'SELL_HIGH'
  /** In days; 0 for all. */
  tenor: number
  /** In percent; 0 for any. */
  minApy: number
  sort: 'default' | 'apy' | 'tenor' | 'settle'
}
export const noDualFilters: DualFilters = { coin: '', direction: '', tenor: 0, minApy: 0, sort: 'default' }

export const DUAL_MIN_APY_STEPS = [10, 25, 50, 100]

export const filterChoices = (products: readonly DualProduct[]) => ({
  coins: [...new Set(products.map(({ coin }) => coin))].sort(),
  tenors: [...new Set(products.map(({ tenorDays }) => tenorDays))].sort((one, other) => one - other),
})

const comparators: Record<DualFilters['sort'], (one: DualProduct, other: DualProduct) => number> = {
  default: () => 0,
  apy: (one, other) => other.apy - one.apy,
  tenor: (one, other) => one.tenorDays - other.tenorDays,
  settle: ({ settlesAt: one = Infinity }, { settlesAt: other = Infinity }) =>
    one === other ? 0 : one - other,
}

export function filterProducts(products: readonly DualProduct[], filters: DualFilters): DualProduct[] {
  const { coin, direction, tenor, minApy, sort } = filters
  return products
    .filter(
      (product) =>
        (coin === '' || product.coin === coin) &&
        (direction === '' || product.sellsHigh === (direction === 'SELL_HIGH')) &&
        (tenor === 0 || product.tenorDays === tenor) &&
        product.apy >= minApy / 100,
    )
    .sort(comparators[sort])
}

/** A row of the list; `groupOf` is set for the first product of a group, and says how many the group has. */
export interface ListedProduct {
  product: DualProduct
  groupOf?: number
}

/** Coin by coin, unless there is only one. */
export function groupProducts(products: readonly DualProduct[]): ListedProduct[] {
  const { coins } = filterChoices(products)
  if (coins.length < 2) return products.map((product) => ({ product }))
  return coins.flatMap((coin) => {
    const group = products.filter((product) => product.coin === coin)
    return group.map((product, index) => (index === 0 ? { product, groupOf: group.length } : { product }))
  })
}

export function checkDualAmount({ minAmount }: DualProduct, typed: string) {
  const amount = positive(typed)
  return amount?.gte(minAmount) ? amount : undefined
}

export const estimatedYield = ({ apy, tenorDays }: DualProduct, amount: number): number =>
  amount * apy * (tenorDays / 365)

/** What would come back at this price, beside the yield. */
export function settledNow(product: DualProduct, amount: number, price: number | undefined) {
  const { strike, sellsHigh, investCoin, altCoin } = product
  if (price === undefined || strike === 0) return undefined
  const converts = sellsHigh ? price >= strike : price <= strike
  if (!converts) return { coin: investCoin, amount }
  return { coin: altCoin, amount: sellsHigh ? amount * strike : amount / strike }
}

/** The target price is in the coin that pays for the other one. */
export const strikeUnit = ({ sellsHigh, investCoin, altCoin }: DualProduct): string =>
  sellsHigh ? altCoin : investCoin
