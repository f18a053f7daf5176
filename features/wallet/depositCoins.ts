import { queryOptions } from '@tanstack/react-query'
import { readBareList, readText } from '#/core/answers/readAnswer'
import { apiGet } from '#/core/api/client'

export interface CoinOption {
  symbol: string
  name: string
  logo?: string | undefined
}

/** The coins that can always be named, also before the exchange has answered. */
export const FALLBACK_COINS: CoinOption[] = [
  { symbol: 'BTC', name: 'Bitcoin' },
  { symbol: 'ETH', name: 'Ethereum' },
  { symbol: 'USDT', name: 'Tether' },
  { symbol: 'USDC', name: 'USD Coin' },
]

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

/** One list for every screen that chooses a coin to deposit, withdraw or look for. */
export const depositCoinsQuery = queryOptions({
  queryKey: ['wallet', 'deposit-coins'],
  queryFn: fetchDepositCoins,
})
