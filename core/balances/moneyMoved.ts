import type { Query, QueryClient } from '@tanstack/react-query'
import { queryClient } from '#/core/api/queryClient'

/**
 * The `refresh` of every action that moves money, or may have: reads again all that shows what the user holds or has
 * done, and ends when the screens have it.
 */
export function moneyMoved(cache: QueryClient): Promise<void> {
  const isMoney = ({ meta }: Query) => meta?.money !== undefined
  for (const query of cache.getQueryCache().findAll({ type: 'active', predicate: isMoney }))
    readTogether.add(query)
  const shown = cache.invalidateQueries({ predicate: isMoney })
  const isHeld = ({ meta, state }: Query) => meta?.money === 'balance' && state.data !== undefined
  // Not `refetchQueries`, which leaves out queries that a mounted screen has disabled for now.
  for (const query of cache.getQueryCache().findAll({ type: 'inactive', predicate: isHeld }))
    query.fetch(undefined, { cancelRefetch: true }).catch(() => {})
  return shown
}

/** Lists that are being read together with the balances. */
const readTogether = new WeakSet<Query>()
const followed = new WeakMap<Query, string>()

queryClient.getQueryCache().subscribe((event) => {
  if (event.type !== 'updated') return
  const { query, action } = event
  const { follows } = query.meta ?? {}
  if (!follows || (action.type !== 'success' && action.type !== 'error')) return
  const isTogether = readTogether.delete(query)
  if (action.type === 'error') return
  const before = followed.get(query)
  const now = follows(query.state.data as never)
  followed.set(query, now)
  // A press that writes its result into the list has a `refresh` of its own.
  const isWritten = action.manual === true
  if (before !== undefined && before !== now && !isTogether && !isWritten) void moneyMoved(queryClient)
})
