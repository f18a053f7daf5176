import { asRecord, exactNumber, isRecord } from '#/core/answers/readAnswer'
import { MARK_PRICES_CHANNEL } from './frameOrder'

export const FUTURES_DEPTH_POLL_INTERVAL_MS = 3_000
export const FUTURES_TICKER_POLL_INTERVAL_MS = 5_000
export const FUTURES_TRADES_POLL_INTERVAL_MS = 5_000
export const FUTURES_MARK_POLL_INTERVAL_MS = 5_000
const FRESH_FOR_MS = 5_000

export type Kind = 'depth' | 'ticker' | 'trades' | 'marks'

/** One kind of data: where it comes from, and when it is polled next while the gateway does not deliver it. */
export interface Feed {
  channel: string
  path: string
  spacingMs: number
  nextPollAt: number
  distress: number
  isPolling: boolean
  lastGatewayFrame: { frame: object; arrivedAt: number } | undefined
  /** Launch time of the last poll whose answer was used. */
  polledAt: number
  /** The moment that the shown data describes. */
  trueAt: number
}

export interface FeedSpacings {
  depthPollIntervalMs?: number
  tickerPollIntervalMs?: number
  tradesPollIntervalMs?: number
  markPollIntervalMs?: number
}

/** Whoever uses channel and path appends the contract's symbol, except for the marks, which cover all contracts. */
export function openFeeds({
  depthPollIntervalMs = FUTURES_DEPTH_POLL_INTERVAL_MS,
  tickerPollIntervalMs = FUTURES_TICKER_POLL_INTERVAL_MS,
  tradesPollIntervalMs = FUTURES_TRADES_POLL_INTERVAL_MS,
  markPollIntervalMs = FUTURES_MARK_POLL_INTERVAL_MS,
}: FeedSpacings): Record<Kind, Feed> {
  return {
    depth: openFeed('fdepth.', '/market/data/futures/depth?symbol=', depthPollIntervalMs),
    ticker: openFeed('fticker.', '/market/data/futures/ticker?symbol=', tickerPollIntervalMs),
    trades: openFeed('ftrades.', '/market/data/futures/trades?symbol=', tradesPollIntervalMs),
    marks: openFeed(MARK_PRICES_CHANNEL, '/tx/futures/mark-price', markPollIntervalMs),
  }
}

const openFeed = (channel: string, path: string, spacingMs: number): Feed => ({
  channel,
  path,
  spacingMs,
  nextPollAt: -Infinity,
  distress: 0,
  isPolling: false,
  lastGatewayFrame: undefined,
  polledAt: -Infinity,
  trueAt: -Infinity,
})

/** How old the data of a frame was when the server sent it; NaN when the server does not say. */
export function ageOf(frame: object): number {
  const { age, ageMs } = asRecord(frame)
  const value = exactNumber(age ?? ageMs)
  return value !== undefined && value >= 0 ? value : NaN
}

export function defaultIsGatewayFresh(frame: unknown, arrivedAt: number, now: number): boolean {
  if (!isRecord(frame)) return false
  const waited = now - arrivedAt
  return arrivedAt > 0 && waited >= 0 && ageOf(frame) + waited <= FRESH_FOR_MS
}

/**
 * The gateway can go silent while a poll is on its way. What it delivered before that may be newer than the answer,
 * and a price must not go back in time.
 */
export function isOvertakenByGateway({ lastGatewayFrame }: Feed, launchedAt: number): boolean {
  return !!lastGatewayFrame && lastGatewayFrame.arrivedAt - ageOf(lastGatewayFrame.frame) > launchedAt
}

/** A gateway that is cut off from the market goes on sending its last data, although polling has newer. */
export function isOvertakenByPolling({ polledAt }: Feed, frame: object, arrivedAt: number): boolean {
  const age = ageOf(frame)
  return age > FRESH_FOR_MS && arrivedAt - age < polledAt
}
