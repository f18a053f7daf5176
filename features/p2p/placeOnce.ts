import { outcomeUnknown } from '#/core/api/failure'
import { forgetWithSession } from '#/core/api/token'

interface Placing<Row> {
  /** Tells it from everything else that somebody may place, the amount included. */
  name: string
  /** What the user has placed so far, the newest at least. */
  read: () => Promise<Row[]>
  /** What it is called. */
  nameOf: (row: Row) => string
  isSame: (row: Row) => boolean
  /** Gives what the exchange calls it. */
  place: () => Promise<string>
}

/** By then people have looked whether it was placed, and mean another one. */
const KEPT_MS = 60 * 60_000

/** How to find what was placed without an answer. */
const unconfirmed = new Map<string, { since: number; find: () => Promise<string | undefined> }>()
forgetWithSession(() => unconfirmed.clear())

/**
 * Places an order or an ad whose request carries no number of its own. When its answer is lost, it is looked for among what
 * the user has, and nothing is placed anew before that could be read: two of them would hold the money twice.
 */
export async function placeOnce<Row>({ name, read, nameOf, isSame, place }: Placing<Row>): Promise<string> {
  const lost = unconfirmed.get(name)
  const found = lost && Date.now() - lost.since < KEPT_MS ? await lost.find() : undefined
  unconfirmed.delete(name)
  if (found !== undefined) return found

  const before = await read().catch(() => undefined)
  try {
    return await place()
  } catch (failure) {
    if (!outcomeUnknown(failure) || !before) throw failure
    const known = new Set(before.map(nameOf))
    const find = async () => {
      const row = (await read()).find((one) => isSame(one) && !known.has(nameOf(one)))
      return row && nameOf(row)
    }
    unconfirmed.set(name, { since: Date.now(), find })
    const placed = await find().catch(() => undefined)
    if (placed === undefined) throw failure
    unconfirmed.delete(name)
    return placed
  }
}
