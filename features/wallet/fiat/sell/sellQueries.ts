/*
 * Reads the rate for a sale and sends the sale itself, each by way of the chosen gateway. Both
 * functions are used by useSell.
 */
import { queryOptions } from '@tanstack/react-query'
import { asRecord, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { createBanxaOrder, fetchRates, type CreatedOrder } from '#/features/wallet/fiat/fiatQueries'
import type { GatewayMode } from '#/features/wallet/fiat/fiatRules'
import { readSellRate, type Sale } from './sellRules'

/**
 * The mode belongs in the key although the request doesn't carry it: the fee read from the same
 * answer differs by gateway.
 */
export const sellRateQuery = (mode: GatewayMode, fiat: string, coin: string) =>
  queryOptions({
    queryKey: ['wallet', 'fiat-sell-rate', mode, fiat, coin],
    queryFn: async () => readSellRate(await fetchRates(coin, fiat), mode),
  })

export async function sellCoins(sale: Sale): Promise<CreatedOrder> {
  const { mode, fiat, coin, amount, accountId, totpCode } = sale
  if (mode === 'banxa') return createBanxaOrder({ type: 'sell', fiat, coin, amount })
  const answer = await apiPost('/uc/fiat/sell', {
    cryptoCurrency: coin,
    cryptoAmount: amount,
    fiatCurrency: fiat,
    bankAccountId: accountId,
    totpCode: totpCode || undefined,
  })
  // No payment page follows a manual sale. The empty address makes keepCheckout store nothing and
  // the form open nothing.
  return { orderNo: readText(asRecord(answer).orderNo), checkout: '' }
}
