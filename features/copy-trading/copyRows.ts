import Big from 'big.js'
import {
  asRecord,
  exactNumber,
  firstPresent,
  readNumber,
  readText,
  type ServerRecord,
} from '#/core/answers/readAnswer'
import { toNumber } from '#/core/answers/rowReader'

/** A lead trader on a list. */
export interface CopyTrader {
  /** Ids stay texts: as numbers, long ones would lose digits. */
  id: string
  publicId: string
  nickname: string
  /** A path on our own server. */
  avatar: string
  verified: boolean
  isPaused: boolean
  /** In percent, like all rates here. */
  winRate: number
  pnl: number
  trades: number
  followers: number
  ret30d: number
  aum: number
  description: string
}

/** One lead trader whom the user copies, or has copied. */
export interface CopyFollow {
  /** Id of the follow itself: unfollowing sends this one, not the trader's. */
  id: string
  traderId: string
  traderNickname: string
  invested: number
  profit: number
  profitRate: number
  status?: number
  /** Only sent for traders who were unfollowed while copied positions stay open. */
  openCopies?: number
}

/** An order that copying has opened. */
export interface CopyOrder {
  id: string
  traderNickname: string
  symbol: string
  side: 'BUY' | 'SELL' | '--'
  /** The order's margin. */
  amount: number
  /** For an open order the unrealized profit, if the server has sent it. */
  profit: number
  /** 0 open, 1 closed, 2 cancelled or liquidated. */
  status: 0 | 1 | 2
  liquidated: boolean
  /** 0 when it is not known. */
  timeMs: number
  /** True for an open order whose unrealized profit isn't known yet. */
  pnlPending: boolean
}

export interface CopyAccountOverview {
  openEquity: number
  marginInUse: number
  unrealizedPnl: number
  realizedPnl: number
  committedBudget: number
  activeTraders: number
  openPositions: number
  availableToAllocate: number
  perTrader: {
    traderId: string
    traderName: string
    allocated: number
    openPositions: number
    unrealizedPnl: number
    realizedPnl: number
  }[]
}

/** NaN for what is missing or no number, so that it equals no status. `null` and an empty text are 0. */
export const strictNumber = (value: unknown): number => (value === null ? 0 : toNumber(value))

/** A fraction in percent, with one decimal. 0.5555 becomes 55.5: as a float, 0.5555 * 100 is just below 55.55. */
export const percentOf = (fraction: number): number =>
  new Big((fraction * 100).toFixed(20)).round(1).toNumber()

export function mapTrader(row: ServerRecord): CopyTrader {
  // Without trades in the last 30 days the figures are those of the trader's whole time, and never a mixture of both.
  const windowed = readNumber(row.windowed_pnl) !== 0 || readNumber(row.windowed_trades) > 0
  const name = windowed ? 'windowed' : 'lifetime'
  return {
    id: readText(row.id),
    publicId: readText(firstPresent(row, 'publicId', 'public_id')),
    nickname: readText(row.nickname),
    avatar: readText(row.avatar),
    verified: strictNumber(row.status) === 1,
    isPaused: strictNumber(firstPresent(row, 'is_paused', 'isPaused')) === 1,
    winRate: windowed ? percentOf(readNumber(row.win_rate)) : readNumber(row.lifetime_win_rate),
    pnl: readNumber(row[`${name}_pnl`]),
    trades: readNumber(row[`${name}_trades`]),
    followers: readNumber(firstPresent(row, 'follower_count', 'followersCount')),
    ret30d: readNumber(row.lifetime_30d_return),
    aum: readNumber(firstPresent(row, 'aum', 'AUM')),
    description: readText(firstPresent(row, 'introduction', 'description')),
  }
}

/** Whoever was unfollowed stays on the list as long as copied positions are open. */
export const isCopying = ({ status, openCopies }: CopyFollow): boolean =>
  openCopies === undefined || status !== 0

export function mapFollow(row: ServerRecord): CopyFollow {
  const { status, openCopies } = row
  return {
    id: readText(row.id),
    traderId: readText(row.traderId),
    traderNickname: readText(row.traderNickname),
    invested: readNumber(firstPresent(row, 'amount', 'allInvestAmount')),
    profit: readNumber(row.profit),
    profitRate: readNumber(row.profitRate),
    ...(status != null && { status: strictNumber(status) }),
    ...(openCopies != null && { openCopies: readNumber(openCopies) }),
  }
}

export function mapCopyOrder(row: ServerRecord): CopyOrder {
  const liquidated = readNumber(firstPresent(row, 'isLiquidated', 'is_liquidated')) === 1
  const status = liquidated ? 2 : readNumber(row.closeStatus) === 1 ? 1 : statusOf(row)
  const live = status === 0 ? liveOpenPnl(row) : undefined
  return {
    id: readText(row.id),
    traderNickname: readText(row.traderNickname),
    symbol: copyPairLabel(row) || '--',
    side: sideOf(row),
    amount: readNumber(firstPresent(row, 'principalAmount', 'amount')),
    profit: live?.pnl ?? readNumber(firstPresent(row, 'profitAndLoss', 'profit')),
    status,
    liquidated,
    timeMs: readNumber(firstPresent(row, 'createTime', 'openTime')),
    pnlPending: status === 0 && !live,
  }
}

function statusOf(row: ServerRecord): CopyOrder['status'] {
  const status = strictNumber(firstPresent(row, 'orderStatus', 'status'))
  if (status === 1 || status === 2) return 2
  return status === 4 ? 1 : 0
}

function sideOf({ side, direction }: ServerRecord): CopyOrder['side'] {
  if (side === 'LONG' || side === 'BUY') return 'BUY'
  if (side === 'SHORT' || side === 'SELL') return 'SELL'
  return (['BUY', 'SELL'] as const)[strictNumber(direction)] ?? '--'
}

export function copyPairLabel({ pair, symbol }: ServerRecord): string {
  const name = readText(pair).trim()
  return name.includes('/') ? name : readText(symbol).trim()
}

export interface LiveOpenPnl {
  pnl: number
  pct: number | undefined
  markPrice: number | undefined
}

/** An open position's profit at the mark price, as the server sends it; undefined unless that is a clean figure. */
export function liveOpenPnl(row: ServerRecord): LiveOpenPnl | undefined {
  const pnl = exactNumber(row.unrealizedPnl)
  if (pnl === undefined) return undefined
  const markPrice = exactNumber(row.markPrice) ?? 0
  return {
    pnl,
    pct: exactNumber(row.unrealizedPnlPct),
    markPrice: markPrice > 0 ? markPrice : undefined,
  }
}

export function mapAccountOverview(answer: unknown): CopyAccountOverview {
  const row = asRecord(answer)
  return {
    openEquity: readNumber(row.openEquity),
    marginInUse: readNumber(row.marginInUse),
    unrealizedPnl: readNumber(row.unrealizedPnl),
    realizedPnl: readNumber(row.realizedPnl),
    committedBudget: readNumber(row.committedBudget),
    activeTraders: readNumber(row.activeTraders),
    openPositions: readNumber(row.openPositions),
    availableToAllocate: readNumber(row.availableToAllocate),
    perTrader: (Array.isArray(row.perTrader) ? row.perTrader.map(asRecord) : []).map((one) => ({
      traderId: readText(one.traderId),
      traderName: readText(one.traderName),
      allocated: readNumber(one.allocated),
      openPositions: readNumber(one.openPositions),
      unrealizedPnl: readNumber(one.unrealizedPnl),
      realizedPnl: readNumber(one.realizedPnl),
    })),
  }
}
