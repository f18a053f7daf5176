import { queryOptions, type QueryClient } from '@tanstack/react-query'
import type Big from 'big.js'
import { asRecord, exactNumber, type ServerRecord } from '#/core/answers/readAnswer'
import { apiGet, type RequestOptions } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { readDecimal } from '#/core/format/amount'

/** The exchange's own record of an ad; undefined when there is no such ad. */
export async function readAd(id: string, options?: RequestOptions): Promise<ServerRecord | undefined> {
  const ad = asRecord(await apiGet(`/uc/p2p/advertisement-detail?id=${encodeURIComponent(id)}`, options))
  return Object.keys(ad).length > 0 ? ad : undefined
}

/** First part of the query key of every list on the market. */
export const MARKET_ADS = ['p2p', 'ads']
/** First part of the query key of every single ad. */
export const ONE_AD = ['p2p', 'ad']

/** One ad by its `id` or `publicId`, as the exchange sends it: each screen maps it for itself. Null when it is gone. */
export const adQuery = (id: string) =>
  queryOptions({
    queryKey: [...ONE_AD, id],
    queryFn: async () => (await readAd(id)) ?? null,
    enabled: id !== '',
  })

/**
 * The `refresh` of every action that changes ads, as an order on one does. The wallet is read again, too, since what an
 * ad sells is taken out of it. Single ads that no screen shows are forgotten, so that none opens with its old price.
 */
export function adsChanged(cache: QueryClient): Promise<unknown> {
  cache.removeQueries({ queryKey: ONE_AD, type: 'inactive' })
  return Promise.all([
    moneyMoved(cache),
    ...[ONE_AD, MARKET_ADS].map((queryKey) => cache.invalidateQueries({ queryKey })),
  ])
}

/** What one coin costs right now. `price` alone doesn't say that for an ad that follows the market. */
export function priceOfAd({ effectivePrice, price }: ServerRecord): Big {
  const hasEffective = (effectivePrice ?? '') !== '' && effectivePrice !== 0
  return readDecimal(hasEffective ? effectivePrice : price)
}

/** For the payment methods of an ad: one without a numeric id can't be chosen. */
export const hasId = (id: unknown): boolean => (exactNumber(id) ?? 0) > 0
