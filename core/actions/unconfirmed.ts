import type { Query, QueryKey } from '@tanstack/react-query'
import { ApiError } from '#/core/api/client'
import { queryClient } from '#/core/api/queryClient'
import { forgetAtSignOut, forgetWithSession, getToken } from '#/core/api/token'

/**
 * What happens after a request whose answer was lost. `withRequestId`, `placeOnce` and `lookUp` all follow these rules:
 *
 * 1. Success is the exchange's yes, or a row that can be nothing else: it is new against a list that was fresh when the
 *    request left, and agrees in all that it tells. Otherwise its outcome is not known.
 * 2. The same press in the form that still warns, where nothing was typed since, is a retry, whatever the lists show by then.
 * 3. Any other is a retry only as long as no list tells that the first was done. From then on people may mean another one.
 *
 * Whatever would begin a new operation while the outcome of the same one is not known, or can't be looked for, is asked
 * about first (`useAction`), unless it does no harm twice.
 */
export interface Unconfirmed {
  /** Tells it from every other operation. */
  name: string
  /** Whether what was just read shows what came of it. `placeOnce` has none: it looks for its row. */
  isShownIn?: (read: Query) => boolean
}

/** What `useAction` hands to `send`, to be passed on to `withRequestId` or `placeOnce`. */
export interface Press {
  session: string | null
  /** The same was done before, and nobody knows what came of it. */
  isRepeat: boolean
  /** The user was asked about that, and wants it done: nothing is looked for. */
  isSure: boolean
  isHarmless: boolean
  /** What the last press of this form has left in doubt, if this one repeats it; afterwards, what is in doubt now. */
  inDoubt: Unconfirmed | undefined
}

/** What may have been done, until an answer or a list settles it. It outlives its screen. */
const unsettled = new Map<string, Unconfirmed>()
forgetWithSession(() => unsettled.clear())

queryClient.getQueryCache().subscribe((event) => {
  if (unsettled.size === 0 || event.type !== 'updated') return
  const { query, action } = event
  if (action.type !== 'success' || action.manual) return
  for (const { name, isShownIn } of unsettled.values()) if (isShownIn?.(query)) unsettled.delete(name)
})

export const allUnsettled = (): Unconfirmed[] => [...unsettled.values()]

/** Nothing was sent: the user has to be asked first, and until then the earlier one stays in doubt. */
export class WouldBeginAnew extends ApiError {
  constructor() {
    super('', -1)
  }
}

/** The operation that this press repeats; nothing when it begins a new one, which may need a question. */
export function retryOf(press: Press, name: string): Unconfirmed | undefined {
  if (press.isSure) return undefined
  const earlier = press.inDoubt?.name === name ? press.inDoubt : unsettled.get(name)
  if (!earlier && press.isRepeat && !press.isHarmless) throw new WouldBeginAnew()
  return earlier
}

/** Keeps an operation for its retry. */
export function keep(press: Press, operation: Unconfirmed): void {
  if (press.session === getToken()) unsettled.set(operation.name, operation)
}

/** Its outcome is known: the next one like it is another. */
export function settle(press: Press, name: string): void {
  press.inDoubt = undefined
  if (press.session === getToken()) unsettled.delete(name)
}

/**
 * The deeds whose outcome nobody knows, on whatever screen they were done, with what can be tried again. They end with
 * their success, and with signing out: who looks into a sub-account and comes back still doesn't know.
 */
export const doubts = new Map<string, Unconfirmed | undefined>()
forgetAtSignOut(() => doubts.clear())

/** Two polls of what a screen shows. */
const FRESH_MS = 12_000
/** A list as it was read a few seconds ago; nothing if a read has failed since, or something was done that changes it. */
export function freshAnswer<Answer>(queryKey: QueryKey): Answer | undefined {
  const state = queryClient.getQueryState<Answer>(queryKey)
  const isFresh = state?.status === 'success' && !state.isInvalidated
  return isFresh && Date.now() - state.dataUpdatedAt < FRESH_MS ? state.data : undefined
}

/** A line that is dead for reading, too, must not keep a button closed for long. */
const LONGEST_READ_MS = 5000
/**
 * What a read brings; nothing when it fails or takes too long. Before something is done again it has `REQUEST_TIMEOUT_MS`:
 * the slow line that has lost the answer delays the look, too.
 */
export function ifReadable<Answer>(
  read: Promise<Answer>,
  longest = LONGEST_READ_MS,
): Promise<Answer | undefined> {
  return new Promise((resolve) => {
    const timer = setTimeout(() => resolve(undefined), longest)
    void read.then(resolve, () => resolve(undefined)).finally(() => clearTimeout(timer))
  })
}
