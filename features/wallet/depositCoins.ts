import { queryOptions } from '@tanstack/react-query'
import { readBareList, readText } from '#/core/answers/readAnswer'
import { apiGet } from '#/core/api/client'

export interface CoinOption {
  symbol: string
  name: string
  logo?: string
}

/** Offered while the exchange's own list isn't there, or is empty. */
export const FALLBACK_COINS: CoinOption[] = [
  { symbol: 'BTC', name: 'Bitcoin' },
  { symbol: 'ETH', name: 'Ethereum' },
  { symbol: 'USDT', name: 'Tether' },
  { symbol: 'USDC', name: 'USD Coin' },
]

/** The coin that a link to a deposit or a withdrawal names, else BTC. */
export const linkedCoin = (coin: unknown): string =>
  typeof coin === 'string' && coin !== '' ? coin.toUpperCase() : 'BTC'

export async function fetchDepositCoins(): Promise<CoinOption[]> {
  const coins = readBareList(await apiGet('/uc/deposit/coins'))
    .map((coin) => ({
      symbol: readText(coin.symbol).toUpperCase(),
      name: readText(coin.name) || readText(coin.symbol),
      logo: readText(coin.logo) || undefined,
    }))
    .filter((coin) => coin.symbol !== '')
  return coins.length > 0 ? coins : FALLBACK_COINS
}

/** Shared by the screens to deposit, to withdraw and to recover a deposit. */
export const depositCoinsQuery = queryOptions({
  queryKey: ['wallet', 'deposit-coins'],
  queryFn: fetchDepositCoins,
})
