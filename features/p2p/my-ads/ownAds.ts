/*
 * Turns the server's rows into `OwnAd` records and defines two queries for them. `ownAdsQuery`
 * loads them page by page for a filter, while `firstOwnAdsQuery` asks once for up to 50. Both use
 * `askOwnAds` and `mapOwnAd`, and both keys begin with 'p2p', 'my-ads'.
 */
import { infiniteQueryOptions } from '@tanstack/react-query'
import {
  asRecord,
  exactNumber,
  needList,
  readNumber,
  readText,
  type ServerRecord,
} from '#/core/answers/readAnswer'
import { accountList } from '#/core/api/accountQuery'
import { apiPost } from '#/core/api/client'
import { nextPage } from '#/core/lists/nextPage'

/** An ad as its owner sees it: what others buy there, the owner sells. */
export interface OwnAd {
  id: string
  sells: boolean
  coin: string
  fiat: string
  price: number
  /** Per cent above the market price, for an ad that follows it. */
  floatRatio: number | undefined
  total: number
  surplus: number
  minAmount: number
  maxAmount: number
  isOnline: boolean
}

/**
 * A row without a status counts as online, and one without either currency field as USD.
 * `floatRatio` is kept for price type 2 alone, even if other rows carry one.
 */
export const mapOwnAd = (row: ServerRecord): OwnAd => ({
  id: readText(row.id),
  sells: exactNumber(row.direction) === 1,
  coin: readText(row.currencyName),
  fiat: readText(row.fiatCurrency ?? row.paymentCurrency ?? 'USD'),
  price: readNumber(row.price),
  floatRatio: exactNumber(row.priceType) === 2 ? readNumber(row.floatRatio) : undefined,
  total: readNumber(row.totalAmount),
  surplus: readNumber(row.surplusAmount),
  minAmount: readNumber(row.minAmount),
  maxAmount: readNumber(row.maxAmount),
  isOnline: exactNumber(row.status ?? 1) === 1,
})

export type OwnAdsFilter = 'all' | 'online' | 'offline'
/**
 * 'all' is undefined because 0 already asks for the offline ads.
 */
const statuses = { all: undefined, online: 1, offline: 0 }
const PAGE_SIZE = 20
export const askOwnAds = (pageNo: number, pageSize: number, status?: number) =>
  apiPost('/uc/p2p/my-advertisements', { pageNo, pageSize, status })

export const ownAdsQuery = (filter: OwnAdsFilter) =>
  infiniteQueryOptions({
    queryKey: ['p2p', 'my-ads', filter],
    queryFn: async ({ pageParam }) => {
      const answer = await askOwnAds(pageParam, PAGE_SIZE, statuses[filter])
      const rows = needList(answer).map(mapOwnAd)
      // Without a total in the answer, the page's own row count stands in: 20 rows give 20.
      return { rows, total: readNumber(asRecord(answer).total ?? rows.length) }
    },
    initialPageParam: 1,
    getNextPageParam: (_last, pages) => nextPage(pages, PAGE_SIZE),
    meta: { money: true },
  })

/** The first ads, for the merchant dashboard. */
export const firstOwnAdsQuery = accountList({
  queryKey: ['p2p', 'my-ads', 'dashboard'],
  ask: () => askOwnAds(1, 50),
  read: mapOwnAd,
})
