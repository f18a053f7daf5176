import { useQuery } from '@tanstack/react-query'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import {
  accountQuery,
  crossWalletsQuery,
  interestRateQuery,
  isolatedWalletsQuery,
  loansQuery,
  pairsQuery,
} from './marginQueries'
import { useMargin } from './marginState'
import { defaultBorrowCoinForSide, rateDigits } from './rules/loans'
import { pairCode, type MarginPair, type WalletType } from './rules/records'

const noPair = { symbol: 'BTC/USDT', baseCoin: 'BTC', quoteCoin: 'USDT' }

export function useSelectedPair(): MarginPair | undefined {
  const picked = useMargin((margin) => margin.picked)
  const pairs = useQuery(pairsQuery).data
  return pairs?.find(({ symbol }) => symbol === picked) ?? pairs?.[0]
}

/** The names of the selected pair, or those of BTC/USDT while there is none. */
export const useNames = () => useSelectedPair() ?? noPair

/** The account that orders in a pair are paid from: in isolated mode each pair has one of its own. */
export function useAccountOf(code: string) {
  const walletType = useMargin((margin) => margin.walletType)
  return useAccountQuery(accountQuery(walletType, code), walletType === 'cross' || code !== '')
}
/** The account of the selected pair. */
export const useAccount = () => useAccountOf(pairCode(useSelectedPair()))

/** The wallets of a mode: cross, or those of every isolated pair. */
export function useWalletsIn(walletType: WalletType) {
  const cross = useAccountQuery(crossWalletsQuery)
  const isolated = useAccountQuery(isolatedWalletsQuery)
  return walletType === 'cross' ? cross : isolated
}
/** The wallets of the chosen mode. */
export const useWallets = () => useWalletsIn(useMargin((margin) => margin.walletType))

export const useLoansIn = (walletType: WalletType) => useAccountQuery(loansQuery(walletType))
export const useLoans = () => useLoansIn(useMargin((margin) => margin.walletType))

/** The mode that isn't chosen. */
export const useOtherMode = (): WalletType =>
  useMargin(({ walletType }) => (walletType === 'cross' ? 'isolated' : 'cross'))

/** The coin that the loan form borrows or repays. */
export function useLoanCoin(): string {
  const names = useNames()
  const picked = useMargin((margin) => margin.loanCoin)
  const side = useMargin((margin) => margin.side)
  return picked ?? defaultBorrowCoinForSide(names, side)
}

/** Interest rates in percent. The yearly one is undefined until the exchange has told it. */
export function useRates(): { hourly: number; yearly: number | undefined } {
  const pair = useSelectedPair()
  const coin = useLoanCoin()
  const rate = useAccountQuery(interestRateQuery(useNames().symbol, coin), pair !== undefined).data
  const hourly = rate?.hourlyRate ?? pair?.interestRateHourly ?? 0
  return { hourly: hourly * 100, yearly: rate && rate.annualRate * 100 }
}
/** 0.0010%; "--" while there is none. */
export const rateText = (percent: number): string => (percent > 0 ? `${rateDigits(percent)}%` : '--')
