import { queryOptions } from '@tanstack/react-query'
import { asRecord, readList, readNumber } from '#/core/answers/readAnswer'
import { accountList } from '#/core/api/accountQuery'
import { apiGet } from '#/core/api/client'
import { mapIeoOrder, mapIeoProject } from './ieoRecords'

export const ieoProjectsQuery = queryOptions({
  queryKey: ['launches', 'ieo-projects'],
  queryFn: async () =>
    readList(await apiGet('/uc/ieo/page-query?pageNo=1&pageSize=20', { skipAuth: true })).map((row) =>
      mapIeoProject(row),
    ),
  meta: { money: true },
})

export const ieoOrdersQuery = accountList({
  queryKey: ['launches', 'ieo-orders'],
  ask: () => apiGet('/uc/ieo/user-order?page=1&limit=50'),
  read: mapIeoOrder,
})

/** The prices in USDT of the coins that a project takes as payment. */
export const payCoinPricesQuery = (projectId: number) =>
  queryOptions({
    queryKey: ['launches', 'ieo-pay-coins', projectId],
    queryFn: async () => {
      const project = asRecord(await apiGet(`/uc/ieo/detail?id=${projectId}`, { skipAuth: true }))
      const prices = Object.entries(asRecord(project.payCoinPrices))
      return new Map(prices.map(([coin, price]) => [coin.toUpperCase(), readNumber(price)]))
    },
    // Prices are read anew each time a project is opened, and follow the market while it stays open.
    gcTime: 0,
    refetchInterval: 10_000,
  })
