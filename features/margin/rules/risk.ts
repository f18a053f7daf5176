import { percentOfWhole } from '#/core/format/numbers'
import type { TextKey } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'
import type { MarginAccount, MarginPair } from './records'

/** The ratio at the right end of the risk bar. */
export const RISK_BAR_MAX_RATIO = 5
/** From this ratio on an account is healthy. */
export const RISK_SAFE_RATIO = 2

export interface MarginRiskLevel {
  label: TextKey
  tone: 'up' | 'gold' | 'down'
  color: string
}
const healthy: MarginRiskLevel = { label: 'markets.futures.crossHealthy', tone: 'up', color: colors.green }

export const limitsOf = (pair: MarginPair | undefined) => ({
  liquidation: pair?.liquidationRatio ?? 1.1,
  call: pair?.marginCallRatio ?? 1.3,
})

/**
 * The ratio to judge an account by. The exchange sends 0 for an account without debt, but also for one that has lost
 * everything: only the debt tells them apart, and the second must not read "Healthy".
 */
export const ratioOf = ({ marginRatio, totalDebtUsd, totalEquityUsd }: MarginAccount): number | undefined =>
  marginRatio || (totalDebtUsd > 0 ? Math.max(totalEquityUsd / totalDebtUsd, Number.MIN_VALUE) : undefined)

/** Only for an account that has been read: no ratio means no debt, and that is healthy. */
export function marginRiskLevel(ratio: number | undefined, pair: MarginPair | undefined): MarginRiskLevel {
  const { liquidation, call } = limitsOf(pair)
  if (!ratio) return healthy
  if (ratio < liquidation) return { label: 'earn.loans.liquidation', tone: 'down', color: colors.red }
  if (ratio < call) return { label: 'earn.loans.marginCall', tone: 'gold', color: colors.gold }
  if (ratio < RISK_SAFE_RATIO)
    return { label: 'markets.margin.status.caution', tone: 'gold', color: colors.gold }
  return healthy
}

export const ratioText = (ratio: number | undefined): string => (ratio ? `${ratio.toFixed(2)}×` : '∞')

/** Where a ratio stands on the bar, in per cent of its width. */
const placeOf = (ratio: number) => percentOfWhole(ratio, RISK_BAR_MAX_RATIO)

export interface RiskScale {
  /** From left to right: liquidation, margin call, caution, healthy. */
  zones: { start: number; width: number }[]
  marker: number
}

export function riskScale(ratio: number | undefined, pair: MarginPair | undefined): RiskScale {
  const { liquidation, call } = limitsOf(pair)
  const ends = [0, placeOf(liquidation), placeOf(call), placeOf(RISK_SAFE_RATIO), 100]
  return {
    zones: ends
      .slice(1)
      .map((end, index) => ({ start: ends[index]!, width: Math.max(0, end - ends[index]!) })),
    marker: Math.max(0, (ratio ? placeOf(ratio) : 100) - 1),
  }
}
