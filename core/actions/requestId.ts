import { forgetWithSession } from '#/core/api/token'
import { randomId } from '#/core/platform/random'

/** By then people have looked whether it was done, and mean another one. */
const KEPT_MS = 60 * 60_000

/** They outlive their screen: a user who opens it again after a lost answer, and types the same, must not pay twice. */
const unconfirmed = new Map<string, { reqId: string; since: number }>()
forgetWithSession(() => unconfirmed.clear())

const heldFor = (key: string) => {
  const held = unconfirmed.get(key)
  return held && Date.now() - held.since < KEPT_MS ? held.reqId : undefined
}

/**
 * The exchange does only once what comes under one number. So an operation keeps its own until it has been accepted:
 * pressed again after an answer that was lost, it goes out under the same.
 *
 * `operation` names everything that makes two of them different, the amount included, and where the lists tell it how
 * things stood before: what was staked so far, say. Then the next one gets a number of its own as soon as the lists show
 * that this one was done.
 *
 *   send: ({ pool, amount, staked }) =>
 *     withRequestId('lp', `stake:${pool}:${plain(amount)}:${staked}`, (reqId) => apiPost(…, { reqId }))
 */
export async function withRequestId<Answer>(
  area: string,
  operation: string,
  send: (reqId: string) => Promise<Answer>,
): Promise<Answer> {
  const key = `${area} ${operation}`
  const reqId = heldFor(key) ?? `${area}-${randomId()}`
  unconfirmed.set(key, { reqId, since: Date.now() })
  const answer = await send(reqId)
  unconfirmed.delete(key)
  return answer
}

/** The lists show that it was done: the next one like it is another. */
export const confirmRequest = (area: string, operation: string): void =>
  void unconfirmed.delete(`${area} ${operation}`)

/**
 * Whether this was sent without an answer so far. Sent again it costs nothing more, so a balance that already lacks the
 * amount is no reason to refuse it.
 */
export const isUnconfirmed = (area: string, operation: string): boolean =>
  heldFor(`${area} ${operation}`) !== undefined
