/*
 * Turns gateway frames and polled answers of unknown shape into typed depth, ticker, trades and
 * mark prices. Each parser checks the outer shape first and answers null when it can't use the
 * whole, while a bad level or trade inside a usable list is left out by itself. Depth and ticker
 * go through `bodyOf`, so one parser serves both a wrapped frame and a bare answer. Texts are kept
 * beside the numbers read from them, for display and for calculation.
 */
import { exactNumber, isRecord, readText, type ServerRecord } from '#/core/answers/readAnswer'
import type { DepthLevel } from '#/market-data/orderBook'

/** A frame of the futures gateway. The polled paths answer with what its `data` holds. */
export interface GatewayFrame {
  ch?: string
  epoch?: string
  seq?: number
  ts?: number | string
  age?: number | string
  ageMs?: number | string
  data?: unknown
  type?: string
  symbol?: string
}
/** Prices as the server sent them, by contract, whose name may be written in any way. Null or absent: no price. */
export type Marks = Readonly<Record<string, unknown>>
export interface MarkPricesFrame {
  type: 'markPrices'
  ts: number | string
  age?: number | string
  ageMs?: number | string
  marks: Record<string, number | string | null>
}

export interface FuturesDepth {
  symbol: string
  /** Price and amount as they came, for exact display. */
  bidsRaw: [string, string][]
  asksRaw: [string, string][]
  bids: DepthLevel[]
  asks: DepthLevel[]
  ts: number
  ageMs?: number
}
export interface FuturesTicker {
  symbol: string
  closeRaw: string
  close: number
  volume: number
  turnover: number
  change: number
  /** A fraction: 0.01 is one per cent. */
  chg: number
  fundingRate?: string
  nextFundingTime?: number
  openInterest?: string
  markPrice?: number
  indexPrice?: number
}
export interface FuturesTrade {
  id: string
  price: string
  qty: string
  priceNum: number
  qtyNum: number
  time: number
  isBuyerMaker: boolean
}
export interface MarkPrices {
  ts: number
  marks: Marks
}

/**
 * Zero and negative numbers count as no price, so callers have just `undefined` to test for.
 * `MarkBook` reads its marks through this too.
 */
export const readPositive = (value: unknown) => {
  const number = exactNumber(value)
  return number !== undefined && number > 0 ? number : undefined
}
const isText = (value: unknown): value is string => typeof value === 'string' && value !== ''

/** The contract in a channel's name; empty when the channel is of another kind. */
const symbolOf = (channel: unknown, kind: string) =>
  isText(channel) && channel.startsWith(kind) ? channel.slice(kind.length) : ''

/**
 * A frame counts as wrapped when it has a text `ch` and a record in `data`; otherwise the object
 * is its own body.
 */
const bodyOf = (frame: ServerRecord): ServerRecord =>
  typeof frame.ch === 'string' && isRecord(frame.data) ? frame.data : frame

/**
 * The contract comes from `symbol`, or else from the channel: "fdepth.BTCUSDT" gives "BTCUSDT".
 * Both sides must be arrays, but either may be empty.
 */
export function defaultParseDepth(frame: unknown): FuturesDepth | null {
  if (!isRecord(frame)) return null
  const symbol = isText(frame.symbol) ? frame.symbol : symbolOf(frame.ch, 'fdepth.')
  const body = bodyOf(frame)
  if (!symbol || !Array.isArray(body.bids) || !Array.isArray(body.asks)) return null
  // A `ts` that is present but unreadable gives 0; `timestamp` is looked at just when `ts` is null
  // or absent.
  const depth: FuturesDepth = {
    symbol,
    bidsRaw: [],
    asksRaw: [],
    bids: [],
    asks: [],
    ts: exactNumber(frame.ts ?? body.timestamp) ?? 0,
  }
  readLevels(body.bids, depth.bidsRaw, depth.bids)
  readLevels(body.asks, depth.asksRaw, depth.asks)
  const age = frame.age ?? body.ageMs
  if (typeof age === 'number' && Number.isFinite(age) && age >= 0) depth.ageMs = age
  return depth
}

