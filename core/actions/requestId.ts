import { matchQuery, type QueryKey } from '@tanstack/react-query'
import { holdSession } from '#/core/api/client'
import { mayHaveBeenDone } from '#/core/api/failure'
import { queryClient, readNow, type Readable } from '#/core/api/queryClient'
import { randomId } from '#/core/platform/random'
import {
  allUnconfirmed,
  forgetRequest,
  freshAnswer,
  ifReadable,
  keep,
  retryOf,
  type Press,
  type UnconfirmedRequest,
} from './unconfirmed'

/** Where the user sees that an operation was done. */
interface Evidence<Data, Key extends QueryKey, Trace> {
  list: Readable<Data, Key>
  /** The part of the list that the operation changes: the rows that agree with it, or a figure. */
  trace: (data: Data) => Trace
  /** Whether only this request can have made the change. Without it a lost answer always stays unconfirmed. */
  proves?: (now: Trace, before: Trace) => boolean
}

interface RequestWithId<Answer> {
  kind: string
  /** All that tells this operation from another: whom, which coin, how much. */
  sent: readonly unknown[]
  /** For ids that the exchange wants written differently than `kind-…`. */
  newId?: () => string
  /** A request that was only refused gets a new id at the next try: the exchange would refuse the old one for good. */
  newIdAfterRefusal?: boolean
  send: (reqId: string) => Promise<Answer>
}

interface SentRequest<Trace> extends UnconfirmedRequest {
  reqId: string
  /** False if the request was only refused, for want of a code, say. */
  isLost: boolean
  /** The trace just before the request left. Undefined when the list could not be read. */
  before: Trace | undefined
}

/** A `proves` for a trace of ids. */
export const hasNewId = (now: string[], before: string[]): boolean => now.some((id) => !before.includes(id))

/**
 * Sends a request that carries an id. The exchange acts only once for each id, so a retry goes out under the same one;
 * `unconfirmed.ts` says what is a retry. Without `evidence` only the form that still warns can retry a lost request.
 *
 * Returns undefined when the answer was lost, and the list proves that it was done.
 */
export async function withRequestId<Answer, Data, Key extends QueryKey, Trace>(
  press: Press,
  { kind, sent, newId = () => `${kind}-${randomId()}`, newIdAfterRefusal, send }: RequestWithId<Answer>,
  evidence: Evidence<Data, Key, Trace> | undefined,
): Promise<Answer | undefined> {
  const { list, trace, proves } = evidence ?? {}
  const traceOf = (data: Data | undefined) => (data === undefined ? undefined : trace?.(data))
  const read = async () => list && traceOf(await ifReadable(readNow(list)))

  const needSameSession = holdSession()
  const content = JSON.stringify([kind, sent])
  const earlier = retryOf(press, content) as SentRequest<Trace> | undefined
  const lost = earlier?.isLost ? earlier : undefined
  press.unconfirmed = lost
  const reqId = earlier?.reqId ?? newId()
  const before = lost ? lost.before : list && (traceOf(freshAnswer(list)) ?? (await read()))
  needSameSession()

  try {
    const answer = await send(reqId)
    forgetRequest(press, content)
    return answer
  } catch (failure) {
    const isUnknown = mayHaveBeenDone(failure)
    if (isUnknown && proves && before !== undefined) {
      const now = await read()
      if (now !== undefined && proves(now, before)) {
        forgetRequest(press, content)
        return undefined
      }
    }
    const hasChanged = (data: unknown) =>
      JSON.stringify(traceOf(data as Data | undefined)) !== JSON.stringify(before)
    const request: SentRequest<Trace> = {
      sent: content,
      reqId,
      before,
      isLost: isUnknown || lost !== undefined,
      isShownIn: (query) =>
        list !== undefined && matchQuery({ queryKey: list.queryKey }, query) && hasChanged(query.state.data),
    }
    // Whether a press where nothing warns would be a retry (rule 3). Once a list has shown a change, none is any more.
    const isRetryElsewhere = lost
      ? allUnconfirmed().includes(lost)
      : list && (before === undefined || !hasChanged(queryClient.getQueryData(list.queryKey)))
    forgetRequest(press, content)
    if (request.isLost ? isRetryElsewhere : !newIdAfterRefusal) keep(press, request)
    if (request.isLost) press.unconfirmed = request
    throw failure
  }
}
