/*
 * Describes the paged request for the ads of one choice. The whole choice is part of the query
 * key, so a change of any field starts a list of its own, and the shared first part lets
 * `adsChanged` refresh all of them together.
 */
import { infiniteQueryOptions } from '@tanstack/react-query'
import { asRecord, needList, readNumber } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { nextPage } from '#/core/lists/nextPage'
import { MARKET_ADS } from './adRecord'
import { mapAd } from './marketAds'

export type MarketSide = 'buy' | 'sell'
export interface MarketChoice {
  side: MarketSide
  coin: string
  fiat: string
  payType: string
  /** In the fiat currency; empty: any. */
  amount: string
  /** Whoever is signed in doesn't see the ads of people they have blocked. */
  signedIn: boolean
}

const PAGE_SIZE = 20

export const marketAdsQuery = (choice: MarketChoice) =>
  infiniteQueryOptions({
    queryKey: [...MARKET_ADS, choice],
    queryFn: async ({ pageParam }) => {
      // Direction 1 asks for ads that a buyer can take, matching `isForBuyers` in `mapAd`. An
      // empty payment type or amount goes out as undefined, not as ''.
      const answer = await apiPost(
        '/uc/p2p/advertisement-list',
        {
          pageNo: pageParam,
          pageSize: PAGE_SIZE,
          direction: choice.side === 'buy' ? 1 : 0,
          currencyName: choice.coin,
          fiatCurrency: choice.fiat,
          paymentMethodType: choice.payType || undefined,
          minTradeAmount: choice.amount || undefined,
        },
        { skipAuth: !choice.signedIn },
      )
      const rows = needList(answer).map(mapAd)
      // Without a total in the answer, the number of rows on this page stands in.
      return { rows, total: readNumber(asRecord(answer).total ?? rows.length) }
    },
    initialPageParam: 1,
    getNextPageParam: (_last, pages) => nextPage(pages, PAGE_SIZE),
  })
