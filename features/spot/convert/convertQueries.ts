/*
 * Connects the convert form to the exchange: queries for the target coins, the rate and the
 * history, and the request that converts.
 */
import { queryOptions } from '@tanstack/react-query'
import { needList } from '#/core/answers/readAnswer'
import { apiGet, apiPost } from '#/core/api/client'
import { plain } from '#/core/format/amount'
import { pairConvertRows, QUOTE_EVERY_MS, readRate, readTargetCoins, type Conversion } from './convertRules'

export const targetCoinsQuery = queryOptions({
  queryKey: ['spot', 'convert-coin-list'],
  queryFn: async () => readTargetCoins(await apiGet('/market/data/quotations/home', { skipAuth: true })),
  staleTime: 300_000,
})

/**
 * Both coins are in the key, so a new pair doesn't show the rate of the previous one.
 */
export const rateQuery = (from: string, to: string) =>
  queryOptions({
    queryKey: ['spot', 'convert-rate', from, to],
    // readRate throws for an answer that isn't a price, which counts as a failure and starts the
    // retries.
    queryFn: async () => {
      const pair = new URLSearchParams({ fromUnit: from, toUnit: to }).toString()
      return readRate(await apiGet(`/market/convert/price?${pair}`, { skipAuth: true }))
    },
    enabled: from !== to,
    refetchInterval: QUOTE_EVERY_MS,
    retry: 4,
    // The count starts at 0, so the four waits are 400, 800, 1200 and 1500 ms.
    retryDelay: (failures) => Math.min(400 * (failures + 1), 1500),
  })

export const convertHistoryQuery = queryOptions({
  queryKey: ['spot', 'convert-history'],
  // The 40 rows are single movements, two for a conversion, so they make about 20 entries.
  queryFn: async () => pairConvertRows(needList(await apiGet('/uc/convert/orders?pageNo=1&pageSize=40'))),
  meta: { money: true },
})

/** No rate is sent: the exchange converts at its own rate of that moment. */
export const sendConversion = ({ from, to, amount }: Conversion) =>
  apiPost('/uc/v2/asset/flash-exchange-v3', { from_field: from, to_field: to, amount: plain(amount) })
