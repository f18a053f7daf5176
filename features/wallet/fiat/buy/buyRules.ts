import Big from 'big.js'
import { asRecord, readNumber, readText } from '#/core/answers/readAnswer'
import { plain, positive } from '#/core/format/amount'
import { badgesWith, type FiatOrder, type GatewayMode } from '#/features/wallet/fiat/fiatRules'

export const BUY_COINS = ['USDT', 'BTC', 'ETH', 'BNB', 'XRP']
export const PRESETS = [50, 100, 250, 500, 1000]
const MINIMUM = 10

export interface BuyCheck {
  /** Set for every amount above 0, even if it has a problem. */
  amount?: Big
  problem?: 'invalid' | 'belowMinimum' | 'decimals'
}

export function checkBuy(typed: string): BuyCheck {
  const amount = positive(typed)
  if (!amount) return { problem: 'invalid' }
  if (amount.lt(MINIMUM)) return { amount, problem: 'belowMinimum' }
  return /\.\d{3,}\s*$/.test(typed) ? { amount, problem: 'decimals' } : { amount }
}

/** What the partner is asked a price for: the sum in the field, or a round one until there is any. */
export const quoteAmount = (typed: string): string => plain(positive(typed) ?? 100)

export interface FiatQuote {
  /** The price of one coin; 0 when there is none. */
  rate: number
  feePercent: string
  /** The partner's own figures, as it wrote them. */
  cryptoAmount?: string
  processingFee?: string
}

const usualFee: Record<GatewayMode, string> = { banxa: '2.0', manual: '1.5' }

export const readRates = ({ rate, buyFeePercent }: Record<string, unknown>): FiatQuote => ({
  rate: readNumber(rate),
  feePercent: readText(buyFeePercent) || usualFee.manual,
})

export function readBanxaPrice(answer: unknown, asked: string): FiatQuote {
  const { cryptoAmount, fiatAmount, processingFee } = asRecord(answer)
  const coins = readNumber(cryptoAmount)
  const money = readNumber(fiatAmount) || readNumber(asked) || 100
  const [coinText, feeText] = [readText(cryptoAmount), readText(processingFee)]
  return {
    rate: coins > 0 ? money / coins : 0,
    feePercent:
      feeText === '' ? usualFee.banxa : new Big(readNumber(processingFee)).div(money).times(100).toFixed(1),
    ...(coinText !== '' && { cryptoAmount: coinText }),
    ...(feeText !== '' && { processingFee: feeText }),
  }
}

/** An estimate to show. The fee has a line of its own and isn't subtracted; without a price `coins` is undefined. */
export function estimateBuy(amount: Big | undefined, quote: FiatQuote | undefined, mode: GatewayMode) {
  const feePercent = quote?.feePercent ?? usualFee[mode]
  return {
    feePercent,
    fee:
      (amount && quote?.processingFee) ??
      (amount ?? new Big(0)).times(readNumber(feePercent)).div(100).toFixed(2),
    coins:
      (amount && quote?.cryptoAmount) ??
      (quote && quote.rate > 0 ? (amount ?? new Big(0)).div(quote.rate).toFixed(8) : undefined),
  }
}

export const buyBadge = badgesWith('wallet.fiatDeposit.statusBadge', {
  PENDING: { key: 'wallet.fiatDeposit.statusBadge.awaitingPayment', tone: 'plain' },
  PAID: { key: 'wallet.fiatDeposit.statusBadge.confirming', tone: 'gold' },
})

export const isPurchase = ({ direction }: FiatOrder): boolean => direction === '' || direction === 'buy'

/** The partner settles its orders itself. */
export const mayCancel = ({ gateway, status }: FiatOrder): boolean =>
  gateway !== 'banxa' && (status === 'PENDING' || status === 'PAID')
export const mayMarkPaid = ({ gateway, status }: FiatOrder): boolean =>
  gateway !== 'banxa' && status === 'PENDING'
export const atPartner = ({ gateway, status }: FiatOrder): boolean =>
  gateway === 'banxa' && (status === 'PENDING' || status === 'PROCESSING')
