import { exactNumber, isRecord } from '#/core/answers/readAnswer'

/*
 * After a restart of the server or a reconnection, frames can arrive twice or out of order. The tracker tells which
 * of them to take.
 */

export const FRAME_ORDER_STALE_LIMIT_MS = 5_000
export const MARK_ORDER_ALIVE_MS = 3_000
export const MARK_PRICES_CHANNEL = 'markPrices'

export interface FrameOrderOptions {
  clock?: () => number
  staleLimitMs?: number
  markAliveMs?: number
}

export interface FrameOrderTracker {
  accept(channel: string, frame: unknown, takenAt?: number): boolean
  /** Forgets one channel, or all of them. */
  reset(channel?: string): void
}

interface OrderedFrame {
  epoch?: unknown
  seq?: unknown
  type?: unknown
  ts?: unknown
  marks?: unknown
}

export function createFrameOrderTracker({
  clock = Date.now,
  staleLimitMs = FRAME_ORDER_STALE_LIMIT_MS,
  markAliveMs = MARK_ORDER_ALIVE_MS,
}: FrameOrderOptions = {}): FrameOrderTracker {
  const channels = new Map<string, { epoch: string; seq: number; takenAt: number }>()
  let marks: { ts: number; takenAt: number } | undefined

  function acceptMarks(frame: OrderedFrame, takenAt: number): boolean {
    if (frame.type !== undefined && frame.type !== MARK_PRICES_CHANNEL) return false
    if (frame.marks !== undefined && (!isRecord(frame.marks) || Array.isArray(frame.marks))) return false
    const ts = exactNumber(frame.ts)
    if (!ts || ts < 0) return false
    const age = marks ? takenAt - marks.takenAt : NaN
    if (marks && ts <= marks.ts && age >= 0 && age < markAliveMs) return false
    marks = { ts, takenAt }
    return true
  }

  function acceptNumbered(channel: string, { epoch, seq }: OrderedFrame, takenAt: number): boolean {
    if (epoch === undefined || epoch === null || epoch === '' || seq === undefined || seq === null)
      return true
    if (typeof epoch !== 'string' || typeof seq !== 'number' || !Number.isFinite(seq)) return false
    const last = channels.get(channel)
    if (!last) {
      channels.set(channel, { epoch, seq, takenAt })
      return true
    }
    if (epoch === last.epoch && seq < last.seq) return false
    // An older epoch is a late frame for as long as the newer one is alive, and the truth once that has gone quiet.
    // A clock that was set back proves nothing about age.
    const age = takenAt - last.takenAt
    if (epoch < last.epoch && age >= 0 && age <= staleLimitMs) return false
    last.epoch = epoch
    last.seq = seq
    last.takenAt = takenAt
    return true
  }

  return {
    accept(channel, frame, takenAt) {
      if (typeof channel !== 'string' || !channel || !isRecord(frame)) return false
      const at = Number.isFinite(takenAt) ? (takenAt as number) : clock()
      return channel === MARK_PRICES_CHANNEL ? acceptMarks(frame, at) : acceptNumbered(channel, frame, at)
    },
    reset(channel) {
      if (channel === undefined) channels.clear()
      else channels.delete(channel)
      if (channel === undefined || channel === MARK_PRICES_CHANNEL) marks = undefined
    },
  }
}
