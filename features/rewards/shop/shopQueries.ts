import { queryOptions } from '@tanstack/react-query'
import { readList, readNumber } from '#/core/answers/readAnswer'
import { accountRecord } from '#/core/api/accountQuery'
import { apiPost } from '#/core/api/client'
import { readRedemption, readShop } from './shopRecords'

/** Needs no session. It is read again when money has moved, since a redemption changes what is left of an item. */
export const shopQuery = queryOptions({
  queryKey: ['rewards', 'shop'],
  queryFn: async () => readShop(await apiPost('/uc/reward-shop/items')),
  meta: { money: true },
})

export const pointsQuery = accountRecord({
  queryKey: ['rewards', 'points'],
  ask: () => apiPost('/uc/reward-shop/points-balance'),
  read: ({ points }) => readNumber(points),
})

export const redemptionsQuery = accountRecord({
  queryKey: ['rewards', 'redemptions'],
  ask: () => apiPost('/uc/reward-shop/my-redemptions', { pageNo: 1, pageSize: 20 }),
  read: ({ rows }) => readList(rows).map(readRedemption),
})
