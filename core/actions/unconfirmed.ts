/**
 * # After a lost answer
 *
 * Somebody transfers 500 USDT, and the connection breaks. The exchange may have made the transfer, or may never have heard
 * of it. They press again. Is that a retry, or do they want another 500?
 *
 * Four words, each for one thing:
 *
 * - a **press** of a button
 * - the **operation** that it asks for: "Transfer 500 USDT"
 * - the **request** that was sent for it
 * - **unconfirmed**: a request, and its operation, while nobody knows what came of it
 *
 * The form warns: "This may have gone through." What the next press does depends on how the request is sent:
 *
 * - Plainly, as a spot order or a transfer between one's own wallets: nobody can tell, so the user is asked.
 * - `withRequestId`, as a payment to somebody else: under an id. A retry goes out under the same one, and the exchange acts
 *   only once for each.
 * - `placeOnce`, as a forex order: it adds a row to a list. A retry reads it, and sends only if the row isn't there.
 * - `lookUp`, an option of `useAction`, as a switch: it sets a state. A retry reads the state first, and sends only if it
 *   isn't as wanted.
 *
 * These rules hold for the last three:
 *
 * 1. **Done** means: the exchange says so, or the list has a new row that agrees in everything. Anything less is
 *    unconfirmed.
 * 2. **In the form that still warns, the same press is a retry**, whatever the lists show by then. The warning ends when
 *    something is typed or the form is opened anew. A toast or a dialog is no such warning.
 * 3. **Anywhere else it is a retry until the list has changed.** From then on people may know of the first, and want
 *    another.
 * 4. **Where only the user can tell, the user is asked**: "This may have gone through. Continue?" That is so where another
 *    one may be meant, where the look fails, and where there is nothing to look at. What is safe to repeat is never asked
 *    about.
 */
import type { Query, QueryKey } from '@tanstack/react-query'
import { ApiError } from '#/core/api/client'
import { queryClient, type Readable } from '#/core/api/queryClient'
import { forgetAtSignOut, forgetWithSession, getToken } from '#/core/api/token'

/** A request that can be tried again: `withRequestId` keeps its id, `placeOnce` how to find its row. */
export interface UnconfirmedRequest {
  /** What was sent, as a text. The same text means the same request. */
  sent: string
  /** Whether what was just read shows a change since the request left. `placeOnce` has none: it looks for its row. */
  isShownIn?: (read: Query) => boolean
}

/** What `useAction` tells `send` of the press, to be passed on to `withRequestId` or `placeOnce`. */
export interface Press {
  session: string | null
  /** The same operation is unconfirmed since an earlier press. */
  isRepeat: boolean
  /** The user was asked, and wants it done, even if that makes two: the first is not looked for. */
  wantsAnother: boolean
  isSafeToRepeat: boolean
  /**
   * Before `send`: the request that the form warns of, if this press repeats it (rule 2). After `send`: what is unconfirmed
   * now. `withRequestId` and `placeOnce` write it there, so that the form can warn of it.
   */
  unconfirmed: UnconfirmedRequest | undefined
}

/** An earlier press may have done the same, and the user has not asked for another. */
export const couldDoTwice = (press: Press): boolean =>
  press.isRepeat && !press.wantsAnother && !press.isSafeToRepeat

/**
 * Thrown instead of sending: only the user can tell whether this is a retry, so `useAction` asks. If the form has changed
 * by then, it is told like a lost answer instead; hence the -1.
 */
export class AskFirst extends ApiError {
  constructor() {
    super('', -1)
  }
}

/**
 * What a press can try again, on whatever screen: requests whose answer was lost, and refused ones that keep their id.
 * Keyed by what was sent.
 */
const requests = new Map<string, UnconfirmedRequest>()
forgetWithSession(() => requests.clear())

// Once a list that was just read shows a change since the request left, a press elsewhere is no retry (rule 3).
// oxlint-disable-next-line start/listens-in-time -- before its first use, this module has nothing to forget
queryClient.getQueryCache().subscribe((event) => {
  if (requests.size === 0 || event.type !== 'updated') return
  const { query, action } = event
  if (action.type !== 'success' || action.manual) return
  for (const { sent, isShownIn } of requests.values()) if (isShownIn?.(query)) requests.delete(sent)
})

export const allUnconfirmed = (): UnconfirmedRequest[] => [...requests.values()]

/** The request that this press tries again; undefined when it begins a new one. Throws `AskFirst` where that is unclear. */
export function retryOf(press: Press, sent: string): UnconfirmedRequest | undefined {
  if (press.wantsAnother) return undefined
  const earlier = press.unconfirmed?.sent === sent ? press.unconfirmed : requests.get(sent)
  if (!earlier && couldDoTwice(press)) throw new AskFirst()
  return earlier
}

/** Keeps a request for its retry. */
export function keep(press: Press, request: UnconfirmedRequest): void {
  if (press.session === getToken()) requests.set(request.sent, request)
}

/** After this, the same request counts as a new one. */
export function forgetRequest(press: Press, sent: string): void {
  press.unconfirmed = undefined
  if (press.session === getToken()) requests.delete(sent)
}

/**
 * What must not simply be sent anew, on whatever screen: unconfirmed operations, each with its request if it had one that
 * can be tried again. They outlive a look into a sub-account: who comes back still doesn't know.
 */
export const unconfirmedOperations = new Map<string, { since: number; request?: UnconfirmedRequest }>()
export const canTryAgain = (operation: string): boolean =>
  unconfirmedOperations.get(operation)?.request !== undefined
forgetAtSignOut(() => unconfirmedOperations.clear())

/** Two polls of open forex or option orders, which are read every 5 or 6 seconds. An older list is read again. */
const FRESH_MS = 12_000
/** A list as it was read a few seconds ago; undefined if a read has failed since, or something was done that changes it. */
export function freshAnswer<Answer, Key extends QueryKey>({ queryKey }: Readable<Answer, Key>) {
  const state = queryClient.getQueryState<Answer>(queryKey)
  const isFresh = state?.status === 'success' && !state.isInvalidated
  return isFresh && Date.now() - state.dataUpdatedAt < FRESH_MS ? state.data : undefined
}

/** How long a read may usually keep a button closed: the line may be dead for reading, too. */
const LONGEST_READ_MS = 5000
/**
 * What a read brings; undefined when it fails or takes too long. Before a retry give it `REQUEST_TIMEOUT_MS`: the line that
 * was too slow for the answer may still be slow.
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
