/*
 * Holds the rules of a sale that need no screen: which amounts are accepted, what fee applies,
 * what the user roughly gets, and how cards and order statuses are shown. The functions are pure,
 * and useSell combines them on every render. Amounts are reckoned with Big, so decimal fractions
 * stay exact where plain numbers would drift.
 */
import Big from 'big.js'
import { asRecord, firstPresent, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { exceeds, notBelowZero } from '#/core/format/amount'
import { badgesWith, type GatewayMode } from '#/features/wallet/fiat/fiatRules'

export const SELL_COINS = ['USDT', 'USDC', 'BTC', 'ETH', 'BNB', 'XRP']
/** A number of coins, whatever they are worth. */
const BANXA_MINIMUM = 10

/** What is checked, confirmed and sent. */
export interface Sale {
  mode: GatewayMode
  fiat: string
  coin: string
  amount: string
  /**
   * 0 when there is no card, as in a partner sale, which doesn't send this field.
   */
  accountId: number
  totpCode: string
}

export interface PayoutCard {
  id: number
  bankName: string
  accountNumber: string
  accountHolder: string
}

/**
 * Accepts both spellings of each field name, and turns the answer into the one shape the rest of
 * the form uses.
 */
export const mapOwnCard = (bankcard: ServerRecord): PayoutCard => ({
  id: readNumber(bankcard.id),
  bankName: readText(firstPresent(bankcard, 'bankName', 'bank_name')),
  accountNumber: readText(firstPresent(bankcard, 'bankAccount', 'bank_account')),
  accountHolder: readText(firstPresent(bankcard, 'realName', 'real_name')),
})

/** Iris Calder · ••••0395 */
export const cardLine = ({ accountHolder, accountNumber }: PayoutCard): string =>
  [accountHolder, accountNumber && `••••${accountNumber.slice(-4)}`].filter(Boolean).join(' · ')

export type SellProblem = 'invalid' | 'overBalance' | 'belowMinimum'

/**
 * Returns the first problem only, so the order counts. With the partner and a balance of 20, an
 * amount of 5 is belowMinimum, 10 passes and 25 is overBalance; with a balance of 3, the 5 is
 * overBalance instead.
 */
export function checkSell(
  amount: Big | undefined,
  balance: Big | undefined,
  mode: GatewayMode,
): SellProblem | undefined {
  // Catches a missing amount as well as zero and less, since the comparison gives undefined
  // without an amount.
  if (!amount?.gt(0)) return 'invalid'
  if (exceeds(amount, balance)) return 'overBalance'
  return mode === 'banxa' && amount.lt(BANXA_MINIMUM) ? 'belowMinimum' : undefined
}

export interface SellRate {
  rate: number
  feePercent: string
}
export const usualSellFee: Record<GatewayMode, string> = { banxa: '2.0', manual: '1.0' }

export function readSellRate(answer: unknown, mode: GatewayMode): SellRate {
  const { rate, sellFeePercent } = asRecord(answer)
  // The fee in the answer counts for the manual gateway only. The partner gets its usual 2.0
  // whatever the answer says, and an empty fee falls back to the usual one.
  const own = mode === 'manual' ? readText(sellFeePercent) : ''
  return { rate: readNumber(rate), feePercent: own || usualSellFee[mode] }
}

/** An estimate to show: whoever pays works out the exact sum. */
export function estimateSale(amount: Big | undefined, { rate, feePercent }: SellRate) {
  // Without an amount or a price the sum is 0 and not an error, so the form can call this at any
  // time.
  const gross = amount && rate > 0 ? amount.times(rate) : new Big(0)
  const percent = Math.max(0, readNumber(feePercent))
  const fee = gross.times(percent).div(100)
  // Small fees get four decimals, or they would read as 0.00. At a rate of 1 and 1 percent, 100
  // coins give a fee of 1.00 and 99.00 net, while 0.4 coins give a fee of 0.0040.
  return { fee: fee.toFixed(fee.gte(0.01) ? 2 : 4), net: notBelowZero(gross.minus(fee)).toFixed(2) }
}

export const sellBadge = badgesWith('wallet.fiatWithdraw.statusBadge', {
  PENDING: { key: 'wallet.fiatWithdraw.statusBadge.pending', tone: 'plain' },
  PAID: { key: 'wallet.fiatWithdraw.statusBadge.paid', tone: 'up' },
})
