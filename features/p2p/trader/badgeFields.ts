/*
 * Turns a loosely typed record into the badges shown beside a trader's name. `badgeFieldsFrom`
 * normalises the raw values, and `badgeChips` then builds the list from them: at most one primary
 * chip for the kind of merchant, followed by further badges up to a limit. Neither draws anything;
 * a chip carries its icon, translated label and a tone for the view to colour.
 */
import { asRecord, readNumber, readText } from '#/core/answers/readAnswer'
import type { TFunction } from '#/core/texts/i18n'
import { isSet } from '#/features/p2p/readRecord'

/** What gives a trader the small signs beside the name. */
export interface BadgeFields {
  merchantType: string
  /** 1 silver, 2 gold, 3 diamond. */
  merchantLevel: number
  merchantLevelName: string
  /** A sign of the trader's own, in place of the usual one. */
  merchantBadge: string
  isVerified: boolean
  isOfficial: boolean
  isMarketMaker: boolean
  isInstitutional: boolean
  isPremiumLiquidity: boolean
}

/** Reads a trader's profile, or an ad, where some of these fields may stand in its `trader`. */
export function badgeFieldsFrom(record: unknown): BadgeFields {
  const own = asRecord(record)
  const trader = asRecord(own.trader)
  // Only null or undefined falls through to the nested trader. An explicit `false` on the record
  // itself wins over a `true` inside `trader`.
  const field = (name: keyof BadgeFields) => own[name] ?? trader[name]
  return {
    merchantType: readText(field('merchantType')),
    merchantLevel: readNumber(field('merchantLevel')),
    merchantLevelName: readText(field('merchantLevelName')),
    merchantBadge: readText(field('merchantBadge')),
    isVerified: isSet(field('isVerified')),
    isOfficial: isSet(field('isOfficial')),
    isMarketMaker: isSet(field('isMarketMaker')),
    isInstitutional: isSet(field('isInstitutional')),
    isPremiumLiquidity: isSet(field('isPremiumLiquidity')),
  }
}

export type BadgeTone = 'gold' | 'purple' | 'blue' | 'green'
export interface BadgeChip {
  key: string
  icon: string
  label: string
  tone: BadgeTone
}

/**
 * The position is the merchant level, so the order matters. The empty icon of level 0 is what
 * keeps ordinary traders from getting a chip.
 */
const tiers = [
  { name: 'normal', icon: '' },
  { name: 'silver', icon: '🥈' },
  { name: 'gold', icon: '🥇' },
  { name: 'diamond', icon: '💎' },
] as const

/** A chip for the kind of merchant, then one for each further badge. `hidden` counts those beyond `maxOverlays`. */
export function badgeChips(fields: BadgeFields, maxOverlays: number, t: TFunction) {
  const overlays = overlaysOf(fields, t)
  const primary = primaryBadge(fields, t)
  // The limit doesn't count the primary chip. With four further badges and a limit of 3, three are
  // shown and `hidden` is 1; the `Math.max` keeps it from going negative when there are fewer.
  return {
    chips: [...(primary.icon ? [primary] : []), ...overlays.slice(0, maxOverlays)],
    hidden: Math.max(0, overlays.length - maxOverlays),
  }
}

/**
 * The first match wins: official, by flag or type, then super, then new, and only then the level.
 * Types are compared exactly, so `Official` with a capital falls through to the level.
 */
function primaryBadge(fields: BadgeFields, t: TFunction): BadgeChip {
  const { merchantType, merchantLevel, merchantLevelName } = fields
  // Trimmed, so that a sign of nothing but spaces gives way to the usual icon.
  const own = fields.merchantBadge.trim()
  if (fields.isOfficial || merchantType === 'official')
    return { key: 'official', icon: own || '🛡', label: t('p2p.merchant.type.official'), tone: 'gold' }
  if (merchantType === 'super')
    return { key: 'super', icon: own || '⭐', label: t('p2p.merchant.type.super'), tone: 'purple' }
  if (merchantType === 'new')
    return { key: 'new', icon: own || '🌱', label: t('p2p.merchant.type.new'), tone: 'blue' }
  // A level outside the table, such as 5, counts as level 0. It then has no icon, but a sign of
  // the trader's own still makes it a chip, labelled with the level's name.
  const { name, icon } = tiers[merchantLevel] ?? tiers[0]
  const label = merchantLevelName.trim() || t(`p2p.level.${name}`)
  return { key: 'tier', icon: own || icon, label, tone: 'green' }
}

function overlaysOf(fields: BadgeFields, t: TFunction): BadgeChip[] {
  // The order decides which badges survive the limit: verified is the last to be cut and premium
  // liquidity the first.
  const overlays: [boolean, BadgeChip][] = [
    [
      fields.isVerified,
      { key: 'verified', icon: '✓', label: t('p2p.merchant.overlay.verified'), tone: 'green' },
    ],
    [fields.isMarketMaker, { key: 'mm', icon: '🤝', label: t('p2p.merchant.overlay.mm'), tone: 'blue' }],
    [
      fields.isInstitutional,
      { key: 'institutional', icon: '🏛', label: t('p2p.merchant.overlay.institutional'), tone: 'blue' },
    ],
    [
      fields.isPremiumLiquidity,
      {
        key: 'premiumLiquidity',
        icon: '💧',
        label: t('p2p.merchant.overlay.premiumLiquidity'),
        tone: 'purple',
      },
    ],
  ]
  return overlays.flatMap(([has, chip]) => (has ? [chip] : []))
}
