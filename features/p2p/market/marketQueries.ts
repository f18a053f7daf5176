import { infiniteQueryOptions } from '@tanstack/react-query'
import { asRecord, needList, readNumber } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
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
      const ads = needList(answer).map(mapAd)
      return { ads, total: readNumber(asRecord(answer).total ?? ads.length) }
    },
    initialPageParam: 1,
    getNextPageParam: ({ ads, total }, pages) => {
      const read = pages.reduce((sum, page) => sum + page.ads.length, 0)
      return ads.length > 0 && read < total ? pages.length + 1 : undefined
    },
  })
