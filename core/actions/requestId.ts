import { onTokenChange } from '#/core/api/token'
import { randomId } from '#/core/platform/random'

/** By then people have looked whether it was done, and mean another one. */
const KEPT_MS = 60 * 60_000

/** They outlive their screen: whoever opens it again after a lost answer, and types the same, must not pay twice. */
const unconfirmed = new Map<string, { reqId: string; since: number }>()
onTokenChange(() => unconfirmed.clear())

/**
 * The exchange does only once what comes under one number. So an operation keeps its own until it has been accepted:
 * pressed again after an answer that was lost, it goes out under the same.
 *
 *   send: ({ pool, amount }) => withRequestId('lp', `stake:${pool}:${plain(amount)}`, (reqId) => apiPost(…, { reqId }))
 */
export async function withRequestId<Answer>(
  area: string,
  operation: string,
  send: (reqId: string) => Promise<Answer>,
): Promise<Answer> {
  const key = `${area} ${operation}`
  const before = unconfirmed.get(key)
  const reqId = before && Date.now() - before.since < KEPT_MS ? before.reqId : `${area}-${randomId()}`
  unconfirmed.set(key, { reqId, since: Date.now() })
  const answer = await send(reqId)
  unconfirmed.delete(key)
  return answer
}
