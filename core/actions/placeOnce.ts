import type { QueryKey } from '@tanstack/react-query'
import { holdSession } from '#/core/api/client'
import { beforeIt, outcomeUnknown } from '#/core/api/failure'
import { queryClient } from '#/core/api/queryClient'
import { forgetWithSession } from '#/core/api/token'

interface Placing<Row> {
  /** Tells it from everything else that somebody may place, the amount included. */
  name: string
  /** What the user has placed so far, the newest at least. */
  read: () => Promise<Row[]>
  /** For what takes no money, such as a question to our support: it goes out also while that list can't be read. */
  goesUnread?: boolean
  /** What these are called, from memory while nothing can be missing there: an order at the market has no time to read. */
  known?: () => string[] | undefined
  /** What it is called. */
  nameOf: (row: Row) => string
  isSame: (row: Row) => boolean
  /** Gives what the exchange calls it. */
  place: () => Promise<string>
}

/** For reading them: who wants the price of the moment can't wait for one try after another. */
export const QUICK_READ = { retries: 0, timeout: 5000 }

/** Two polls of what a screen shows. */
const FRESH_MS = 12_000
/** For `known`: a polled answer that is a few seconds old at most, and that nothing done since has outdated. */
export function freshAnswer<Answer>(queryKey: QueryKey): Answer | undefined {
  const state = queryClient.getQueryState<Answer>(queryKey)
  return state && !state.isInvalidated && Date.now() - state.dataUpdatedAt < FRESH_MS ? state.data : undefined
}

/** By then people have looked whether it was placed, and mean another one. */
const KEPT_MS = 60 * 60_000
/** The same where the list on screen shows it, and is read all the time. */
const SEEN_MS = 20_000
/** An exchange that takes so long to answer may still be at it: then it is looked for more than once. */
const SLOW_MS = 10_000
const LOOKS = 5
const BETWEEN_MS = 1500

interface Lost {
  since: number
  looks: number
  find: () => Promise<string | undefined>
}
/** What was placed without an answer. */
const unconfirmed = new Map<string, Lost>()
forgetWithSession(() => unconfirmed.clear())

/**
 * Places an order, an ad, a bot or a support ticket whose request carries no number of its own (what does goes out with
 * `withRequestId`). When its answer is lost, it is looked for among what the user has, and nothing is placed anew before
 * that could be read: two of them would take the money twice.
 */
export async function placeOnce<Row>(placing: Placing<Row>): Promise<string> {
  const { name, read, nameOf, isSame, place } = placing
  const needSameSession = holdSession()
  const lost = unconfirmed.get(name)
  const wasSeen = lost !== undefined && Date.now() - lost.since > SEEN_MS
  if (lost && Date.now() - lost.since < KEPT_MS)
    for (let look = 1; look <= lost.looks; look++) {
      // Who is told once more that it is not known has not seen it yet.
      const found = await lost.find().finally(() => (lost.since = Date.now()))
      if (found !== undefined) {
        unconfirmed.delete(name)
        if (wasSeen && placing.known?.()?.includes(found)) break
        return found
      }
      if (look < lost.looks) await new Promise((wake) => setTimeout(wake, BETWEEN_MS))
    }

  const names = placing.known?.() ?? (await readFirst(placing))?.map(nameOf)
  needSameSession()
  unconfirmed.delete(name)
  if (!names) return place()
  const known = new Set(names)
  const start = Date.now()
  try {
    return await place()
  } catch (failure) {
    if (!outcomeUnknown(failure)) throw failure
    const find = async () => {
      const row = (await read()).find((one) => isSame(one) && !known.has(nameOf(one)))
      return row && nameOf(row)
    }
    const placed = await find().catch(() => undefined)
    if (placed === undefined) {
      const looks = Date.now() - start > SLOW_MS ? LOOKS : 1
      unconfirmed.set(name, { since: Date.now(), looks, find })
      throw failure
    }
    return placed
  }
}

/** Without it nobody could tell later what is new. */
const readFirst = <Row>({ read, goesUnread }: Placing<Row>): Promise<Row[] | undefined> =>
  goesUnread ? read().catch(() => undefined) : beforeIt(read())
