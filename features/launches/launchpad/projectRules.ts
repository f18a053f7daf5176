import type Big from 'big.js'
import { plain, positive } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import type { TFunction } from '#/core/texts/i18n'
import { timeLeft } from '#/core/texts/timeLeft'
import type { IeoProject } from '#/features/launches/ieoRecords'

const NEW_FOR_MS = 14 * 86_400_000
export const isNew = ({ isFeatured, createdMs }: IeoProject, now: number): boolean =>
  isFeatured || (createdMs > 0 && now - createdMs < NEW_FOR_MS)

export const isWebAddress = (address: string): boolean => /^https?:\/\//.test(address)

export type PayCoinPrices = ReadonlyMap<string, number>
/** The price of one coin in USDT; 0 when it is not known. */
export const payCoinPrice = (coin: string, prices: PayCoinPrices | undefined): number =>
  coin === 'USDT' ? 1 : (prices?.get(coin) ?? 0)
export const firstPayCoin = ({ payCoins }: IeoProject): string =>
  payCoins.includes('USDT') ? 'USDT' : (payCoins[0] ?? 'USDT')

/** A subscription as the user confirms it and the request sends it. The amount is in USDT. */
export interface IeoSubscription {
  project: IeoProject
  amount: Big
  payCoin: string
}
type Problem = 'invalid' | 'min' | 'max' | 'payCoin'

/** Compares no balance: the exchange decides whether the user can pay. */
export function checkSubscription(
  project: IeoProject,
  typed: string,
  payCoin: string,
  price: number,
): { problem: Problem } | { subscription: IeoSubscription } {
  const { min, max } = project
  const amount = positive(typed)
  if (!amount) return { problem: 'invalid' }
  if (min > 0 && amount.lt(min)) return { problem: 'min' }
  if (max > 0 && amount.gt(max)) return { problem: 'max' }
  if (price <= 0) return { problem: 'payCoin' }
  return { subscription: { project, amount, payCoin } }
}

export const tokensText = ({ price }: IeoProject, amount: number): string =>
  fmtAmount(price > 0 ? amount / price : 0, 4)
export const costText = (amount: number, price: number): string => fmtAmount(amount / price, 8)

/** Values for the question before a subscription and for the success message. */
export const subscriptionValues = ({ project, amount }: IeoSubscription) => ({
  amount: plain(amount),
  tokens: tokensText(project, amount.toNumber()),
  coin: project.coin,
  price: plain(project.price),
})

/** The time left, as 2d 5h 7m, on the last day as 5h 7m 9s, in the last hour as 7m 9s. */
export const countdownText = (target: number, now: number, t: TFunction): string =>
  timeLeft(target - now, t, true)
