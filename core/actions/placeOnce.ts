import { holdSession } from '#/core/api/client'
import { mayHaveBeenDone } from '#/core/api/failure'
import { REQUEST_TIMEOUT_MS } from '#/core/api/send'
import {
  allUnconfirmed,
  forgetRequest,
  ifReadable,
  keep,
  retryOf,
  AskFirst,
  type Press,
  type UnconfirmedRequest,
} from './unconfirmed'

interface Row {
  id: string
}

interface Placing<Found extends Row, Answer> {
  /** Names the list that gets the new row. */
  kind: string
  /** All that tells this operation from another: whom, which coin, how much. */
  sent: unknown
  /** The newest rows of that list, from the exchange. */
  read: () => Promise<readonly Found[]>
  /** The list, if a screen has just read it. Then it isn't read again before sending: a market order can't wait. */
  fresh?: () => readonly Found[] | undefined
  /** For what trades at the price of the moment: on a slow line it leaves before the list has come. */
  atMarket?: boolean
  /** Whether a row agrees with what was sent, in all that it tells. */
  isSame: (row: Found) => boolean
  /** An older row that may turn into one that agrees, as a waiting order does when it is filled. */
  becomesSame?: (row: Found) => boolean
  /** The rows that the user sees beside the form at this press. */
  shown?: readonly Found[]
  place: () => Promise<Answer>
}

interface UnconfirmedPlacing<Found> extends UnconfirmedRequest {
  kind: string
  /** Until this time the row of a slow request may still appear. */
  mayComeUntil: number
  /**
   * The list before the request left. Undefined when it could not be read, before this request or before the next: then no
   * row is known to be this one's.
   */
  before: readonly Found[] | undefined
  /** The list just before something else was placed into it. Later rows may belong to that. */
  idsBeforeNext?: ReadonlySet<string>
  /** The row that this request has added. */
  findIn: (rows: readonly Found[]) => Found | undefined
}

/** For `read`: one try, since the user waits. */
export const QUICK_READ = { retries: 0 }

/** After a request that got no answer for this long, the exchange may still be working on it. */
const SLOW_MS = 10_000
/** How long after such a request its row may still appear. */
const ARRIVED_WITHIN_MS = 60_000
/** How long a retry then looks for the row. */
const LOOK_WHEN_SLOW_MS = 6000
const BETWEEN_LOOKS_MS = 1500

/** How long what trades at the market waits for the list. */
const MARKET_WAIT_MS = 700

const idsOf = (rows: readonly Row[]) => new Set(rows.map(({ id }) => id))

/**
 * Places an order, an ad, a bot or a message whose request carries no id of its own. A retry looks for its row in the
 * user's list first, and sends only if it finds none. `unconfirmed.ts` says what is a retry.
 *
 * Returns the exchange's answer or, when that was lost, the row that proves it.
 */
export async function placeOnce<Found extends Row, Answer>(
  press: Press,
  placing: Placing<Found, Answer>,
): Promise<Answer | Found> {
  const { kind, read, isSame, becomesSame, shown = [], atMarket, place } = placing
  const needSameSession = holdSession()
  const sent = JSON.stringify([kind, placing.sent])
  const earlier = retryOf(press, sent) as UnconfirmedPlacing<Found> | undefined
  // Nothing to try again; or the user sees the first request's row, without a warning, and so wants another.
  const isNew = !earlier || (earlier !== press.unconfirmed && earlier.findIn(shown) !== undefined)

  let rows: readonly Found[] | undefined
  if (!isNew) {
    // A found row means success only where the form still warns, or a repeat is harmless. Else another may be meant.
    const isProof = press.isSafeToRepeat || (earlier === press.unconfirmed && earlier.before !== undefined)
    press.unconfirmed = earlier
    const listed = await lookFor(earlier, read)
    const found = listed && earlier.findIn(listed)
    if (found && isProof) {
      forgetRequest(press, sent)
      return found
    }
    if ((found || !listed) && !press.isSafeToRepeat) throw new AskFirst()
    rows = listed ?? earlier.before
  } else {
    forgetRequest(press, sent)
    rows = placing.fresh?.() ?? (await ifReadable(read(), atMarket ? MARKET_WAIT_MS : undefined))
  }
  needSameSession()

  // Rows that come from now on may belong to this request, not to an earlier one. Without a list to tell them by, no row
  // proves the earlier one any more.
  const known = idsOf(rows ?? shown)
  for (const other of allUnconfirmed() as UnconfirmedPlacing<Found>[]) {
    if (other.kind !== kind || other === earlier || other.idsBeforeNext) continue
    if (rows) other.idsBeforeNext = known
    else other.before = undefined
  }

  const sentAt = Date.now()
  try {
    const answer = await place()
    forgetRequest(press, sent)
    return answer
  } catch (failure) {
    if (!mayHaveBeenDone(failure)) {
      // Nothing was done, and an earlier try was not found a moment ago.
      forgetRequest(press, sent)
      throw failure
    }
    const unconfirmed: UnconfirmedPlacing<Found> = {
      sent,
      kind,
      mayComeUntil: Date.now() - sentAt > SLOW_MS ? Date.now() + ARRIVED_WITHIN_MS : 0,
      before: rows,
      findIn(now) {
        const added = now.filter(
          (row) => !known.has(row.id) && unconfirmed.idsBeforeNext?.has(row.id) !== false,
        )
        // Waiting orders that are gone may have been filled, and look the same now: as many rows aren't this request's.
        const turned = (rows ?? []).filter(
          (row) => becomesSame?.(row) && !now.some(({ id }) => id === row.id),
        )
        const found = added.filter(isSame)[turned.length]
        if (found || isNew) return found
        // The request that this one repeats may have arrived late, and its row may tell another quantity.
        const late = earlier.findIn(now)
        return added.find((row) => row === late)
      },
    }
    const found = rows ? unconfirmed.findIn((await ifReadable(read())) ?? []) : undefined
    if (found) {
      forgetRequest(press, sent)
      return found
    }
    keep(press, unconfirmed)
    press.unconfirmed = unconfirmed
    throw failure
  }
}

/** Reads the list, and again for some seconds while a slow exchange may still add the row. */
async function lookFor<Found>(earlier: UnconfirmedPlacing<Found>, read: () => Promise<readonly Found[]>) {
  const until = Math.min(Date.now() + LOOK_WHEN_SLOW_MS, earlier.mayComeUntil)
  for (;;) {
    const rows = await ifReadable(read(), REQUEST_TIMEOUT_MS)
    if (Date.now() >= until || !rows || earlier.findIn(rows)) return rows
    await new Promise((wake) => setTimeout(wake, BETWEEN_LOOKS_MS))
  }
}