/**
 * Both lists grow together, so index i means the same level in `raw` and `parsed`. A price must be
 * above zero, but an amount of zero is kept: [100, 0] stays and [0, 5] is skipped.
 */
function readLevels(levels: unknown[], raw: [string, string][], parsed: DepthLevel[]) {
  for (const level of levels) {
    if (!Array.isArray(level) || level.length < 2) continue
    const price = exactNumber(level[0])
    const amount = exactNumber(level[1])
    if (price === undefined || amount === undefined || price <= 0 || amount < 0) continue
    raw.push([readText(level[0]), readText(level[1])])
    parsed.push({ price, amount })
  }
}

/**
 * Without a contract or a positive close there is no ticker. The other figures fall back to 0, so
 * a 0 in `volume` or `chg` can also mean that the server sent nothing readable.
 */
export function defaultParseTicker(frame: unknown): FuturesTicker | null {
  if (!isRecord(frame)) return null
  const body = bodyOf(frame)
  const symbol = [body.symbol, frame.symbol, symbolOf(frame.ch, 'fticker.')].find(isText)
  const close = readPositive(body.close)
  if (!symbol || close === undefined) return null
  const ticker: FuturesTicker = {
    symbol,
    closeRaw: readText(body.close),
    close,
    volume: exactNumber(body.volume) ?? 0,
    turnover: exactNumber(body.turnover) ?? 0,
    change: exactNumber(body.change) ?? 0,
    chg: exactNumber(body.chg) ?? 0,
  }
  if (typeof body.fundingRate === 'string') ticker.fundingRate = body.fundingRate
  if (Number.isFinite(body.nextFundingTime)) ticker.nextFundingTime = body.nextFundingTime as number
  if (typeof body.openInterest === 'string') ticker.openInterest = body.openInterest
  // Left absent unless positive, so that nobody takes 0 for a known price.
  const markPrice = readPositive(body.markPrice)
  const indexPrice = readPositive(body.indexPrice)
  if (markPrice !== undefined) ticker.markPrice = markPrice
  if (indexPrice !== undefined) ticker.indexPrice = indexPrice
  return ticker
}

/**
 * Null means that there was no list at all; an empty array means a list without a usable row.
 */
export function defaultParseTrades(frame: unknown): FuturesTrade[] | null {
  if (!isRecord(frame)) return null
  const framed = typeof frame.ch === 'string' ? frame.data : undefined
  const rows = [frame.trades, framed].find(Array.isArray) as unknown[] | undefined
  if (!rows) return null
  const trades: FuturesTrade[] = []
  rows.forEach((row, index) => {
    if (!isRecord(row)) return
    const price = readText(row.price ?? row.p)
    const qty = readText(row.qty ?? row.amount ?? row.q)
    const priceNum = exactNumber(price)
    const qtyNum = exactNumber(qty)
    if (priceNum === undefined || qtyNum === undefined || priceNum <= 0 || qtyNum < 0) return
    // A row without an id gets one from its time and its place in the list: time 500 at index 2
    // becomes "500-2". Skipped rows count in the index.
    trades.push({
      id: row.id == null ? `${exactNumber(row.time) ?? 0}-${index}` : readText(row.id),
      price,
      qty,
      priceNum,
      qtyNum,
      time: exactNumber(row.time ?? row.ts) ?? 0,
      isBuyerMaker:
        typeof row.isBuyerMaker === 'boolean'
          ? row.isBuyerMaker
          : readText(row.direction).toUpperCase() === 'SELL',
    })
  })
  return trades
}

/**
 * Checks the envelope and not the single prices, which are handed on as they came, in the same
 * object. `MarkBook` reads a price when somebody asks for it.
 */
export function parseMarkPricesFrame(frame: unknown): MarkPrices | null {
  if (!isRecord(frame) || frame.type !== 'markPrices') return null
  const ts = readPositive(frame.ts)
  if (ts === undefined || !isRecord(frame.marks) || Array.isArray(frame.marks)) return null
  return { ts, marks: frame.marks }
}
