import { fmtAmount, percentOfWhole } from '#/core/format/numbers'
import type { TFunction } from '#/core/texts/i18n'
import type { FeeTier, TierProjection } from './tierRecords'

export const vipTierLabel = (level: number, t: TFunction): string =>
  level === 0 ? t('content.fees.tierStandard') : t('content.fees.tierVip', { level })

/** Short, but with a decimal where it counts: a tier that requires 1,500,000 must not read as $2M. */
export function fmtTierThreshold(dollars: number): string {
  if (dollars <= 0) return '$0'
  if (dollars >= 999_950) return `$${fmtAmount(dollars / 1e6, 1)}M`
  return dollars >= 1000 ? `$${fmtAmount(dollars / 1000, 1)}K` : `$${fmtAmount(dollars)}`
}

/** 0.00075 is 0.075%. */
export const fmtFeePct = (fee: number): string => `${fmtAmount(fee * 100, 3)}%`

/** The tier that the user has, and the lowest above it; neither when no tier has this level. */
export function placeOf(tiers: readonly FeeTier[], level: number | undefined) {
  const own = tiers.find((tier) => tier.level === level)
  return { own, next: own && tiers.find((tier) => tier.level > own.level) }
}

/** How much lower a fee is than that of the first tier, from 0 to 1. */
export const discountOf = (fee: number, base: number): number =>
  base > 0 ? Math.max(0, (base - fee) / base) : 0

const SHORTEST = 8
const USUAL_BASE = { spotFee: 0.001, futuresFee: 0.0006 }

/** Widths in percent: the largest discount fills its track, and every bar can be seen. */
export function discountBars(tiers: readonly FeeTier[], kind: 'spotFee' | 'futuresFee'): number[] {
  const base = tiers[0]?.[kind] || USUAL_BASE[kind]
  const discounts = tiers.map((tier) => discountOf(tier[kind], base))
  const top = Math.max(0, ...discounts)
  return discounts.map((discount) => (top > 0 ? Math.max(SHORTEST, (discount / top) * 100) : SHORTEST))
}

export interface Goal {
  /** Without a projection: what the user's own tier requires. */
  current: number
  wanted: number
  percent: number
}

/** What the next tier requires, and how much of it the user has reached. */
export function goalsOf(own: FeeTier, next: FeeTier, projection: TierProjection | undefined) {
  const goal = (current: number, wanted: number, threshold: number): Goal => ({
    current,
    wanted,
    percent: percentOfWhole(current, threshold),
  })
  const { volume30d, currentBalance, nextVolumeThreshold, nextBalanceThreshold } = projection ?? {}
  return {
    isReal: volume30d !== undefined && currentBalance !== undefined,
    volume: goal(volume30d ?? own.volumeReq, next.volumeReq, nextVolumeThreshold ?? next.volumeReq),
    balance: goal(currentBalance ?? own.balanceReq, next.balanceReq, nextBalanceThreshold ?? next.balanceReq),
  }
}
