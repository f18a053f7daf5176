import { IconCrown, IconShield, IconStar } from '#/core/icons/icons'
import { colors } from '#/core/theme/theme'

export const TIER_COLORS = [
  colors.textMuted,
  colors.green,
  colors.blue,
  colors.gold,
  colors.purple,
  colors.gold,
]
export const TIER_ICONS = [IconStar, IconStar, IconShield, IconShield, IconCrown, IconCrown]

/** The index of a level in these lists; levels above the last look like the last. */
export const lookOf = (level: number): number => Math.min(5, Math.max(0, level))
export const tierColor = (level: number): string => TIER_COLORS[lookOf(level)]!
