import type { QueryKey } from '@tanstack/react-query'
import { holdSession } from '#/core/api/client'
import { beforeIt, outcomeUnknown } from '#/core/api/failure'
import { allUnseen, ifReadable, keep, retryOf, settle, type Press, type Unconfirmed } from './unconfirmed'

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
  /** How the keys of the screens' lists that would show it begin. */
  shownBy?: readonly QueryKey[]
  /** Instead, where the list stands beside the form: what it shows at this press. */
  shown?: readonly Found[]
  /** For what takes no money, such as a question to our support: it goes out also while the list can't be read. */
  goesUnread?: boolean
  place: () => Promise<Answer>
}

interface Lost<Found> extends Unconfirmed {
  kind: string
  failure: unknown
  /** The exchange took long to not answer, and may still be working on it. */
  isSlow: boolean
  /** False when the list could not be read before it left: then no row is known to be new. */
  canBeProven: boolean
  /** The list just before something else was placed into it. Later rows may be that one's. */
  idsBeforeNext?: ReadonlySet<string>
  findIn: (rows: readonly Found[]) => Found | undefined
}

/** For `read`: one quick try, since the user waits. */
export const QUICK_READ = { retries: 0, timeout: 5000 }

const SLOW_MS = 10_000
const LOOKS_WHEN_SLOW = 5
const BETWEEN_LOOKS_MS = 1500
/** What the list still lacks after so long has never arrived. */
const ARRIVED_WITHIN_MS = 60_000

const idsOf = (rows: readonly Row[]) => new Set(rows.map(({ id }) => id))

/**
 * Places an order, an ad, a bot or a message whose request carries no number of its own. A retry looks for it in the
 * user's list first, and sends nothing while that can't be read; `unconfirmed.ts` says what is a retry.
 *
 * Returns the exchange's answer or, when that was lost, the row that proves it.
 */
export async function placeOnce<Found extends Row, Answer>(
  press: Press,
  placing: Placing<Found, Answer>,
): Promise<Answer | Found> {
  const { kind, read, isSame, becomesSame, shownBy = [], shown = [], goesUnread, place } = placing
  const needSameSession = holdSession()
  const name = JSON.stringify([kind, placing.sent])
  const earlier = retryOf(press, name) as Lost<Found> | undefined
  const isSeen = earlier !== press.inDoubt && earlier?.findIn(shown) !== undefined

  let rows: readonly Found[] | undefined
  if (earlier && !isSeen) {
    press.inDoubt = earlier
    const listed = await lookFor(earlier, read)
    const found = earlier.findIn(listed)
    if (found && !earlier.canBeProven) throw earlier.failure
    if (found) {
      settle(press, name)
      return found
    }
    rows = listed
  } else {
    settle(press, name)
    rows = placing.fresh?.() ?? (await (goesUnread ? ifReadable(read()) : beforeIt(read())))
  }
  needSameSession()

  const known = idsOf(rows ?? shown)
  for (const other of allUnseen() as Lost<Found>[])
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
      failure,
      isSlow: Date.now() - sentAt > SLOW_MS,
      canBeProven: rows !== undefined,
      findIn(now) {
        const added = now.filter((row) => !known.has(row.id) && lost.idsBeforeNext?.has(row.id) !== false)
        // Each of these accounts for one of the rows that were added.
        const turned = (rows ?? []).filter(
          (row) => becomesSame?.(row) && !now.some(({ id }) => id === row.id),
        )
        return added.filter(isSame)[turned.length]
      },
      shownBy,
      isShown: async () => lost.findIn(await read()) !== undefined || Date.now() - sentAt > ARRIVED_WITHIN_MS,
    }
    const found = lost.canBeProven ? lost.findIn((await ifReadable(read())) ?? []) : undefined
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
  for (let look = 1; ; look++) {
    const rows = await read()
    if (!lost.isSlow || look === LOOKS_WHEN_SLOW || lost.findIn(rows)) return rows
    await new Promise((wake) => setTimeout(wake, BETWEEN_LOOKS_MS))
  }
}
