/*
 * Turns loosely typed server answers about competitions into records with fixed fields, so that
 * screens and rules need no null checks of their own. A row goes through `readCompetition`, which
 * also works out the highest payout from the prize list; a leaderboard goes through
 * `readLeaderboard`, which accepts two shapes of answer. Unknown states and types fall back to a
 * default instead of failing.
 */
import {
  asRecord,
  entryOf,
  exactNumber,
  parseJson,
  readBareList,
  readList,
  readNumber,
  readText,
  type ServerRecord,
} from '#/core/answers/readAnswer'
import { parseUtcMs, readUtcMs } from '#/core/format/time'

export type CompetitionStatus = 'live' | 'upcoming' | 'completed' | 'ended'
export type CompetitionType = 'pnl' | 'roi' | 'volume'

export interface CompetitionItem {
  id: string
  name: string
  prizePool: number
  /** The most that the ranks get together; undefined when that isn't known. */
  maxPayout: number | undefined
  prizeUnit: string
  /** 0 when unknown. */
  startMs: number
  endMs: number
  participants: number
  maxParticipants: number
  status: CompetitionStatus
  type: CompetitionType
  joined: boolean
  disqualified: boolean
}

/**
 * States missing from this table, such as 'cancelled', become 'ended' in `readCompetition`, so a
 * state new to the server can't be joined until it is added here.
 */
const statuses: Record<string, CompetitionStatus> = {
  active: 'live',
  upcoming: 'upcoming',
  completed: 'completed',
}
/**
 * 'volume' has no entry because it is the fallback for whatever isn't found here.
 */
const types: Record<string, CompetitionType> = { pnl: 'pnl', roi: 'roi' }

/** The most that a competition pays: the prizes of its ranks, capped at its pool where that is known. */
export function rankedMaxPayout(pool: number, distribution: unknown): number | undefined {
  // The prize list may come as JSON text or already parsed. Text that doesn't parse ends up as no
  // ranks, and so as undefined.
  const ranks = typeof distribution === 'string' ? parseJson(distribution) : distribution
  // Amounts that aren't exact numbers count as 0, and negative ones are dropped: 5000, '3000',
  // 2000, -1 and '5 USDT' add up to 10000.
  const total = readBareList(ranks)
    .map(({ amount }) => exactNumber(amount) ?? 0)
    .filter((amount) => amount > 0)
    .reduce((sum, amount) => sum + amount, 0)
  if (total === 0) return undefined
  // A pool of 0 counts as unknown and sets no cap. With ranks worth 10000, a pool of 5000 gives
  // 5000 and a pool of 0 gives 10000.
  return pool > 0 ? Math.min(pool, total) : total
}

export function readCompetition(row: ServerRecord): CompetitionItem {
  const prizePool = readNumber(row.prizePool)
  return {
    id: readText(row.publicId ?? row.id),
    name: readText(row.name),
    prizePool,
    maxPayout: rankedMaxPayout(prizePool, row.prizeDistribution),
    prizeUnit: readText(row.coin ?? 'USDT'),
    startMs: readUtcMs(row.startTime),
    endMs: readUtcMs(row.endTime),
    participants: readNumber(row.participants),
    maxParticipants: readNumber(row.maxParticipants),
    status: entryOf(statuses, readText(row.status)) ?? 'ended',
    type: entryOf(types, readText(row.type)) ?? 'volume',
    joined: Boolean(row.joined),
    disqualified: Boolean(row.disqualified),
  }
}

export interface LeaderboardEntry {
  rank: number
  displayName: string
  tradingVolume: number
  pnl: number
  isMe: boolean
}

export interface CompetitionLeaderboard {
  entries: LeaderboardEntry[]
  /**
   * Undefined when the server sends null or nothing. A 0 is kept as 0, and `hasRank` treats both
   * as no rank.
   */
  myRank: number | undefined
  meDisqualified: boolean
  meDisqualifiedReason: string
  /** 0 when unknown. */
  updatedMs: number
}

/**
 * The rank is cut to a whole number, so '1.9' becomes 1.
 */
const readEntry = (row: ServerRecord): LeaderboardEntry => ({
  rank: Math.trunc(readNumber(row.rank)),
  displayName: readText(row.displayName ?? 'anon'),
  tradingVolume: readNumber(row.tradingVolume),
  pnl: readNumber(row.pnl),
  isMe: Boolean(row.isMe),
})

/** Competitions that have not begun answer with a bare list. */
export function readLeaderboard(answer: unknown): CompetitionLeaderboard {
  const own = asRecord(answer)
  return {
    entries: readList(Array.isArray(answer) ? answer : own.entries).map(readEntry),
    myRank: (own.myRank ?? null) === null ? undefined : Math.trunc(readNumber(own.myRank)),
    meDisqualified: Boolean(own.meDisqualified),
    meDisqualifiedReason: readText(own.meDisqualifiedReason),
    updatedMs: parseUtcMs(own.lastUpdated) || 0,
  }
}
