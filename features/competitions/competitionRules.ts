/*
 * Decides which competitions can be joined, whether the user holds a rank, and in what order
 * leaderboard entries are shown. These are pure functions over the records.
 */
import type { CompetitionItem, CompetitionLeaderboard, LeaderboardEntry } from './competitionRecords'

export const canJoin = ({ status }: CompetitionItem): boolean => status === 'live' || status === 'upcoming'

export type SortKey = 'rank' | 'volume' | 'pnl'
export type Whose = 'all' | 'mine'

/** Sorted by rank, the entries keep the exchange's own order. */
export function sortEntries(
  entries: readonly LeaderboardEntry[],
  sort: SortKey,
  whose: Whose,
): LeaderboardEntry[] {
  // `filter` makes a new array, so the in-place sorts below leave the caller's entries, which may
  // be cached query data, in their order.
  const shown = entries.filter(({ isMe }) => whose === 'all' || isMe)
  if (sort === 'volume') return shown.sort((one, other) => other.tradingVolume - one.tradingVolume)
  return sort === 'pnl' ? shown.sort((one, other) => other.pnl - one.pnl) : shown
}

export const hasRank = ({ myRank }: CompetitionLeaderboard): boolean => myRank !== undefined && myRank > 0
