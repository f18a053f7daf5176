/*
 * Builds two account queries for merchants: one gathers four answers and reduces them to the
 * conditions for applying, the other turns trade statistics into numbers. In both, `ask` fetches
 * and `read` maps the answer to the exported type. `isReady` then sums up the conditions as a
 * single yes or no.
 */
import type Big from 'big.js'
import {
  asRecord,
  exactNumber,
  firstPresent,
  needList,
  needRecord,
  readNumber,
} from '#/core/answers/readAnswer'
import { accountRecord } from '#/core/api/accountQuery'
import { apiGet } from '#/core/api/client'
import { availableOf, readBalances } from '#/core/balances/wallets'
import { readDecimal } from '#/core/format/amount'
import { MERCHANT_REQUIREMENTS } from '#/features/p2p/payment-methods/paymentMethods'

/** What it takes to become a merchant, and how much of that the user has. */
export interface MerchantEligibility {
  /** The bond, in USDT. */
  marginRequired: Big
  marginEnough: boolean
  marginAvailable: Big
  hasPaymentMethod: boolean
  kycVerified: boolean
}

export const requirementsQuery = accountRecord({
  queryKey: MERCHANT_REQUIREMENTS,
  // Unknown is not missing: when one of these can't be read, the page says so and offers a retry.
  async ask() {
    // The requests run in parallel, and one that fails makes `Promise.all` reject, so a failed
    // wallet request never passes for a balance of zero.
    const [bond, wallet, methods, user] = await Promise.all([
      apiGet('/uc/p2p/margin-balance'),
      apiGet('/uc/asset/fund-wallets'),
      apiGet('/uc/p2p/payment-methods'),
      apiGet('/uc/user-info'),
    ])
    return {
      bond: needRecord(bond),
      wallet: needList(wallet),
      methods: needList(methods),
      user: needRecord(user),
    }
  },
  read({ bond, wallet, methods, user }): MerchantEligibility {
    const { p2pMerchantMargin, isEnough } = asRecord(bond)
    // `isEnough` counts as the text '1' alone, so a number 1 would read as not enough. Identity
    // counts as verified at status 2, under either spelling of the field.
    return {
      marginRequired: readDecimal(p2pMerchantMargin),
      marginEnough: isEnough === '1',
      marginAvailable: availableOf(readBalances(needList(wallet)), 'USDT'),
      hasPaymentMethod: needList(methods).length > 0,
      kycVerified: exactNumber(firstPresent(asRecord(user), 'realNameStatus', 'real_name_status')) === 2,
    }
  },
})

/**
 * The bond is judged by the server's flag; `marginAvailable` is not compared with `marginRequired`
 * here.
 */
export const isReady = ({ marginEnough, hasPaymentMethod, kycVerified }: MerchantEligibility): boolean =>
  marginEnough && hasPaymentMethod && kycVerified

export interface MerchantStats {
  totalTrades: number
  /** In per cent. */
  completionRate: number
  avgReleaseSeconds: number
  positive: number
  negative: number
  /** In USDT. */
  buyVolume: number
  sellVolume: number
}

export const merchantStatsQuery = accountRecord({
  queryKey: ['p2p', 'merchant-stats'],
  ask: () => apiGet('/uc/p2p/user-stats'),
  read(record): MerchantStats {
    // Also the divisor below: 45 completed of 50 gives 45 * 100 / 50 = 90, and with no trades the
    // rate is 0 instead of NaN.
    const totalTrades = readNumber(record.totalTrades)
    return {
      totalTrades,
      completionRate: totalTrades > 0 ? (readNumber(record.completedTrades) * 100) / totalTrades : 0,
      avgReleaseSeconds: readNumber(record.avgReleaseTimeSeconds),
      positive: readNumber(record.positiveRatings),
      negative: readNumber(record.negativeRatings),
      buyVolume: readNumber(record.totalBuyVolume),
      sellVolume: readNumber(record.totalSellVolume),
    }
  },
})
