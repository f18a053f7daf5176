import {
  asRecord,
  firstPresent,
  readBareList,
  readNumber,
  readText,
  type ServerRecord,
} from '#/core/answers/readAnswer'
import { percentOf, strictNumber, type CopyTrader } from '#/features/copy-trading/copyRows'

export interface TraderPosition {
  symbol: string
  long: boolean
  volume: number
  /** The volume before a part of the position was closed. */
  originalVolume: number
  entryPrice: number
  pnl: number
}
export interface TraderTrade {
  symbol: string
  long: boolean
  pnl: number
  win: boolean
  /** 0 when it is not known. */
  closeTime: number
}

/** What everybody may read about one lead trader. */
export interface TraderProfileData {
  id: string
  publicId: string
  nickname: string
  avatar: string
  introduction: string
  /** Coins, in the order of the pairs: BTC, USDT, ETH. */
  pairs: string[]
  /** Trades currencies instead of futures. */
  forex: boolean
  verified: boolean
  /** Copying is closed for now. */
  unavailable: boolean
  followers: number
  totalTrades: number
  /** Rates are in percent, sums in USDT. */
  ret30d: number
  winRate: number
  totalReturnPct: number
  totalProfit: number
  maxDrawdown: number
  followerPnl: number
  followerOrders: number
  aum: number
  openPositions: TraderPosition[]
  recentTrades: TraderTrade[]
}

export function mapProfile(answer: unknown): TraderProfileData {
  const row = asRecord(answer)
  const verified = strictNumber(row.status) === 1
  const winRate = readNumber(row.winRate)
  return {
    id: readText(row.id),
    publicId: readText(row.publicId),
    nickname: readText(row.nickname),
    avatar: readText(row.avatar),
    introduction: readText(row.introduction),
    pairs: readText(row.tradingPairs)
      .toUpperCase()
      .split(/[,\s/]+/)
      .filter(Boolean),
    forex: strictNumber(row.traderCategory) === 1,
    verified,
    unavailable: !verified || strictNumber(firstPresent(row, 'is_paused', 'isPaused')) === 1,
    followers: readNumber(row.followersCount),
    totalTrades: readNumber(row.totalTrades),
    ret30d: readNumber(row.thirtyDayReturn),
    // Some servers send a fraction, others a percentage.
    winRate: winRate > 0 && winRate <= 1 ? percentOf(winRate) : winRate,
    totalReturnPct: readNumber(row.totalProfitRate),
    totalProfit: readNumber(row.totalProfit),
    maxDrawdown: readNumber(row.maxDrawdown),
    followerPnl: readNumber(row.followerPnlTotal),
    followerOrders: readNumber(row.followerOrdersTotal),
    aum: readNumber(row.aum),
    openPositions: readBareList(row.openPositions).map(mapPosition),
    recentTrades: readBareList(row.recentTrades).map(mapTrade),
  }
}

const marketOf = ({ symbol, direction }: ServerRecord) => ({
  symbol: readText(symbol ?? '--'),
  long: strictNumber(direction) !== 1,
})

function mapPosition(row: ServerRecord): TraderPosition {
  const volume = readNumber(row.volume)
  return {
    ...marketOf(row),
    volume,
    originalVolume: row.originalVolume == null ? volume : readNumber(row.originalVolume),
    entryPrice: readNumber(row.entryPrice),
    pnl: readNumber(row.pnl),
  }
}

const mapTrade = (row: ServerRecord): TraderTrade => ({
  ...marketOf(row),
  pnl: readNumber(row.pnl),
  win: row.result === 'WIN',
  closeTime: readNumber(firstPresent(row, 'closeTime', 'openTime')),
})

export interface TraderPerfHistory {
  /** The total profit up to each day, oldest first. */
  equity: number[]
  /** Month and day, such as 3/7. */
  labels: string[]
  aum: number
  /** The trader's own money. */
  principal: number
}
export const NO_HISTORY: TraderPerfHistory = { equity: [], labels: [], aum: 0, principal: 0 }

export function mapHistory(answer: unknown): TraderPerfHistory {
  const rows = readBareList(asRecord(answer).rows)
  const last = rows.at(-1)
  return {
    equity: rows.map((row) => readNumber(firstPresent(row, 'equity', 'realized_pnl'))),
    labels: rows.map((row) => dayLabel(row.snapshot_date)),
    aum: readNumber(last?.aum),
    principal: readNumber(last?.principal_volume),
  }
}

function dayLabel(value: unknown): string {
  const [, month, day] = /^\d{4}-(\d\d)-(\d\d)/.exec(readText(value)) ?? []
  if (month !== undefined) return `${Number(month)}/${Number(day)}`
  const at = strictNumber(value)
  if (!(at > 0 && at < 8.64e15)) return ''
  const date = new Date(at)
  return `${date.getMonth() + 1}/${date.getDate()}`
}

/** The profile as a trader of the lists, for the sheet that starts copying. */
export const asCopyTrader = (profile: TraderProfileData, history: TraderPerfHistory): CopyTrader => ({
  id: profile.id,
  publicId: profile.publicId,
  nickname: profile.nickname,
  avatar: profile.avatar,
  verified: profile.verified,
  isPaused: profile.unavailable,
  winRate: profile.winRate,
  pnl: profile.totalProfit,
  trades: profile.totalTrades,
  followers: profile.followers,
  ret30d: profile.ret30d,
  aum: profile.aum > 0 ? profile.aum : history.aum,
  description: profile.introduction,
})
