/*
 * Turns the server's raw answers into the typed records that the referral screens use, so that
 * missing fields and differing spellings are dealt with in one place. The row readers for
 * commissions and invitees accept a field in snake case or camel case. Two readers do more:
 * readRates falls back on the usual rates part by part, and readNetwork merges two lists into one
 * entry for each depth.
 */
import {
  asRecord,
  exactNumber,
  firstPresent,
  readBareList,
  readList,
  readNumber,
  readText,
  type ServerRecord,
} from '#/core/answers/readAnswer'

/**
 * For counts and ranks: 2.6 reads as 3.
 */
const readWhole = (value: unknown) => Math.round(readNumber(value))
/**
 * A missing level counts as 1 and a lower one is raised to it, so 0 and -2 both give 1. Nothing
 * caps it from above.
 */
const readLevel = (value: unknown) => Math.max(1, readWhole(value ?? 1))

export interface ReferralCommission {
  rewardAmount: number
  coin: string
  fromUser: string
  date: string
  /** 1 for a direct invitee, 2 for one of theirs. */
  level: number
  sourceType: string
  /** The market, for a trade. */
  eventSource: string
}

/**
 * A row without a coin counts as USDT. The coin is put in capitals, so that later comparisons
 * needn't care about case.
 */
export const readCommission = (row: ServerRecord): ReferralCommission => ({
  rewardAmount: readNumber(firstPresent(row, 'reward_amount', 'rewardAmount')),
  coin: readText(row.coin ?? 'USDT').toUpperCase(),
  fromUser: readText(firstPresent(row, 'deposit_username', 'depositUsername')).trim(),
  date: readText(firstPresent(row, 'audit_date', 'auditDate')),
  level: readLevel(firstPresent(row, 'level', 'tier')),
  sourceType: readText(firstPresent(row, 'source_type', 'sourceType')),
  eventSource: readText(firstPresent(row, 'event_source', 'eventSource')),
})

export interface ReferralInvitee {
  uid: string
  email: string
  joined: string
  tradeCount: number
  kycVerified: boolean
}

/**
 * Only a status of exactly 2 counts as verified; a missing or different one doesn't.
 */
export const readInvitee = (row: ServerRecord): ReferralInvitee => ({
  uid: readText(firstPresent(row, 'id', 'uid')),
  email: readText(row.email).trim(),
  joined: readText(firstPresent(row, 'registration_time', 'registrationTime', 'register_time')),
  tradeCount: readWhole(firstPresent(row, 'trade_count', 'tradeCount')),
  kycVerified: readNumber(firstPresent(row, 'real_name_status', 'realNameStatus')) === 2,
})

export interface ReferralLeaderboardEntry {
  rank: number
  displayName: string
  inviteeCount: number
  totalCommission: number
  commissionUnit: string
  isMe: boolean
}
export interface ReferralLeaderboard {
  entries: ReferralLeaderboardEntry[]
  /**
   * Undefined when the server names no rank, which keeps that apart from a rank of 0.
   */
  myRank: number | undefined
}

/**
 * `(myRank ?? null) === null` catches null and undefined in one test, before readWhole could turn
 * a missing rank into a number.
 */
export const readLeaderboard = ({ entries, myRank }: ServerRecord): ReferralLeaderboard => ({
  entries: readBareList(entries).map((row) => ({
    rank: readWhole(row.rank),
    displayName: readText(row.displayName),
    inviteeCount: readWhole(row.inviteeCount),
    totalCommission: readNumber(row.totalCommission),
    commissionUnit: readText(row.commissionUnit ?? 'USDT'),
    isMe: Boolean(row.isMe),
  })),
  myRank: (myRank ?? null) === null ? undefined : readWhole(myRank),
})

export interface ReferralRateTier {
  tier: number
  /** The share of a trading fee that the inviter gets, as a fraction. */
  rate: number
}
export interface ReferralRates {
  spotTiers: ReferralRateTier[]
  /**
   * The rate for direct invitees, kept beside the tiers so that callers needn't search for level
   * 1.
   */
  l1Share: number
  signupBonus: number
  kycBonus: number
  signupEnabled: boolean
  kycEnabled: boolean
}

/**
 * Used for the first tier and for `l1Share`, so the two agree, and again in readRates when no
 * direct rate is usable.
 */
const USUAL_SHARE = 0.2
/** Shown until the exchange names its rates. */
export const usualRates: ReferralRates = {
  spotTiers: [
    { tier: 1, rate: USUAL_SHARE },
    { tier: 2, rate: 0.1 },
  ],
  l1Share: USUAL_SHARE,
  signupBonus: 5,
  kycBonus: 10,
  signupEnabled: true,
  kycEnabled: true,
}

