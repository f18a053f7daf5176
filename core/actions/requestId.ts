import { matchQuery, type QueryKey } from '@tanstack/react-query'
import { holdSession } from '#/core/api/client'
import { outcomeUnknown } from '#/core/api/failure'
import { queryClient, readNow, type Readable } from '#/core/api/queryClient'
import { randomId } from '#/core/platform/random'
import {
  allUnsettled,
  freshAnswer,
  ifReadable,
  keep,
  retryOf,
  settle,
  type Press,
  type Unconfirmed,
} from './unconfirmed'

/** Where the user sees that an operation was done. */
interface Evidence<Data, Key extends QueryKey, Trace> {
  list: Readable<Data, Key>
  /** The part of the list that the operation changes: the rows that agree with it, or a figure. */
  trace: (data: Data) => Trace
  /** Whether this change can be nothing else. Without it a lost answer always stays unknown. */
  proves?: (now: Trace, before: Trace) => boolean
}

interface Request<Answer> {
  kind: string
  /** All that makes it another operation: whom, which coin, how much. */
  sent: readonly unknown[]
  /** Where the exchange wants its numbers written differently than `kind-…`. */
  newId?: () => string
  /** Only a lost answer keeps the number: the exchange may answer it with the same refusal for good. */
  endsWithRefusal?: boolean
  /** Its number ends with the warning: for a list that can't tell that the first has arrived. */
  endsWithWarning?: boolean
  send: (reqId: string) => Promise<Answer>
}

interface Numbered<Trace> extends Unconfirmed {
  reqId: string
  /** False while it was only refused, for want of a code, say. */
  isLost: boolean
  /** Undefined when the list could not be read. */
  before: Trace | undefined
}

/** A `proves` for a trace of ids. */
export const hasNewId = (now: string[], before: string[]): boolean => now.some((id) => !before.includes(id))

/**
 * Sends a request that carries its own number. The exchange acts only once for each number, so a retry simply goes out
 * under the same one; `unconfirmed.ts` says what is a retry. Without `evidence` the number ends with the warning.
 *
 * Returns undefined when the answer was lost, and the list proves that it was done.
 */
export async function withRequestId<Answer, Data, Key extends QueryKey, Trace>(
  press: Press,
  {
    kind,
    sent,
    newId = () => `${kind}-${randomId()}`,
    endsWithRefusal,
    endsWithWarning,
    send,
  }: Request<Answer>,
  evidence: Evidence<Data, Key, Trace> | undefined,
): Promise<Answer | undefined> {
  const { list, trace, proves } = evidence ?? {}
  const traceOf = (data: Data | undefined) => (data === undefined ? undefined : trace?.(data))
  const read = async () => list && traceOf(await ifReadable(readNow(list)))

  const needSameSession = holdSession()
  const name = JSON.stringify([kind, sent])
  const earlier = retryOf(press, name) as Numbered<Trace> | undefined
  const lost = earlier?.isLost ? earlier : undefined
  press.inDoubt = lost
  const reqId = earlier?.reqId ?? newId()
  const before = lost ? lost.before : list && (traceOf(freshAnswer(list.queryKey)) ?? (await read()))
  needSameSession()

  try {
    const answer = await send(reqId)
    settle(press, name)
    return answer
  } catch (failure) {
    const isUnknown = outcomeUnknown(failure)
    if (isUnknown && proves && before !== undefined) {
      const now = await read()
      if (now !== undefined && proves(now, before)) {
        settle(press, name)
        return undefined
      }
    }
    const isShownBy = (data: unknown) =>
      JSON.stringify(traceOf(data as Data | undefined)) !== JSON.stringify(before)
    const operation: Numbered<Trace> = {
      name,
      reqId,
      before,
      isLost: isUnknown || lost !== undefined,
      isShownIn: (query) =>
        list !== undefined && matchQuery({ queryKey: list.queryKey }, query) && isShownBy(query.state.data),
    }
    // What the list has shown by now stays shown, though its retry was lost, too.
    const isOpen = lost
      ? allUnsettled().includes(lost)
      : list &&
        !endsWithWarning &&
        (before === undefined || !isShownBy(queryClient.getQueryData(list.queryKey)))
    settle(press, name)
    if (operation.isLost ? isOpen : !endsWithRefusal) keep(press, operation)
    if (operation.isLost) press.inDoubt = operation
    throw failure
  }
}
