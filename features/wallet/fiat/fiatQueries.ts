import { queryOptions } from '@tanstack/react-query'
import { asRecord, needList, readBareList, readText } from '#/core/answers/readAnswer'
import { apiGet, apiPost } from '#/core/api/client'
import { mapFiatOrder, readBanxaStatus, readFiatCurrency, type FiatOrder } from './fiatRules'

export const banxaStatusQuery = queryOptions({
  queryKey: ['wallet', 'fiat-banxa-status'],
  queryFn: async () => readBanxaStatus(await apiGet('/uc/fiat/banxa/status')),
})

export const fiatCurrenciesQuery = queryOptions({
  queryKey: ['wallet', 'fiat-currencies'],
  queryFn: async () =>
    readBareList(await apiGet('/uc/fiat/supported-currencies'))
      .map(readFiatCurrency)
      .filter(({ code }) => code !== ''),
})

const SHOWN_ORDERS = 10

/** Purchases and sales: each screen picks its own. */
export const fiatOrdersQuery = queryOptions({
  queryKey: ['wallet', 'fiat-orders'],
  queryFn: async () =>
    needList(await apiGet(`/uc/fiat/orders?page=1&pageSize=${SHOWN_ORDERS}`))
      .slice(0, SHOWN_ORDERS)
      .map(mapFiatOrder),
  // Not only when stale: a user who comes back from the payment page wants to see what became of the order.
  refetchOnWindowFocus: 'always',
  meta: {
    money: true,
    follows: (orders: readonly FiatOrder[]) => orders.map(({ status }) => status).join(),
  },
})

export const fetchRates = async (coin: string, fiat: string) => {
  const query = new URLSearchParams({ cryptoCurrency: coin, fiatCurrency: fiat })
  return asRecord(await apiGet(`/uc/fiat/rates?${query.toString()}`))
}

export interface CreatedOrder {
  orderNo: string
  /** Address of the page on which the user pays or hands over the coins; empty when there is none. */
  checkout: string
}

interface BanxaOrder {
  type: 'buy' | 'sell'
  fiat: string
  coin: string
  /** Money for a purchase, coins for a sale: both are sent as `fiatAmount`. */
  amount: string
}

export async function createBanxaOrder({ type, fiat, coin, amount }: BanxaOrder): Promise<CreatedOrder> {
  const answer = await apiPost('/uc/fiat/banxa/create-order', {
    fiatCurrency: fiat,
    fiatAmount: amount,
    cryptoCurrency: coin,
    type,
  })
  const { orderNo, checkoutUrl } = asRecord(answer)
  return { orderNo: readText(orderNo), checkout: readText(checkoutUrl) }
}
