/*
 * Turns the server's rows for token sales and subscriptions into records with fixed field names
 * and types. A field may arrive under several names, which are tried through the row reader, and
 * missing values become plain defaults instead of failing the row. A project's status, progress
 * and payment coins are worked out during mapping, so screens read them ready-made.
 */
import { firstPresent, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { reader } from '#/core/answers/rowReader'
import { percentOfWhole } from '#/core/format/numbers'
import { readUtcMs } from '#/core/format/time'

export type ProjectStatus = 'live' | 'upcoming' | 'ended'

/** A sale of new tokens. Prices and limits are in USDT. */
export interface IeoProject {
  id: number
  name: string
  coin: string
  price: number
  /** Tokens on sale, and those sold. */
  allCount: number
  soldCount: number
  progressPct: number
  /** 0: no such limit. */
  min: number
  max: number
  startTime: string
  endTime: string
  /** As it was when the project was read. */
  status: ProjectStatus
  kycRequired: boolean
  payCoins: string[]
  category: string
  shortDescription: string
  bannerUrl: string
  logoUrl: string
  websiteUrl: string
  twitterUrl: string
  telegramUrl: string
  isHot: boolean
  isFeatured: boolean
  distributionDate: string
  /** 0 when it is not known. */
  createdMs: number
}

/** One of the user's subscriptions. */
export interface IeoOrder {
  id: number
  projectId: number
  coin: string
  /** In USDT, whichever coin the user paid with. */
  lockedAmount: number
  buyCount: number
  createdAt: string
  distributionDate: string
  /** The tokens have been handed out. */
  settled: boolean
  projectName: string
}

/**
 * The status is judged against `now` once and stored; it does not move on by itself when a start
 * or end passes, but waits for the next mapping.
 */
export function mapIeoProject(row: ServerRecord, now = Date.now()): IeoProject {
  const { value, text, flag } = reader(row)
  const number = (...names: string[]) => readNumber(value(...names))
  // Besides being shown, both counts stand in for the progress when no percentage above 0 is told:
  // 30 sold of 120 gives 25.
  const allCount = number('allCount')
  const soldCount = number('alreadySoldCnt')
  // The times stay text in the record and are turned into milliseconds here just to find the
  // status.
  const [startTime, endTime] = [readText(row.startTime), readText(row.endTime)]
  return {
    id: readNumber(row.id),
    name: text(['name', 'projectName']),
    coin: text(['coin', 'symbol']),
    price: number('price', 'ieoPrice'),
    allCount,
    soldCount,
    progressPct: progressOf(number('soldPercentage'), soldCount, allCount),
    min: number('min', 'minAllocation'),
    max: number('max', 'maxAllocation'),
    startTime,
    endTime,
    status: statusAt(now, readUtcMs(startTime), readUtcMs(endTime)),
    kycRequired: Number(value('kycRequired', 'kyc_required')) === 1,
    payCoins: readPayCoins(text(['acceptedPayCoins', 'accepted_pay_coins'])),
    category: text(['category', 'type']).trim(),
    shortDescription: text(['shortDescription', 'short_description']).trim(),
    bannerUrl: text(['bannerUrl', 'banner_url', 'banner']),
    logoUrl: text(['logoUrl', 'logo_url', 'logo']),
    websiteUrl: text(['websiteUrl', 'website_url', 'link']),
    twitterUrl: text(['twitterUrl', 'twitter_url']),
    telegramUrl: text(['telegramUrl', 'telegram_url']),
    isHot: flag('isHot', 'is_hot'),
    isFeatured: flag('isFeatured', 'is_featured'),
    distributionDate: text(['distributionDate', 'distribution_date']),
    createdMs: readUtcMs(value('createTime', 'createdAt', 'create_time')),
  }
}

/**
 * 0 stands for a time that is not known. The end is tested first, so a past end wins even without
 * a start. Both bounds belong to the sale: at exactly `start` or `end` it is live. With no start
 * and no past end it counts as upcoming.
 */
function statusAt(now: number, start: number, end: number): ProjectStatus {
  if (end !== 0 && now > end) return 'ended'
  return start !== 0 && now >= start ? 'live' : 'upcoming'
}

/** Percent with one decimal. */
const progressOf = (told: number, sold: number, all: number): number =>
  Math.round(10 * (told > 0 ? Math.min(100, told) : percentOfWhole(sold, all))) / 10

/**
 * ' bnb, usdt,' becomes ['BNB', 'USDT']: the empty piece after the last comma is filtered out. An
 * empty text falls back to USDT.
 */
const readPayCoins = (list: string): string[] =>
  (list || 'USDT')
    .split(',')
    .map((coin) => coin.trim().toUpperCase())
    .filter(Boolean)

/**
 * A boolean `distributed` decides `settled` even against the amount: false with a `giveAmount` of
 * 5 is not settled. Without it, an amount above 0 counts as handed out.
 */
export const mapIeoOrder = (row: ServerRecord): IeoOrder => ({
  id: readNumber(row.id),
  projectId: readNumber(firstPresent(row, 'projectId', 'project_id')),
  coin: readText(firstPresent(row, 'currencyName', 'coin')),
  lockedAmount: readNumber(row.lockedAmount),
  buyCount: readNumber(row.buyCount),
  createdAt: readText(firstPresent(row, 'createdAt', 'createTime')),
  distributionDate: readText(row.distributionDate),
  settled: typeof row.distributed === 'boolean' ? row.distributed : readNumber(row.giveAmount) > 0,
  projectName: readText(row.projectName),
})
