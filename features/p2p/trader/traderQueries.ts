/*
 * Query definitions for a trader's profile, the trader's reviews page by page and the account's
 * blocked users. Answers pass through the mappers of `./traderRecord`, so screens don't handle raw
 * records. A review page carries its own number, from which the infinite query works out the next
 * one.
 */
import { infiniteQueryOptions, queryOptions } from '@tanstack/react-query'
import { asRecord, needList, needRecord, readNumber } from '#/core/answers/readAnswer'
import { accountList } from '#/core/api/accountQuery'
import { apiGet } from '#/core/api/client'
import { mapBlocked, mapP2PTraderProfile, mapReview } from './traderRecord'

/** A trader's profile, by `uid` or `publicId`. */
export const traderQuery = (uid: string) =>
  queryOptions({
    queryKey: ['p2p', 'trader', uid],
    queryFn: async () =>
      mapP2PTraderProfile(
        needRecord(await apiGet(`/uc/p2p/trader-profile?uid=${encodeURIComponent(uid)}`, { skipAuth: true })),
      ),
  })

export async function fetchTraderReviewPage(uid: string, pageNo: number) {
  const answer = await apiGet(
    `/uc/p2p/user-ratings?uid=${encodeURIComponent(uid)}&pageNo=${pageNo}&pageSize=20`,
  )
  const reviews = needList(answer).map(mapReview)
  const { total, pages } = asRecord(answer)
  return { reviews, total: readNumber(total ?? reviews.length), pages: readNumber(pages ?? 1), pageNo }
}

export const reviewsQuery = (uid: string) =>
  infiniteQueryOptions({
    queryKey: ['p2p', 'trader-reviews', uid],
    queryFn: ({ pageParam }) => fetchTraderReviewPage(uid, pageParam),
    initialPageParam: 1,
    // With `pages` 3, page 1 leads to 2, and page 3 gives undefined, which ends the list. An
    // answer without `pages` counts as 1.
    getNextPageParam: ({ pageNo, pages }) => (pageNo < pages ? pageNo + 1 : undefined),
  })

export const blockedUsersQuery = accountList({
  queryKey: ['p2p', 'blocked-users'],
  ask: () => apiGet('/uc/p2p/blocked-users'),
  read: mapBlocked,
})
