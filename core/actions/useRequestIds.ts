import { useRef } from 'react'
import { randomId } from '#/core/platform/random'

/**
 * The exchange does only once what comes under one number. So an operation keeps its own until it has been accepted:
 * pressed again after an answer that was lost, it goes out under the same.
 *
 *   const withRequestId = useRequestIds('stake')
 *   send: ({ pool, amount }) => withRequestId(`${pool} ${plain(amount)}`, (reqId) => apiPost(…, { reqId }))
 */
export function useRequestIds(prefix: string) {
  const ids = useRef(new Map<string, string>())
  return async <Answer>(operation: string, send: (reqId: string) => Promise<Answer>): Promise<Answer> => {
    const reqId = ids.current.get(operation) ?? `${prefix}-${randomId()}`
    ids.current.set(operation, reqId)
    const answer = await send(reqId)
    ids.current.delete(operation)
    return answer
  }
}
