import { holdSession } from '#/core/api/client'
import { outcomeUnknown } from '#/core/api/failure'
import { REQUEST_TIMEOUT_MS } from '#/core/api/send'
import {
  allUnsettled,
  ifReadable,
  keep,
  retryOf,
  settle,
  WouldBeginAnew,
  type Press,
  type Unconfirmed,
} from './unconfirmed'

interface Row {
  id: string
}

interface Placing<Found extends Row, Answer> {
  /** Names the list that it goes into. */
  kind: string
  /** All that makes it another operation: whom, which coin, how much. */
  sent: unknown
  /** The newest rows of that list, from the exchange. */
  read: () => Promise<readonly Found[]>
  /** Saves the read before sending, where a screen has just read the list: a market order has no time for it. */
  fresh?: () => readonly Found[] | undefined
  /** Whether a row agrees with what was sent, in all that it tells. */
  isSame: (row: Found) => boolean
  /** An older row that may turn into one that agrees, as a waiting order does when it is filled. */
  becomesSame?: (row: Found) => boolean
  /** Where the list stands beside the form: what it shows at this press. */
  shown?: readonly Found[]
  place: () => Promise<Answer>
}

interface Lost<Found> extends Unconfirmed {
  kind: string
  /** The exchange took long to not answer, and may still be working on it until then. */
  mayComeUntil: number
  /** The list before it left. Undefined when it could not be read: then no row is known to be new. */
  before: readonly Found[] | undefined
  /** The list just before something else was placed into it. Later rows may be that one's. */
  idsBeforeNext?: ReadonlySet<string>
  findIn: (rows: readonly Found[]) => Found | undefined
}

/** For `read`: one try, since the user waits. */
export const QUICK_READ = { retries: 0 }

const SLOW_MS = 10_000
const LOOK_WHEN_SLOW_MS = 6000
const BETWEEN_LOOKS_MS = 1500
const ARRIVED_WITHIN_MS = 60_000

const idsOf = (rows: readonly Row[]) => new Set(rows.map(({ id }) => id))

/**
 * Places an order, an ad, a bot or a message whose request carries no number of its own. A retry looks for it in the
 * user's list first; `unconfirmed.ts` says what is a retry.
 *
 * Returns the exchange's answer or, when that was lost, the row that proves it.
 */
export async function placeOnce<Found extends Row, Answer>(
  press: Press,
  placing: Placing<Found, Answer>,
): Promise<Answer | Found> {
  const { kind, read, isSame, becomesSame, shown = [], place } = placing
  const needSameSession = holdSession()
  const name = JSON.stringify([kind, placing.sent])
  const earlier = retryOf(press, name) as Lost<Found> | undefined
  const isSeen = earlier !== press.inDoubt && earlier?.findIn(shown) !== undefined

  let rows: readonly Found[] | undefined
  if (earlier && !isSeen) {
    // Without the warning people may know that row, and mean another one.
    const isProof = press.isHarmless || (earlier === press.inDoubt && earlier.before !== undefined)
    press.inDoubt = earlier
    const listed = await lookFor(earlier, read)
    const found = listed && earlier.findIn(listed)
    if (found && isProof) {
      settle(press, name)
      return found
    }
    if ((found || !listed) && !press.isHarmless) throw new WouldBeginAnew()
    rows = listed ?? earlier.before
  } else {
    settle(press, name)
    rows = placing.fresh?.() ?? (await ifReadable(read()))
  }
  needSameSession()

  const known = idsOf(rows ?? shown)
  for (const other of allUnsettled() as Lost<Found>[])
    if (rows && other.kind === kind && other !== earlier) other.idsBeforeNext ??= known

  const sentAt = Date.now()
  try {
    const answer = await place()
    settle(press, name)
    return answer
  } catch (failure) {
    if (!outcomeUnknown(failure)) {
      // The list lacked the first try a moment ago, so nothing was done at all.
      settle(press, name)
      throw failure
    }
    const lost: Lost<Found> = {
      name,
      kind,
      mayComeUntil: Date.now() - sentAt > SLOW_MS ? Date.now() + ARRIVED_WITHIN_MS : 0,
      before: rows,
      findIn(now) {
        const added = now.filter((row) => !known.has(row.id) && lost.idsBeforeNext?.has(row.id) !== false)
        // Each of these accounts for one of the rows that were added.
        const turned = (rows ?? []).filter(
          (row) => becomesSame?.(row) && !now.some(({ id }) => id === row.id),
        )
        return added.filter(isSame)[turned.length]
      },
    }
    const found = rows ? lost.findIn((await ifReadable(read())) ?? []) : undefined
    if (found) {
      settle(press, name)
      return found
    }
    keep(press, lost)
    press.inDoubt = lost
    throw failure
  }
}

/** Reads the list, and again for some seconds while a slow exchange may still add the row. */
async function lookFor<Found>(lost: Lost<Found>, read: () => Promise<readonly Found[]>) {
  for (const until = Math.min(Date.now() + LOOK_WHEN_SLOW_MS, lost.mayComeUntil); ;) {
    const rows = await ifReadable(read(), REQUEST_TIMEOUT_MS)
    if (Date.now() >= until || !rows || lost.findIn(rows)) return rows
    await new Promise((wake) => setTimeout(wake, BETWEEN_LOOKS_MS))
  }
}