/**
 * Each part falls back by itself: an answer with nothing but a signupBonusAmount of 7 gives 7
 * there and the usual values elsewhere. A bonus counts as enabled unless its flag says otherwise.
 */
export function readRates(answer: unknown): ReferralRates {
  const { rates, ...bonuses } = asRecord(answer)
  // Keeps the spot rows that are enabled, where a missing flag counts as enabled and 1, '1' and
  // true are all accepted. Sorting by level gives CommissionTiers its order.
  const spotTiers = readBareList(rates)
    .filter((row) => readText(row.event_source).toUpperCase() === 'SPOT' && Number(row.enabled ?? 1) === 1)
    .map((row) => ({ tier: readLevel(row.tier_level), rate: readNumber(row.share_rate) }))
    .sort((one, other) => one.tier - other.tier)
  // A missing level 1 and a rate of 0 both end up as the usual share. If only level 2 is left at
  // 0.05, the tiers hold just that one while `l1Share` is 0.2.
  const direct = spotTiers.find(({ tier }) => tier === 1)?.rate ?? 0
  return {
    spotTiers: spotTiers.length > 0 ? spotTiers : usualRates.spotTiers,
    l1Share: direct > 0 ? direct : USUAL_SHARE,
    signupBonus: exactNumber(bonuses.signupBonusAmount) ?? usualRates.signupBonus,
    kycBonus: exactNumber(bonuses.kycBonusAmount) ?? usualRates.kycBonus,
    signupEnabled: Boolean(bonuses.signupBonusEnabled ?? true),
    kycEnabled: Boolean(bonuses.kycBonusEnabled ?? true),
  }
}

export interface AffiliateTier {
  tierName: string
  rate: number
}

export const readAffiliateTiers = (answer: unknown): AffiliateTier[] =>
  readBareList(Array.isArray(answer) ? answer : asRecord(answer).tiers).flatMap(
    ({ tierName, commissionRate }) => {
      // A row without a name or a readable rate is dropped, since flatMap adds nothing for an
      // empty list. Reading such a rate as 0 would show a tier that pays nothing.
      const rate = exactNumber(commissionRate)
      return (tierName ?? null) === null || rate === undefined ? [] : [{ tierName: readText(tierName), rate }]
    },
  )

export interface AffiliateStatus {
  isPartner: boolean
  hasApplied: boolean
  tierName: string
  rate: number | undefined
}

/**
 * Only the exact status 'ACTIVE' makes a partner. An unreadable rate stays undefined, and
 * AffiliateCard then leaves it out of its text.
 */
export const readAffiliateStatus = (row: ServerRecord): AffiliateStatus => ({
  isPartner: row.status === 'ACTIVE',
  hasApplied: Boolean(row.hasPendingApplication),
  tierName: readText(row.tierName),
  rate: exactNumber(row.commissionRate),
})

/** Everybody at one distance from the user: 1 for direct invitees, 2 for those they invited. */
export interface ReferralNetworkDepth {
  depth: number
  memberCount: number
  /**
   * Shown as the number of payouts.
   */
  eventCount: number
  totalEarned: number
}

/** Keeps a wrong `maxTier` from filling the screen: each depth is a line. */
const DEEPEST = 20

export function readNetwork({ maxTier, tiers, earningsByTier }: ServerRecord): ReferralNetworkDepth[] {
  // A missing maxTier gives 3 depths, 50 is cut to 20, and 0 is raised to 1. Each depth starts
  // with zeros, so those that the lists below don't mention remain in the result.
  const depths = Math.min(DEEPEST, readLevel(maxTier ?? 3))
  const network = Array.from({ length: depths }, (_, index) => ({
    depth: index + 1,
    memberCount: 0,
    eventCount: 0,
    totalEarned: 0,
  }))
  for (const row of readList(tiers)) {
    // Depth 2 sits at index 1. A depth of 0 or one beyond the limit finds no entry, and its row is
    // skipped.
    const level = network[readWhole(row.depth) - 1]
    // Set, not added: if a depth comes twice, the later row counts.
    if (level) level.memberCount = readWhole(row.member_count)
  }
  for (const row of readList(earningsByTier)) {
    const level = network[readWhole(row.level) - 1]
    if (!level) continue
    // Added up, since a level may have several rows: 3 events worth 1.5 and 2 worth 0.5 make 5
    // events and 2 in all.
    level.eventCount += readWhole(row.event_count)
    level.totalEarned += readNumber(row.total_earned)
  }
  return network
}
